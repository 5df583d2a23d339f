/*
 * Drives the SMS screens against the demonstration server with faked time: writing one SMS,
 * searching the templates, and steering campaigns. All tests share one signed-in `server`, whose
 * `reply`, `hold` and `offline` shape what the application gets back, while `asked` tells what it
 * has sent. The campaign tests keep hold of the row they gave to the server and change it later,
 * which plays a colleague or the server moving on between two readings. Many expectations depend
 * on when that change comes: before the consent, while an answer is held, or after it.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, screen } from '@testing-library/react-native';

import { navigationRef, type ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { button, press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { SmsCampaignsScreen } from './sms_campaigns_screen';
import { SmsComposeScreen } from './sms_compose_screen';
import { SmsTemplatesScreen } from './sms_templates_screen';

const server = useDemoServer();
// Some tests let more than a minute pass on the screen's clock, so the timers are faked before
// anything starts, and made real again after each test.
beforeEach(async () => {
  jest.useFakeTimers();
  await server.signIn();
});
afterEach(() => jest.useRealTimers());

/**
 * Picks requests by their `task` parameter. The same test serves to answer, to hold and to count
 * them.
 */
const task = (name: string) => (request: DemoRequest) => request.params.task === name;

describe('one SMS', () => {
  const Stack = createNativeStackNavigator();
  // The campaigns lie beneath the compose screen, so that "Back" has somewhere to go. Without
  // `params` the message begins empty.
  const open = async (params?: { prefillBody: string }) => {
    await show(
      <NavigationContainer
        ref={navigationRef}
        initialState={{ routes: [{ name: 'SmsCampaigns' }, { name: 'SmsCompose', params }] }}
      >
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="SmsCampaigns" component={SmsCampaignsScreen} />
          <Stack.Screen name="SmsCompose" component={SmsComposeScreen as never} />
        </Stack.Navigator>
      </NavigationContainer>,
    );
    // Lets the gateway devices and the templates arrive, as sending names a device and "Use
    // template" needs a loaded list.
    await wait(500);
  };
  const message = () => screen.getByLabelText('Message').props.value as string;

  // The number loses its spaces on the way out, but the message keeps those at its ends: blanks
  // are trimmed only to see whether there is any text. No device chip is pressed, so the first
  // device is used.
  test('goes through the chosen device as it was typed, and leaves the number for the next one', async () => {
    await open();
    type('Recipient', '+237 677 41 20 58');
    type('Message', ' On my way ');
    await press('Send');
    expect(screen.getByText('SMS sent.')).toBeTruthy();
    await press('OK');
    expect(message()).toBe('');
    expect(screen.getByLabelText('Recipient').props.value).toBe('+237 677 41 20 58');
    const [{ params }] = server.asked(task('dosms')) as [DemoRequest];
    expect(params).toMatchObject({ to: '+237677412058', text: ' On my way ', device_serial: 'GW-8F21C0', sender: '' });
  });

  // The held answer is never released, and 70 seconds outlast the patience of the request. A
  // single `dosms` after that shows that nothing was repeated behind the user's back, which could
  // have delivered the SMS twice.
  test('without an answer is not sent again, and stays typed', async () => {
    await open({ prefillBody: 'Call me' });
    type('Recipient', '677412058');
    server.hold(task('dosms'));
    await press('Send');
    await wait(70_000);
    expect(screen.getByText('The server did not answer, and the SMS may have been sent.')).toBeTruthy();
    expect(server.asked(task('dosms'))).toHaveLength(1);
    expect(message()).toBe('Call me');
  });

  // The first "Send" has no recipient and is stopped before the server is asked. Only the second
  // one meets the prepared refusal, whose message is shown in place of the general text.
  test('that the server refuses stays typed, with its reason', async () => {
    server.reply(task('dosms'), { success: false, message: 'No credit left' });
    await open({ prefillBody: 'Call me' });
    await press('Send');
    expect(screen.getByText('Invalid phone number.')).toBeTruthy();
    await press('OK');
    type('Recipient', '677412058');
    await press('Send');
    expect(screen.getByText('No credit left')).toBeTruthy();
    expect(message()).toBe('Call me');
  });

  // The question depends on the difference from the prefilled text, not on whether the field was
  // touched. "Call me at noon" makes "Back" ask; typing "Call me" again restores the beginning,
  // and "Back" leaves at once.
  test('is not lost by a touch on "Back", once something of it was typed', async () => {
    await open({ prefillBody: 'Call me' });
    type('Message', 'Call me at noon');
    await press('Back', 'Cancel');
    expect(message()).toBe('Call me at noon');
    type('Message', 'Call me');
    await press('Back');
    expect(screen.queryByLabelText('Message')).toBeNull();
  });

  test('can begin with a template', async () => {
    await open();
    await press('Use template');
    type('Search template...', 'speed LIMIT');
    // The words that were searched for stand in its body, not in its name, and in another case.
    await press(/^Speed reminder/);
    expect(message()).toContain('above the speed limit');

    // Another one takes its place, but not that of a text that was typed.
    await press('Use template', /^Fuel card/);
    // No question came here, since the text that was replaced was itself an untouched template.
    expect(message()).toBe('Your fuel card has been topped up.');
    type('Message', 'Call me at noon');
    await press('Use template', /^Fuel card/, 'Cancel');
    expect(message()).toBe('Call me at noon');
    await press('Use template', /^Fuel card/, 'Confirm');
    expect(message()).toBe('Your fuel card has been topped up.');
  });
});

