import type { Row } from '@/core/server/read';
import { useDemoServer } from '@/core/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { invokeAction, listInstances } from './accessories';
import { interpolateCalibration, listCalibration } from './calibration';
import { listIotClients, listScopeClients } from './clients';
import { getDailyFuelStats, getFleetFuelStatus } from './monitoring';
import { saveSensorProfile, type SensorProfile } from './profiles';
import { addressed, kvString, type Plug } from './requests';
import { setIotScope } from './scope';
import { getVehicleFuelConfig, saveVehicleFuelConfig } from './vehicle_config';
import { getFuelLevels } from './widget';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  setIotScope({ id: 0, name: '' });
  jest.useRealTimers();
});

const task = (name: string) => (request: DemoRequest) => request.params.task === name;
const last = (name: string) => server.asked(task(name)).at(-1)!.params;

describe('which address a server has its plug-in under', () => {
  const candidates: Plug[] = ['new', 'old'].map((name) => ({ plug: 'P', package: name }));
  const answers = { rows: [] };
  const refusal = { success: false, msg: 'No right' };
  const lost = new Error('lost');

  test.each<[string, unknown[], string[], unknown]>([
    ['the first that answers is kept', [answers, answers], ['new', 'new'], answers],
    ['a refusal answers too', [refusal, answers], ['new', 'new'], answers],
    ['a text or a list is no answer', ['?', [1], '?', answers], ['new', 'old', 'new', 'old'], answers],
    ['the next one is kept when the first is out of reach', [lost, answers, answers], ['new', 'old', 'old'], answers],
  ])('%s', async (_, replies, asked, outcome) => {
    const request = addressed(candidates, (reply: Row) => 'rows' in reply || 'success' in reply);
    const waiting = [...replies];
    const sent: string[] = [];
    const send = async (plug: Plug) => {
      sent.push(plug.package);
      const reply = waiting.shift();
      if (reply === lost) throw lost;
      return reply;
    };
    await request(send);
    await expect(request(send)).resolves.toEqual(outcome);
    expect(sent).toEqual(asked);
  });

  test.each([refusal, 'Unknown plug-in'])('the first only got lost: %j by the next is no reason', async (reply) => {
    const request = addressed(candidates, (row: Row) => 'rows' in row || 'success' in row);
    const send = ({ package: name }: Plug) => (name === 'new' ? Promise.reject(lost) : Promise.resolve(reply));
    await expect(request(send)).rejects.toBe(lost);
    // It is asked again, now that it can be reached.
    await expect(request(() => Promise.resolve(answers))).resolves.toBe(answers);
  });
});

test('a command that got no answer is sent once, and to one address', async () => {
  await server.signIn();
  server.hold(task('invoke'));
  const outcome = expect(invokeAction({ key: '106.box' }, 'pulse', { output: 1 })).rejects.toThrow('Connection error');
  await jest.advanceTimersByTimeAsync(100_000);
  await outcome;
  expect(server.asked(task('invoke'))).toHaveLength(1);
});

test('a value cannot add a parameter to a command', () => {
  expect(kvString({ text: 'a\nrelay=1\r\n', empty: '', none: null, zero: 0, off: false })).toBe(
    'text=a relay=1 \nzero=0\noff=false',
  );
});

test("requests speak for the chosen client, but for lists of the account's own clients", async () => {
  await server.signIn('partner');
  const [client] = await listScopeClients();
  setIotScope({ id: client!.userid, name: client!.client });
  const theirs = await getFleetFuelStatus();
  expect(last('fleet_status').client_userid).toBe(String(client!.userid));
  await listIotClients();
  expect(last('iot_clients').client_userid).toBe('0');
  await listInstances({ vindex: 0, client_userid: 1002 });
  expect(last('instances').client_userid).toBe('1002');

  setIotScope({ id: 0, name: '' });
  const own = await getFleetFuelStatus();
  expect(last('fleet_status')).not.toHaveProperty('client_userid');
  expect(own.map(({ vindex }) => vindex)).not.toEqual(theirs.map(({ vindex }) => vindex));
});

