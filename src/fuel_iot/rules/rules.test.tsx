import { fireEvent, screen, within } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { listRules, saveRule } from '../api/rules';
import { draftOf, lackOf } from './rule_draft';
import { IotRulesScreen } from './rules_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const task = (name: string) => (request: DemoRequest) => request.params.task === name;

async function choose(field: RegExp, option: string | RegExp) {
  await press(field);
  fireEvent.press(screen.getByRole('radio', { name: option }));
  await wait(500);
}

test('a rule keeps what is typed for another action, and shows at once whose vehicle it is for', async () => {
  await server.signIn();
  await show(<IotRulesScreen />);
  await wait(1000);
  await press(/^Who drives the camera taxi/);
  await choose(/^Action: /, 'Send an SMS');
  type('Parameters', 'to=237600000001\n\nsubject=Key\ntext= Hello ');
  await choose(/^Action: /, 'Send an email');
  await choose(/^Vehicle: /, /^LT 106/);
  type('Condition', ' badge = 7 ');
  type('Minimum interval (s)', '1.5');
  await press('Save');
  expect(screen.getByText('Malformed form')).toBeTruthy();
  await press('OK');
  type('Minimum interval (s)', '');
  const isSaved = () => server.asked(task('rule_save')).length > 0;
  server.hold((request) => task('rules_list')(request) && isSaved());
  await press('Save');
  const [saved, ...others] = server.asked(task('rule_save'));
  expect(others).toEqual([]);
  expect(saved?.params).toMatchObject({
    vindex: '106',
    event_id: 'driver_in',
    cond_expr: 'badge = 7',
    action: 'EMAIL',
    min_interval: '0',
    params: 'to=237600000001\n\nsubject=Key\ntext= Hello ',
  });
  const card = within(screen.getByRole('button', { name: /^Who drives/ }));
  expect(card.getByText('When driver_in  if badge = 7')).toBeTruthy();
  expect(card.getByText('LT 106 BV_CAM')).toBeTruthy();
});

test('who corrects a parameter does not undo unasked that a colleague lets the rule only write a log', async () => {
  await server.signIn();
  await show(<IotRulesScreen />);
  await wait(1000);
  const stored = async () => (await listRules()).find(({ action }) => action === 'SMS')!;
  const rule = await stored();
  await press(new RegExp(`^${rule.label}`));
  type('Parameters', 'to=237600000001\ntext=Hello');
  await saveRule({ ...rule, action: 'LOG' });
  await press('Save');
  expect(screen.getByText('This has been changed meanwhile')).toBeTruthy();
  await press('Cancel');
  expect(await stored()).toBeUndefined();
  await press('Save', 'Save');
  expect(await stored()).toEqual({ ...rule, params: 'to=237600000001\ntext=Hello' });
});

test.each([
  ['SL-200', 'sudden drop', 'fuel_drop', false],
  ['', 'Sudden drop', 'fuel_drop', false],
  ['SL-200', 'too_warm', 'too_warm', true],
])('for the model "%s" the event %j is stored as %s', async (model, typed, stored, asks) => {
  await server.signIn();
  await show(<IotRulesScreen />);
  await wait(1000);
  await press(/^Low fuel/);
  type('Model', model);
  type('Event', typed);
  await press('Save');
  expect(screen.queryAllByText(/^Unknown: /)).toHaveLength(Number(asks));
  if (asks) await press('Save');
  expect((await listRules()).find(({ label }) => label === 'Low fuel')?.event_id).toBe(stored);
});

test('a new rule whose event was typed by its label is found again after a lost answer', async () => {
  await server.signIn();
  await show(<IotRulesScreen />);
  await wait(1000);
  await press('Add');
  type('Name', 'Theft');
  type('Event', 'Sudden drop');
  server.demo.faults.calls['IoTManager/rule_save'] = 'losing';
  await press('Save');
  await wait(1000);
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
  expect((await listRules()).filter(({ label }) => label === 'Theft')).toHaveLength(1);
});

test.each([
  ['SMS', 'to=\ntext=Hello', 'Required parameter'],
  ['SMS', 'to=237600000001', 'Required parameter'],
  ['SMS', 'text=Hello\n to = 237600000001', undefined],
  ['IOT_ACTION', 'deviceId=7', 'Required parameter'],
  ['LOG', '', undefined],
])('an active rule says whom or what its action is for: %s %j', (action, params, lack) => {
  const opened = { ...draftOf(), id: 1, label: 'Cold chain' };
  const rule = { ...opened, action, params };
  expect(lackOf(rule, opened)).toBe(lack);
  expect(lackOf({ ...rule, active: false }, opened)).toBeUndefined();
  // It must not hold up another change.
  expect(lackOf({ ...rule, label: 'Cold chains' }, rule)).toBeUndefined();
});

test.each([
  ['temperature > 8,5 or (Temperature < 2)', 'temperature > 8.5 or (temperature < 2)'],
  ['sensor = "(Temperature > 8,5"', 'sensor = "(Temperature > 8,5"'],
])('the condition %j is stored as %j', async (typed, stored) => {
  await server.signIn();
  await show(<IotRulesScreen />);
  await wait(1000);
  await press(/^Cool box too warm/);
  type('Condition', typed);
  await press('Save');
  expect((await listRules()).find(({ label }) => label === 'Cool box too warm')?.cond_expr).toBe(stored);
});

test('a rule that commands trackers is switched on only after a question', async () => {
  await server.signIn();
  await show(<IotRulesScreen />);
  await wait(1000);
  await press(/^Stop the engine for a stranger/);
  fireEvent.press(screen.getByRole('switch', { name: 'Active' }));
  await wait(100);
  await press('Save');
  expect(screen.getByText(/^LT 101 AA CAM When unknown_badge.*command=ENGINE/)).toBeTruthy();
  expect(server.asked(task('rule_save'))).toEqual([]);
  await press('Activate');
  await press(/^Stop the engine for a stranger/);
  type('Name', 'No strangers');
  await press('Save');
  expect(server.asked(task('rule_save'))).toHaveLength(2);
});
