import { useDemoServer } from '@/core/testing';
import { english } from '@/i18n/translator';

import { deviceSaveError, loadDeviceConfig, numberValue, saveDeviceConfig } from './device_config';

const server = useDemoServer();
const isUpdate = ({ params }: { params: Record<string, string> }) => params.task === 'update';
beforeEach(() => server.reply(isUpdate, { success: true }));

/** The fields that a save sent, in their order, without what goes with every request. */
function sentFields() {
  const [request] = server.asked(isUpdate);
  return decodeURIComponent(request?.body ?? '')
    .split('&')
    .filter((pair) => !/^(acc_(token|id|sid|pt|spt|pti|psi)|_rnd)=/.test(pair));
}

test.each<[string, object, string[]]>([
  ['texts as they are', { port: '5010 ', pin: '0417', note: '' }, ['port=5010 ', 'pin=0417', 'note=']],
  ['no field without a value', { until: null, since: undefined, speed: 0 }, ['speed=0']],
  ['switches as numbers', { export: false, roaming: true }, ['export=0', 'roaming=1']],
  ['an update, whatever the record says', { task: 'delete' }, []],
])('sends %s', async (_, fields, expected) => {
  const noChannels = { dvr_channels_mask: 2 ** 31, dvr_sensors: 1 };
  await saveDeviceConfig({ id: 7, userid: 100, ...noChannels, ...fields });
  const channels = [`dvr_channels_mask=${2 ** 31}`, 'dvr_sensors=1'];
  expect(sentFields()).toEqual(['task=update', 'id=7', 'userid=100', ...channels, ...expected]);
});

test.each([
  [0, 0, [1, 2, 3, 4, 5, 6, 7, 8]],
  [5, 4, [1, 3]],
  ['0', '2', [1, 2]],
  [undefined, 12, [1, 2, 3, 4, 5, 6, 7, 8]],
  [2 ** 32 - 2, null, [2, 3, 4, 5, 6, 7, 8]],
  [-2, 3, [2, 3]],
])('names the installed channels of mask %p and %p cameras', async (dvr_channels_mask, dvr_sensors, channels) => {
  await saveDeviceConfig({ id: 7, userid: 100, dvr_channels_mask, dvr_sensors });
  expect(sentFields().filter((pair) => /^dvr_ch\d/.test(pair))).toEqual(channels.map((one) => `dvr_ch${one}=1`));
});

test('sends nothing for a record without a vehicle or an owner', async () => {
  await expect(saveDeviceConfig({ id: 0, userid: 100 })).rejects.toThrow('Missing vehicle id');
  await expect(saveDeviceConfig({ id: 7, userid: 0 })).rejects.toThrow('Missing owner account (userid)');
  expect(server.requests).toEqual([]);
});

test.each([
  [{ success: false, message: '_CHECK_SERIAL_' }, 'This device serial is already assigned to another vehicle'],
  ['_CHECK_REGISTRATION_', 'This registration is already used'],
  [{ success: false, message: '_CHECK_SIM_NUMBER_|LT 1|Levant' }, 'SIM number already used by LT 1 (Levant)'],
  ['_CHECK_SIM_NUMBER_|LT 1|', 'SIM number already used by LT 1 (?)'],
  [{ success: false }, 'Save failed'],
  [{ success: false, msg: 'Closed for the night' }, 'Closed for the night'],
])('a refusal is no success: %p', async (reply, told) => {
  server.reply(isUpdate, reply);
  const failure = await saveDeviceConfig({ id: 7, userid: 100 }).catch((error: Error) => error);
  expect(deviceSaveError((failure as Error).message, english)).toBe(told);
});

test.each([
  [{ rows: [] }, 'Vehicle not found'],
  [{ rows: [{ id: 7, _width: 32 }] }, 'Server too old for the setup wizard (missing icon size). Update the WAR.'],
])('a record that could not be saved back is not opened: %p', async (reply, told) => {
  server.reply('VehicleEdit', reply);
  await expect(loadDeviceConfig(7)).rejects.toThrow(told);
});

test.each([
  [null, 0],
  [undefined, -1],
  ['  ', 0],
  [' 0.5 ', 0.5],
  ['12 km', -1],
  [true, 1],
])('the number of %p is %p', (value, expected) => expect(numberValue(value, -1)).toBe(expected));