test('a text in place of an answer does not say that there is nothing', async () => {
  await server.signIn();
  server.reply(({ params }) => 'plug' in params, 'Unknown plug-in');
  for (const read of [getFleetFuelStatus, getFuelLevels, () => listInstances({ vindex: 0 })]) {
    await expect(read()).rejects.toThrow('Unknown plug-in');
  }
});

test('a day and its consumption are read under either name', async () => {
  await server.signIn();
  server.reply(task('daily_stats'), {
    rows: [
      { date: '2027-01-05', consumption: '12.5' },
      { stat_date: '2027-01-06', total_consumption: 7 },
    ],
  });
  const days = await getDailyFuelStats({ vindex: 101, firstDay: '2027-01-05', lastDay: '2027-01-06' });
  expect(days.map(({ stat_date, total_consumption }) => [stat_date, total_consumption])).toEqual([
    ['2027-01-05', 12.5],
    ['2027-01-06', 7],
  ]);
});

describe("a vehicle's configuration", () => {
  test.each<[string, unknown, 'none' | 'fails']>([
    ['none yet', { success: false, msg: 'NO CONFIGURATION FOUND' }, 'none'],
    ['a record without one', { success: true }, 'none'],
    ['a refusal', { success: false, msg: 'No right' }, 'fails'],
    ['a text', 'Bad gateway', 'fails'],
    ['a list', [], 'fails'],
  ])('%s: %p', async (_, reply, outcome) => {
    await server.signIn();
    server.reply(task('get_config'), reply);
    const read = getVehicleFuelConfig(101);
    await (outcome === 'none' ? expect(read).resolves.toBeNull() : expect(read).rejects.toThrow());
  });

  test('is written back as it was read', async () => {
    await server.signIn();
    const vindex = (await getFleetFuelStatus()).find(({ profile_id }) => profile_id)!.vindex;
    const config = (await getVehicleFuelConfig(vindex))!;
    await saveVehicleFuelConfig(vindex, config);
    await expect(getVehicleFuelConfig(vindex)).resolves.toEqual(config);
    await saveVehicleFuelConfig(vindex, { ...config, tank1_coefficient: null, obd_enabled: true, can_enabled: false });
    expect(last('save_config')).toMatchObject({ tank1_coefficient: '1', obd_enabled: 'on', can_enabled: '0' });
  });
});

test.each<[string, unknown, number | null]>([
  ['a number as a text', { volume_liters: '12.5' }, 12.5],
  ['a row', { rows: [{ volume_liters: 7 }] }, 7],
  ['a message with the number', { success: true, msg: '30' }, 30],
  ['an empty message', { success: true, msg: '' }, null],
  ['nothing', { success: true, msg: null }, null],
])('the litres at a reading: %s', async (_, reply, litres) => {
  await server.signIn();
  server.reply(task('interpolate'), reply);
  await expect(interpolateCalibration(1, 100)).resolves.toBe(litres);
});

test('writes that are refused, or not answered by the plug-in, fail; a key may look like anything', async () => {
  await server.signIn();
  const profile = { id: 3, name: 'Probe', output_min: -5, temperature_compensation: true } as SensorProfile;
  for (const reply of [{ success: false, message: 'Name taken' }, { message: '_SQL_ERROR_' }, 'Saved', []]) {
    server.reply(task('update'), reply);
    await expect(saveSensorProfile(profile)).rejects.toThrow();
  }
  server.reply(task('update'), { success: true, msg: '_KEY_1' });
  await expect(saveSensorProfile(profile)).resolves.toEqual({ msg: '_KEY_1', id: 0 });
  expect(last('update')).toMatchObject({ id: '3', output_min: '-5', temperature_compensation: 'on' });
});

test('points come in the order of their readings, and those of one reading as the server has them', async () => {
  await server.signIn();
  const point = (id: number, sensor_value: number) => ({ id, sensor_value, volume_liters: id });
  server.reply('TankCalibration', { rows: [point(1, 40), point(2, -3), point(3, 40)] });
  expect((await listCalibration(1)).map(({ id }) => id)).toEqual([2, 1, 3]);
});
