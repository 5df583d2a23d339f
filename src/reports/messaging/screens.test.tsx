/*
 * Drives the messaging screens against a demo server, as a user would: open signs in and mounts a
 * screen, fields are typed in, buttons are pressed, and the tests then compare what is shown with
 * what was posted. Many of them are about an answer that is held, lost or refused, or about a
 * colleague who saves while a form is open; he is played by calling the API directly. Expected
 * figures such as '4 lists' rest on the demo data.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';

import { useDemoServer } from '@/core/testing';
import { button, press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { listMailingLists, updateMailingList } from '../api/mailing_lists';
import { getSmsTracking, saveSmsTracking } from '../api/sms';
import { PopMessagesScreen } from './broadcasts/pop_messages_screen';
import { MailReportsScreen } from './mail_reports/mail_reports_screen';
import { MailingListsScreen } from './mailing_lists/mailing_lists_screen';
import { SendSmsScreen } from './send_sms/send_sms_screen';
import { SmsAlertsScreen } from './sms_alerts/sms_alerts_screen';
import { SmsTrackingScreen } from './sms_tracking/sms_tracking_screen';

const server = useDemoServer();
// The tests let up to 35 seconds pass, which a fake clock does at once. The real one is put back
// after each test.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const Stack = createNativeStackNavigator();
/**
 * Counts only a POST that carries frm as a save, so that server.asked(posted) leaves the other
 * requests out.
 */
const posted = ({ method, params }: DemoRequest) => method === 'POST' && Boolean(params.frm);
const task = (name: string) => (request: DemoRequest) => request.params.task === name;

