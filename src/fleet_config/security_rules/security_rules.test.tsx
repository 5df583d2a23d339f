import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { listSecurityRules, saveSecurityRule } from '../api/security_rules';
import { SecurityRulesScreen } from './security_rules_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const task = (name: string) => (request: DemoRequest) =>
  request.params.frm === 'SecurityRules' && request.params.task === name;
const turnOf = (name: string) => screen.getByRole('switch', { name: `Activate: ${name}` });

async function open(user?: string) {
  await server.signIn(user);
  await show(<SecurityRulesScreen />);
  await wait(500);
}

test('rules are switched side by side, each once, and show what the server holds', async () => {
  await open();
  const release = server.hold(task('update'));
  for (const name of ['Road limits', 'Company cars rest at the weekend', 'Road limits']) {
    fireEvent.press(turnOf(name));
    await wait(250);
  }
  expect(server.asked(task('update'))).toHaveLength(2);
  expect(turnOf('Road limits')).toBeDisabled();
  expect(screen.queryByRole('button', { name: /Road limits/ })).toBeNull();
  release();
  await wait(500);
  expect(turnOf('Road limits')).not.toBeChecked();
  expect(turnOf('Company cars rest at the weekend')).toBeChecked();
  expect(screen.getByLabelText('Active: 8')).toBeTruthy();
});

test("a switch leaves a colleague's changes alone, and works though its answer is lost", async () => {
  await open();
  const stored = async () => (await listSecurityRules()).find(({ rule_name }) => rule_name === 'Road limits')!;
  const before = await stored();
  await saveSecurityRule({ ...before, action: 1, maillist: ['12'] });
  server.demo.faults.calls['SecurityRules/update'] = 'losing';
  fireEvent.press(turnOf('Road limits'));
  await wait(5000);
  expect(await stored()).toEqual({ ...before, action: 1, maillist: ['12'], active: false });
  expect(turnOf('Road limits')).not.toBeChecked();
  expect(screen.queryByText('OK')).toBeNull();
});

test('a rule that nobody would hear of is not switched on', async () => {
  await open();
  const [rule] = (await listSecurityRules()).filter(({ active }) => !active);
  await saveSecurityRule({ ...rule!, dosms: true, sms1: '', sms2: '', sms3: '' });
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