test('a search counts the templates that it leaves, and a pressed one is written to somebody', async () => {
  const navigate = jest.fn();
  await show(<SmsTemplatesScreen {...({ navigation: { navigate } } as unknown as ScreenProps<'SmsTemplates'>)} />);
  await wait(100);
  expect(screen.getByText('12/12')).toBeTruthy();
  type('Search template...', 'fuel CARD');
  await wait(100);
  expect(screen.getByText('1/12')).toBeTruthy();
  await press(/^Fuel card/);
  expect(navigate).toHaveBeenCalledWith('SmsCompose', { prefillBody: 'Your fuel card has been topped up.' });
});

describe('campaigns', () => {
  // A row as the server gives it, with one count as text and the others as numbers. Sent and
  // delivered are added up, so 30 and 50 appear as "80/100 sent".
  const campaign = {
    id: 1,
    name: 'Survey',
    status: 'draft',
    recipients_count: '100',
    sent_count: 30,
    delivered_count: 50,
  };

  // Without rows the demonstration's own campaigns are listed. A given row is not copied here, so
  // a test that changes it later changes what the next reading of the list finds.
  const open = async (...rows: object[]) => {
    if (rows.length) server.reply(task('list'), { rows });
    await show(<SmsCampaignsScreen />);
    await wait(100);
  };
  // Gives 0 when there is no such button, where `getAllByRole` would throw.
  const starts = () => screen.queryAllByRole('button', { name: 'Start' }).length;

  // The count becomes 412 while the question about 100 is still open. The first consent therefore
  // leads to a fresh reading and a second question, and nothing is started until that one is
  // accepted too.
  test('is started only for as many people as the user has agreed to', async () => {
    const row = { ...campaign, template_name: 'Delivery today' };
    await open(row);
    await press('Start');
    expect(screen.getByText('Survey\nTemplate: Delivery today\nRecipients: 100')).toBeTruthy();
    await press('Back', 'Start');
    row.recipients_count = '412';
    await press('Start Campaign');
    expect(screen.getByText('Survey\nTemplate: Delivery today\nRecipients: 412')).toBeTruthy();
    expect(server.asked(task('start'))).toHaveLength(0);
    await press('Start Campaign');
    expect(server.asked(task('start'))).toHaveLength(1);
  });

  test('a started one shows what the server makes of it', async () => {
    const row = { ...campaign };
    await open(row);
    expect(screen.getByText('80/100 sent')).toBeTruthy();
    server.reply(task('start'), { success: true });
    // Holding the answer leaves time to change the row while the start is under way. Changed
    // before the consent, the row would no longer offer "Start" and the start would not be sent.
    const answer = server.hold(task('start'));
    await press('Start', 'Start Campaign');
    row.status = 'running';
    // Held only now, because the list is also read between the consent and the start. An earlier
    // hold would stop the start itself instead of the reading that follows it.
    const release = server.hold(task('list'));
    answer();
    await wait(500);
    // Its old buttons are gone until the new ones are known.
    expect(starts()).toBe(0);
    release();
    await wait(100);
    expect(screen.getByText('RUNNING')).toBeTruthy();
    expect(button('Pause')).toBeTruthy();
    expect(server.asked(task('start'))).toHaveLength(1);
  });

  // The start is never answered, and being offline also keeps the list from telling what became of
  // it. Until "Retry" has read it, the campaign offers no "Start" and shows no endless loading
  // either, hence one button fewer and no "Loading".
  test('one whose start got no answer is not offered again before it is known how it stands', async () => {
    await open();
    const before = starts();
    server.hold(task('start'));
    // Several campaigns offer "Start", so the first button is taken by its place.
    fireEvent.press(screen.getAllByRole('button', { name: 'Start' })[0]!);
    await wait(500);
    await press('Start Campaign');
    server.offline = true;
    await wait(35_000);
    expect(screen.getByText(/it may have been done/)).toBeTruthy();
    await press('OK');
    expect([starts(), screen.queryAllByLabelText('Loading').length]).toEqual([before - 1, 0]);
    server.offline = false;
    await press('Retry');
    expect([starts(), screen.getAllByText('RUNNING').length]).toEqual([before - 1, 2]);
  });

  // Each row gives the status shown, the presses, the status by the time of the consent, and the
  // task that is expected to be sent. A draft that is running by now no longer offers `start`, so
  // nothing goes out; a scheduled one that is running still offers `cancel`, so that is sent.
  test.each([
    ['draft', ['Start', 'Start Campaign'], 'running', undefined],
    ['running', ['Pause'], 'completed', undefined],
    // It has begun by itself.
    ['scheduled', ['Cancel', 'Cancel Campaign'], 'running', 'cancel'],
    ['running', ['Cancel', 'Cancel Campaign'], 'paused', 'cancel'],
  ])('of a %s one %j is sent or not, as it is %s by now', async (status, presses, now, sent) => {
    const row = { ...campaign, status };
    await open(row);
    // Everything but the list succeeds without touching the row, so the status seen at the end
    // comes from `now` alone.
    server.reply(({ params }) => params.task !== 'list', { success: true });
    row.status = now;
    await press(...presses);
    await wait(500);
    const told = screen.queryByText(`This has been changed meanwhile\nSurvey: ${now}`);
    // The notice appears just when nothing was sent, and the last request is a reading of the list
    // in either case.
    expect([told !== null, server.requests.at(-1)?.params.task]).toEqual([!sent, 'list']);
    const steered = server.asked(({ params }) => params.plug === 'SmsCampaigns' && params.task !== 'list');
    expect(steered.map(({ params }) => params.task)).toEqual(sent ? [sent] : []);
    expect(screen.getByText(now.toUpperCase())).toBeTruthy();
  });

  // The row changes only while the answer is held, so the check before sending still sees
  // `scheduled`. Afterwards `running` offers `cancel` as before, which is no proof that the
  // cancellation arrived, and so the failure is told.
  test('a cancellation that got lost is not told as done, because the campaign has begun meanwhile', async () => {
    const row = { ...campaign, status: 'scheduled' };
    await open(row);
    server.reply(task('cancel'), 'Broken', 500);
    const answer = server.hold(task('cancel'));
    await press('Cancel', 'Cancel Campaign');
    row.status = 'running';
    answer();
    await wait(500);
    expect(screen.getByText(/it may have been done/)).toBeTruthy();
  });

  // The card stays busy for at least 600 ms after the consent. At 400 ms the new "Cancel" is not
  // there yet, at 800 ms it is: one more than before.
  test('a double tap on "Start" does not cancel at once what it started', async () => {
    await open();
    const count = () => screen.getAllByRole('button', { name: 'Cancel' }).length;
    const before = count();
    fireEvent.press(screen.getAllByRole('button', { name: 'Start' })[0]!);
    await wait(500);
    fireEvent.press(button('Start Campaign'));
    await wait(400);
    expect(count()).toBe(before);
    await wait(400);
    expect(count()).toBe(before + 1);
  });

  // The list that is read after the refusal still says `draft`, which brings the button back.
  test('one that cannot be started says why, and can be tried again', async () => {
    server.reply(task('start'), { success: false, message: 'No credit left' });
    await open(campaign);
    await press('Start', 'Start Campaign');
    expect(screen.getByText('No credit left')).toBeTruthy();
    await press('OK');
    expect(button('Start')).toBeTruthy();
  });
});