async function open(component: ComponentType, user = 'demo') {
  // Must come before the screen is shown, which starts to load as soon as it is mounted.
  await server.signIn(user);
  await show(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Messaging" component={component} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // Gives the first answers time to arrive, so that the tests start on a loaded screen.
  await wait(500);
}

async function refreshOffline() {
  server.offline = true;
  await press('Refresh');
  // The failure has to settle before the connection comes back, otherwise the refresh could still
  // succeed.
  await wait(2500);
  server.offline = false;
}

describe('mailing lists', () => {
  test('addresses on lines of their own count one by one', async () => {
    // Three addresses in to and two in bcc make 5. The comma followed by a line break must count
    // as one separator, not as an empty address between two.
    server.reply('MailList', {
      maillist: [{ id: 1, name: 'All', to: 'a@x.cm\nb@x.cm,\r\nc@x.cm', bcc: 'd@x.cm; e@x.cm' }],
    });
    await open(MailingListsScreen);
    expect(screen.getByLabelText('Recipients: 5')).toBeTruthy();
  });

  test('a new one that got no answer is found in the list, and not made again', async () => {
    await open(MailingListsScreen);
    await press('Add');
    type('Name', 'Night');
    type('Recipients', 'night@fleet.example');
    // Only saves are held: the list can still be read, and that is how the new entry is found.
    server.hold(posted);
    await press('Save');
    // Longer than the app waits for an answer.
    await wait(35_000);
    expect(screen.queryByLabelText('Name')).toBeNull();
    expect(screen.getByText('4 lists')).toBeTruthy();
    expect(server.asked(posted)).toHaveLength(1);
  });

  test('that two people have cut down by halves are not left without anybody', async () => {
    await open(MailingListsScreen);
    await press(/^Dispatch/);
    type('Recipients', 'dispatch@fleet.example');
    // The colleague's save lands while the form is open. He removes the address that the form
    // keeps and the form removes the one he keeps, so each version has a recipient but the merged
    // one has none.
    await updateMailingList({ id: 12, name: 'Dispatch', to: 'night.desk@fleet.example', bcc: '' });
    await press('Save');
    expect(screen.getByText(/changed meanwhile Add at least one recipient/)).toBeTruthy();
    // His address is still there, so the form's save did not go through.
    expect((await listMailingLists()).find(({ id }) => id === 12)?.to).toBe('night.desk@fleet.example');
  });

  test('a refused save and a refused deletion are told, and leave the form as it was typed', async () => {
    await open(MailingListsScreen, 'assistant');
    await press(/Workshop/);
    type('Name', 'Garage');
    // Delete is pressed twice because the first press only asks. After either refusal the typed
    // name must still stand in the form.
    for (const presses of [['Save'], ['Delete', 'Delete']]) {
      await press(...presses);
      expect(screen.getByText('Permission denied')).toBeTruthy();
      await press('OK');
      expect(screen.getByDisplayValue('Garage')).toBeTruthy();
    }
  });
});

test.each([
  ['list', MailingListsScreen, /Workshop/],
  ['schedule', MailReportsScreen, /Fuel for the accountant/],
  ['rule', SmsAlertsScreen, /Truck batteries/],
])('a %s that is saved once more stays as it was saved first', async (_, component, card) => {
  await open(component);
  await press(card);
  type('Name', 'Renamed');
  // Saves, opens the card again under its new name and saves without a change.
  await press('Save', /Renamed/, 'Save');
  const [first, second] = server.asked(posted);
  expect(first?.params).toMatchObject({ task: 'update', name: 'Renamed' });
  // The whole body is compared, so a field that is lost, added or written differently on the way
  // through the form shows up.
  expect(second?.body).toBe(first?.body);
});

test('media of an alarm that a rule no longer watches are named, but not offered', async () => {
  await open(SmsAlertsScreen);
  await press(/Driver attention/, /^Alarms/);
  // Takes the alarm out of the rule, while its media stay attached: the row pressed next still
  // names Distraction and counts 2.
  fireEvent.press(screen.getByRole('checkbox', { name: /Distraction/ }));
  await press(/^Confirm/, 'Attach media: Distraction, Telephone at the wheel (2)');
  expect(screen.queryByRole('checkbox', { name: /Distraction/ })).toBeNull();
});

describe('broadcasts', () => {
  test('among the unread, the one that is opened stays until it is closed', async () => {
    await open(PopMessagesScreen);
    fireEvent.press(screen.getByRole('radio', { name: 'Unread (2)' }));
    await press(/Planned maintenance/);
    // Opening it has marked it as read, yet it stays in the unread list. The second press closes
    // it, and only then does it drop out.
    expect(screen.getByText('1 unread')).toBeTruthy();
    await press(/Planned maintenance/);
    expect(screen.queryByText(/Planned maintenance/)).toBeNull();
    expect(server.asked('PopMessage')).toHaveLength(1);
  });
});

describe('an SMS', () => {
  // The blanks around number and text are there to be trimmed. Without a user, open falls back to
  // 'demo'.
  async function write(text = ' Call the office ', user?: string) {
    await open(SendSmsScreen, user);
    type('Number', ' 237600000001 ');
    type('Text', text);
  }

  test('to a vehicle goes to its driver and not to the number, billed by its parts', async () => {
    // One character more than the 160 that fit into a single SMS, hence the 2 that are billed.
    await write('x'.repeat(161));
    type('Signature', 'Depot ');
    await press('No vehicle');
    type('Search...', 'LT 101');
    fireEvent.press(screen.getByRole('radio', { name: /LT 101/ }));
    await press('Send');
    expect(screen.getByText(/LT 101.* — the driver currently assigned\s+2 SMS will be billed\./)).toBeTruthy();
    // The first Send only brought up the question, this one accepts it.
    await press('Send');
    // The number typed by write is not sent along: with a vehicle picked, to stays empty.
    const sent = { to: '', vindex: '101', sender: 'Depot', from: 'Depot', gateway_id: '-1' };
    expect(server.asked(posted)).toMatchObject([{ params: sent }]);
    // The allowance was read again after the sending, and the text was cleared for the next
    // message.
    expect(screen.getByText('139 / 500')).toBeTruthy();
    expect(screen.getByLabelText('Text')).toHaveDisplayValue('');
  });

  test('that got no answer cannot be sent again before the allowance has been read, which tells that it went', async () => {
    await write();
    server.hold(posted);
    await press('Send', 'Send');
    expect(button('Send')).toBeDisabled();
    // Keeps the allowance from being read after the sending ends, so the doubt can't be settled
    // yet.
    server.offline = true;
    await wait(35_000);
    expect(screen.getByText(/the SMS may have been sent/)).toBeTruthy();
    await press('OK');
    // Closing the message is not enough: Send waits for a fresh allowance.
    expect(button('Send')).toBeDisabled();

    server.offline = false;
    await press('Retry');
    // The allowance read now is higher than before the sending, which tells that the held SMS was
    // charged.
    expect(screen.getByText(/the last SMS was probably sent/)).toBeTruthy();
    expect(button('Send')).toBeEnabled();
    expect(server.asked(posted)).toMatchObject([{ params: { to: '237600000001', msg: 'Call the office' } }]);
  });

  test('that is refused is explained, and its text outlasts that and a failed refresh', async () => {
    await write('Hello', 'public');
    await press('Send', 'Send');
    expect(screen.getByText('This account has no SMS allowance configured.')).toBeTruthy();
    await press('OK');
    // A failed refresh must not unmount the fields or reset the draft.
    await refreshOffline();
    expect(screen.getByText('Cannot contact server.')).toBeTruthy();
    expect(screen.getByLabelText('Text')).toHaveDisplayValue('Hello');
  });

  test('cannot be sent once the allowance is used up', async () => {
    await write('Hello', 'client1');
    expect(screen.getByText('Exhausted')).toBeTruthy();
    expect(button('Send')).toBeDisabled();
  });
});

describe('tracking', () => {
  // Gives the last two digits of each number and leaves a gap for an empty one: ',58,33,,05' has
  // numbers in places 2, 3 and 5.
  const numbers = async () => (await getSmsTracking()).numbers.map((number) => number.slice(-2)).join();

  test('a number that a colleague has withdrawn stays so, and none of his is replaced without a question', async () => {
    await open(SmsTrackingScreen);
    type('Number 5', '237600000005');
    // Empties the first place after the form was loaded. The save that follows must send only the
    // fifth number as a change, and not bring the first one back.
    await saveSmsTracking({ numbers: ['', '237677412058', '237600000033'] });
    await press('Save', 'OK');
    expect(await numbers()).toBe(',58,33,,05');

    await saveSmsTracking({ numbers: ['237600000011'] });
    // Both have now written to place 1, so the form has to ask before 11 gives way to 12.
    type('Number 1', '237600000012');
    await press('Save');
    expect(screen.getByText('Number 1: 237600000011 → 237600000012')).toBeTruthy();
    await press('Cancel');
    expect(await numbers()).toBe('11,,,,');
  });

  test('a number of one’s own that got no answer is replaced without a question', async () => {
    await open(SmsTrackingScreen);
    let isLost = true;
    // The settings can be read until something was posted. After that reading fails too, so the
    // screen can't find out whether its number arrived.
    server.reply((request) => isLost && task('get')(request) && server.asked(posted).length > 0, 'Busy', 503);
    server.demo.faults.calls['SMSTracking/update'] = 'losing';
    type('Number 5', '237600000005');
    type('New password', 'secret');
    await press('Save');
    await wait(3000);
    isLost = false;
    server.demo.faults.calls = {};
    await press('OK');
    // The server holds 05 by now, which the screen never saw confirmed. Since it was typed here,
    // replacing it is no conflict.
    type('Number 5', '237600000006');
    await press('Save');
    expect(screen.getByText('Saved.')).toBeTruthy();
    expect(await numbers()).toMatch(/,06$/);
  });

  test('nobody is told that a password was saved whose answer was lost', async () => {
    await open(SmsTrackingScreen);
    type('New password', 'secret');
    // The answer to the update gets lost, and the screen may then not claim that the password was
    // saved.
    server.demo.faults.calls['SMSTracking/update'] = 'losing';
    await press('Save');
    await wait(3000);
    expect(screen.getByText(/saving a password fails silently/)).toBeTruthy();
  });

  test('settings that could not be read cannot be saved', async () => {
    // Set before the screen opens, so that its very first read is refused and there are no
    // settings to build a save on.
    server.reply(task('get'), '_NO_RIGHT_');
    await open(SmsTrackingScreen);
    expect(screen.getByText('Permission denied')).toBeTruthy();
    expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
  });

  test('what was typed outlasts a refresh, good or failed, and is saved in its place', async () => {
    await open(SmsTrackingScreen);
    type('Number 4', '+237 (600) 00-00-04');
    type('New password', 'secret');
    await refreshOffline();
    // Place 4 now holds another number than the one typed. The typed one must win there, while
    // place 1, left alone in the form, takes what was just read.
    server.reply(task('get'), { rows: [{ n1: '237600000001', n4: '237699999999' }] });
    await press('Refresh', 'Save');
    // The number goes out without its blanks, brackets and hyphens, but with its plus sign.
    const sent = { n1: '237600000001', n2: '', n3: '', n4: '+237600000004', n5: '', xpassw: 'secret' };
    expect(server.asked(posted)).toMatchObject([{ params: sent }]);
    expect(screen.getByLabelText('New password')).toHaveDisplayValue('');
  });
});
