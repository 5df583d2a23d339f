import { fireEvent, screen } from '@testing-library/react-native';

import type { Known } from '@/core/state/effects';
import { useDemoServer } from '@/core/testing';
import { deleteGeozone } from '@/fleet/api/geozones';
import { FleetContext } from '@/fleet/shared/vehicle_provider';
import { press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { listSecurityRules, saveSecurityRule } from '../api/security_rules';
import { SecurityRulesScreen } from './security_rules_screen';

const server = useDemoServer();
const KNOWN = {} as Known;
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const task = (name: string) => (request: DemoRequest) =>
  request.params.frm === 'SecurityRules' && request.params.task === name;
const turnOf = (name: string) => screen.getByRole('switch', { name: `Activate: ${name}` });

/** As much of the live fleet as a question needs. */
const fleet = {
  vehicleCount: { total: 60 },
  groups: [],
  getVehicle: (vindex: number) => ({ tag: `LT ${vindex} CAM` }),
};

async function open(user?: string) {
  await server.signIn(user);
  await show(
    <FleetContext value={{ getState: () => fleet } as never}>
      <SecurityRulesScreen />
    </FleetContext>,
  );
  await wait(500);
}

test('rules are switched side by side, each once, and show what the server holds', async () => {
  await open();
  const release = server.hold(task('update'));
  for (const name of ['Road limits', 'Never above 90 km/h', 'Road limits']) {
    fireEvent.press(turnOf(name));
    await wait(250);
  }
  expect(server.asked(task('update'))).toHaveLength(2);
  expect(turnOf('Road limits')).toBeDisabled();
  expect(screen.queryByRole('button', { name: /Road limits/ })).toBeNull();
  release();
  await wait(500);
  expect(turnOf('Road limits')).not.toBeChecked();
  expect(turnOf('Never above 90 km/h')).not.toBeChecked();
  expect(screen.getByLabelText('Active: 6')).toBeTruthy();
  expect(server.asked(task('geoid'))).toEqual([]);
});

test('a rule is switched only after its form, which was left, has been saved', async () => {
  await open();
  await press(/^Road limits/);
  type('Rule Name', 'Roads');
  const release = server.hold(task('update'));
  await press('Save', 'Back', 'Leave');
  fireEvent.press(turnOf('Road limits'));
  await wait(1000);
  expect(server.asked(task('update'))).toMatchObject([{ params: { rule_name: 'Roads', active: '1' } }]);
  release();
  await wait(1000);
  expect(server.asked(task('update'))[1]?.params).toMatchObject({ rule_name: 'Roads', active: '0' });
});

test("a switch leaves a colleague's changes alone, and works though its answer is lost", async () => {
  await open();
  const stored = async () => (await listSecurityRules()).find(({ rule_name }) => rule_name === 'Road limits')!;
  const before = await stored();
  await saveSecurityRule({ ...before, action: 1, maillist: ['12'] }, KNOWN);
  server.demo.faults.calls['SecurityRules/update'] = 'losing';
  fireEvent.press(turnOf('Road limits'));
  await wait(5000);
  expect(await stored()).toEqual({ ...before, action: 1, maillist: ['12'], active: false });
  expect(turnOf('Road limits')).not.toBeChecked();
  expect(screen.queryByText('OK')).toBeNull();
});

test('whoever makes a rule that stops vehicles, or switches one on, is told which', async () => {
  const named = async (name: string) => (await listSecurityRules()).find(({ rule_name }) => rule_name === name);
  const choose = (name: string) => fireEvent.press(screen.getByRole('radio', { name }));
  await open();
  await press('Add');
  type('Rule Name', 'Night');
  choose('Anywhere (no Geofence)');
  choose('Alerting and Intelligent Immobilization');
  await press('Save');
  expect(screen.getByText(/rule: All vehicles \(60\)/)).toBeTruthy();
  await press('Cancel');
  expect(await named('Night')).toBeUndefined();
  await press('Save', 'Activate');
  expect(await named('Night')).toMatchObject({ active: true, action: 1 });

  // Its name stops nobody, nor do a day less and fewer vehicles, nor does it once it is off.
  await press(/^Night/);
  type('Rule Name', 'Nights');
  fireEvent.press(screen.getByRole('checkbox', { name: 'Mo' }));
  choose('To few groups');
  await press(/^Car Groups/);
  fireEvent.press(screen.getByRole('checkbox', { name: /Trucks/ }));
  await press(/^Apply/, 'Save');
  expect(await named('Nights')).toMatchObject({ target_type: 2 });
  await press(/^Nights/);
  fireEvent.press(screen.getByRole('checkbox', { name: 'Mo' }));
  await press('Save');
  expect(screen.getByText(/rule: #?1003/)).toBeTruthy();
  await press('Activate');
  fireEvent.press(turnOf('Nights'));
  await wait(500);
  expect(await named('Nights')).toMatchObject({ active: false });

  fireEvent.press(turnOf('Company cars rest at the weekend'));
  await wait(500);
  expect(screen.getByText(/rule: LT 106, LT 109, LT 117/)).toBeTruthy();
});

describe('of a rule that two people change at once', () => {
  const CARS = 'Company cars rest at the weekend';
  const stored = async () => (await listSecurityRules()).find(({ rule_name }) => rule_name === CARS)!;
  const turnOn = (name: string) => fireEvent.press(screen.getAllByRole('switch', { name }).at(-1)!);

  const inForm = async () => {
    await press(/^Company cars/);
    turnOn('Activate');
    await press('Save');
  };
  test.each([
    ['by its switch', async () => turnOn(`Activate: ${CARS}`), 'Cancel', false],
    ['in its form', inForm, 'Activate', true],
  ])('what comes of it stops no vehicle unasked: %s', async (_, change, answer, active) => {
    await open();
    // Seen as it is listed, it stops three cars at the weekend.
    await saveSecurityRule({ ...(await stored()), target_type: 1, days: Array.from({ length: 7 }, () => true) }, KNOWN);
    await change();
    await wait(500);
    expect(screen.getByText('This has been changed meanwhile')).toBeTruthy();
    expect(screen.getByText(/Max Speed: .* Su Mo Tu .* All vehicles/)).toBeTruthy();
    expect((await stored()).active).toBe(false);
    await press(answer);
    expect(await stored()).toMatchObject({ active, target_type: 1 });
  });

  test('one’s own change that got no answer is no colleague’s', async () => {
    await open();
    await press(/^Company cars/);
    turnOn('Activate');
    let isLost = true;
    server.reply((request) => isLost && task('list')(request) && server.asked(task('update')).length > 0, 'Busy', 503);
    server.demo.faults.calls['SecurityRules/update'] = 'losing';
    await press('Save', 'Activate');
    await wait(5000);
    isLost = false;
    server.demo.faults.calls = {};
    await press('OK');
    expect((await stored()).active).toBe(true);
    fireEvent.press(screen.getByRole('checkbox', { name: 'Mo' }));
    await press('Save');
    expect(screen.queryByText(/changed meanwhile/)).toBeNull();
    await press('Activate');
    expect((await stored()).days[1]).toBe(true);
  });

  test('vehicles that each has taken off by halves do not leave it without any', async () => {
    await open();
    await press(/^Company cars/, 'Vehicles: 3 ✓');
    fireEvent.press(screen.getByRole('checkbox', { name: /LT 106/ }));
    await press(/^Apply/);
    await saveSecurityRule({ ...(await stored()), target_list: ['106'] }, KNOWN);
    await press('Save');
    expect(screen.getByText(/changed meanwhile Malformed form Groups and vehicles/)).toBeTruthy();
    expect((await stored()).target_list).toEqual(['106']);
  });
});

test('a rule that has lost one of its places says so', async () => {
  await server.signIn();
  const inPort = (await listSecurityRules()).find(({ geo_name }) => geo_name === 'Port');
  await deleteGeozone(Number(inPort?.geo_id[0]), KNOWN);
  await open();
  const warned = screen.getAllByRole('button', { name: /A place of this rule has been deleted/ });
  expect(warned).toHaveLength(2);
  expect(warned[1]).toHaveTextContent(/70 km.h outside our sites/);
});

test('a rule whose trigger the server leaves out is changed without a question', async () => {
  server.reply(task('list'), [{ id: 5, rule_name: 'Gates', geo_type: 1, geo_id: '3', valid_days: '1111111' }]);
  await open();
  await press(/^Gates/, /^Geozones/);
  fireEvent.press(screen.getAllByRole('checkbox')[0]!);
  await press(/^Apply/, 'Save');
  expect(screen.queryByText(/changed meanwhile/)).toBeNull();
  expect(server.asked(task('update'))).toMatchObject([{ params: { geo_direction: '4', target_type: '1' } }]);
});

test('days that the server writes as a number are switched on as they are', async () => {
  const row = { id: 5, rule_name: 'Nights', valid_days: 111110, active: 0, target_type: 1, geo_direction: 3 };
  server.reply(task('list'), [row]);
  await open();
  fireEvent.press(turnOf('Nights'));
  await wait(500);
  expect(server.asked(task('update'))).toMatchObject([{ params: { active: '1', su: '0', mo: '1', fr: '1', sa: '0' } }]);
});

test('a rule that nobody would hear of is not switched on', async () => {
  await open();
  const [rule] = (await listSecurityRules()).filter(({ active }) => !active);
  await saveSecurityRule({ ...rule!, dosms: true, sms1: '', sms2: '', sms3: '' }, KNOWN);
  fireEvent.press(turnOf(rule!.rule_name));
  await wait(500);
  expect(screen.getByText(/Mobile phone: This field is required/)).toBeTruthy();
  expect(turnOf(rule!.rule_name)).not.toBeChecked();
});

test('a refused switch is told and leaves the rule as it is', async () => {
  await open('assistant');
  fireEvent.press(turnOf('Road limits'));
  await wait(500);
  expect(screen.getByText('Permission denied')).toBeTruthy();
  expect(turnOf('Road limits')).toBeChecked();
});

test('lists that could not be read leave the rule with those that it has', async () => {
  server.reply('MailList', 'Bad gateway', 502);
  await open();
  await press(/Trucks keep out/, 'Mailing lists: 2 ✓');
  await wait(5000);
  expect(screen.getByText('Could not load')).toBeTruthy();
  await press(/^Apply/, 'Close', 'Save');
  expect(server.asked(task('update'))).toMatchObject([{ params: { maillist: '11,12', sms2: '+237670001009' } }]);
});
