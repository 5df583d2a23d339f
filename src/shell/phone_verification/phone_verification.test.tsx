/*
 * Drives the rendered phone verification screen against a demo server, a fake source of text
 * messages and a mocked alert. A test opens the screen, types or presses through the helpers
 * below, and then compares what is shown with the requests that the server was asked. Replies are
 * replaced, held back or lost on purpose, which is how refusals and late or missing answers are
 * played.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { createElement } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useDemoServer } from '@/core/testing';
import { settle, show, type } from '@/kit/testing';
import { smsCode } from '@/platform/sms_code/index.fake';

import { PhoneVerificationScreen } from './phone_verification_screen';

const server = useDemoServer();
/**
 * The dialog is not drawn, so a test reads its title and buttons from the last call and answers it
 * by running `onPress` itself.
 */
const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
/**
 * Focused and with nothing to go back to: closing the screen must therefore end in
 * `navigate('MainTabs')`, which the first test expects.
 */
const navigation = { isFocused: () => true, canGoBack: () => false, goBack: jest.fn(), navigate: jest.fn() };

const open = (params?: object) =>
  show(createElement(PhoneVerificationScreen, { navigation, route: { params } } as never));
/**
 * Gives the parameters of each request for one task, so its length counts the sends and an empty
 * array proves that nothing went out.
 */
const task = (name: string) => server.asked(({ params }) => params.task === name).map(({ params }) => params);
const valueOf = (label: string) => screen.getByLabelText(label).props.value;
async function press(name: string) {
  fireEvent.press(screen.getByRole('button', { name }));
  await settle();
}

beforeEach(async () => {
  await server.signIn();
});

test('a number is verified by the code that a message brings, once the user says so', async () => {
  server.reply(({ params }) => params.task === 'status', { success: true, phone: '+237 690000100', verified: false });
  await open();
  await press('Receive SMS code');
  expect(task('request')).toMatchObject([{ phone: '237690000100', hash: smsCode.hash }]);

  // Five digits are no code: the field stays empty, and the press on Verify stops at the length
  // check.
  act(() => smsCode.receive('Call 12345 for help'));
  expect(valueOf('Verification code')).toBe('');
  await press('Verify');
  expect(screen.getByText('6-digit code required')).toBeTruthy();
  // Seven digits arrive and the field holds the first six.
  act(() => smsCode.receive('Torvane: 1234567 is your code'));
  expect(valueOf('Verification code')).toBe('123456');
  // A received code only fills the field; sending it waits for the press.
  expect(task('verify')).toEqual([]);

  await press('Verify');
  const [title, , buttons] = alert.mock.lastCall!;
  expect(title).toBe('Phone verified');
  buttons![0]!.onPress!();
  expect(navigation.navigate).toHaveBeenCalledWith('MainTabs');
});

test('a late answer never replaces the number that the user types', async () => {
  const release = server.hold(({ params }) => params.task === 'status');
  await open();
  type('Phone number', '69 000');
  // "69 000" has five digits, one fewer than the minimum, so the press ends before any request.
  await press('Receive SMS code');
  expect(screen.getByText('Invalid number')).toBeTruthy();
  expect(task('request')).toEqual([]);
  type('Phone number', '690 000 777');
  release();
  await settle();
  expect(valueOf('Phone number')).toBe('690000777');
});

test('one press sends one code, and the code is checked against the number that it was sent to', async () => {
  await open();
  type('Phone number', '690000777');
  const release = server.hold(({ params }) => params.task === 'request');
  await press('Receive SMS code');
  // The first request is still held, so this second way of asking returns at once.
  fireEvent(screen.getByLabelText('Phone number'), 'submitEditing');
  // Typed while the request is pending: the answer puts 690000777 back, the number that the code
  // went to.
  type('Phone number', '690000778');
  release();
  await settle();
  expect(task('request')).toHaveLength(1);
  expect(screen.getByText('Code sent to 690000777')).toBeTruthy();
  type('Verification code', '123456');
  await press('Verify');
  expect(task('verify')).toMatchObject([{ phone: '690000777', code: '123456' }]);
});

test.each([
  [{ success: false, message: 'CODE_EXPIRED' }, 200, 'Code expired, resend a code'],
  [{ success: false, message: 'Line is down' }, 200, 'Line is down'],
  [{ success: false }, 200, 'Operation failed'],
])('says why nothing was sent: %j', async (reply, status, message) => {
  server.reply(({ params }) => params.task === 'request', reply, status);
  await open({ mandatory: true });
  expect(screen.queryByText('Later')).toBeNull();
  type('Phone number', '690000100');
  await press('Receive SMS code');
  expect(screen.getByText(message)).toBeTruthy();
  expect(valueOf('Phone number')).toBe('690000100');
});

test('lost answers neither hide the field for the code that was sent, nor make the code a wrong one', async () => {
  await open();
  type('Phone number', '237690000100');
  server.demo.faults.calls['PhoneVerify/request'] = 'losing';
  await press('Receive SMS code');
  expect(screen.getByText('Server connection error')).toBeTruthy();
  type('Verification code', '123456');
  server.demo.faults.calls['PhoneVerify/verify'] = 'losing';
  await press('Verify');
  // Verify is sent once: after the lost answer the status is asked, and a verified number counts
  // as success.
  expect([alert.mock.lastCall?.[0], task('verify').length]).toEqual(['Phone verified', 1]);
});
