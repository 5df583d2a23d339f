/*
 * Tests the hotline's settings screens against a demo server: gateways, mail hosts, the contact
 * and the odometer check. Screens are opened on top of an empty menu, so that leaving one can be
 * observed. Many tests compare the screen with the parameters that reached the server, and some
 * hold back or lose an answer to see what the screen makes of it.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';

import { signedIn, useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { getHotlineContact, saveHotlineContact } from '../api/hotline/contact';
import { HotlineContactScreen } from './contact/hotline_contact_screen';
import { HotlineOdoHealthScreen } from './odo_health/hotline_odo_health_screen';
import { HotlineSmsGatewaysScreen } from './sms_gateways/hotline_sms_gateways_screen';
import { HotlineSmtpScreen } from './smtp/hotline_smtp_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Package and task must both match, because names like "update" or "new" are too common to
 * identify a request alone.
 */
const task = (name: string) => (request: DemoRequest) =>
  request.params.package === 'hotline' && request.params.task === name;

const Stack = createNativeStackNavigator<{ Menu: undefined; Opened: undefined }>();
/**
 * Lets a test navigate and read the current route from outside the components.
 */
const navigation = createNavigationContainerRef<{ Menu: undefined; Opened: undefined }>();

/**
 * Goes to the screen from the menu rather than starting on it, since going back needs a route
 * beneath. Without a user the demo server's default sign-in is used, and its ids are turned into
 * numbers for the session.
 */
async function open(Screen: ComponentType, user?: string) {
  const { accid, subid } = await server.signIn(user);
  const SignedIn = signedIn({ accid: Number(accid), subid: Number(subid) });
  await show(
    <SignedIn>
      <NavigationContainer ref={navigation}>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="Menu">{() => null}</Stack.Screen>
          <Stack.Screen name="Opened" component={Screen} />
        </Stack.Navigator>
      </NavigationContainer>
    </SignedIn>,
  );
  // Navigating updates React state, so it runs inside `act` to have the new screen rendered before
  // the wait.
  await act(() => navigation.navigate('Opened'));
  await wait(500);
}

test.each([HotlineOdoHealthScreen, HotlineSmsGatewaysScreen, HotlineSmtpScreen])(
  'who has no right is told so, and nothing is asked for him',
  async (Screen) => {
    await open(Screen, 'assistant');
    expect(screen.getByText('Reserved access')).toBeTruthy();
    // The gateways are read by a call outside the hotline package, so it is named separately. An
    // empty list proves that the right is checked before loading, not learnt from a refusal.
    expect(
      server.requests.filter(({ params }) => params.package === 'hotline' || params.sys === 'GetSmsGateways'),
    ).toEqual([]);
  },
);

test('a gateway keeps its secrets when something else of it changes, and its name is its own', async () => {
  await open(HotlineSmsGatewaysScreen);
  await press(/^Lagune, campaigns/);
  // The name of another gateway, which must be refused even though this one is merely being
  // renamed.
  type('Name', 'Baobab backup');
  // The blanks are deliberate: the sender ID has to arrive with them, whereas the name typed below
  // loses its own.
  type('Sender ID', ' NEWS ');
  await press('Save');
  expect(screen.getByText('A gateway with this name already exists.')).toBeTruthy();
  await press('OK');
  type('Name', ' Campaigns ');
  await press('Save');
  // `passw` and `login` were never touched on screen, yet must be sent as they were stored, or
  // saving the name would wipe them.
  expect(server.asked(task('update')).at(-1)?.params).toMatchObject({
    id: '2',
    name: 'Campaigns',
    senderid: ' NEWS ',
    passw: 'kept-as-it-is-too',
    login: 'fleet-news',
  });
  expect(screen.getByText('Campaigns')).toBeTruthy();
});

test('a gateway that an account uses stays', async () => {
  await open(HotlineSmsGatewaysScreen);
  // Opens the gateway's actions, picks the deletion and confirms it; the refusal comes after that.
  await press('Actions: Baobab backup', 'Delete: Baobab backup', 'Delete');
  expect(screen.getByText('This gateway is used by an account.')).toBeTruthy();
  await press('OK');
  expect(screen.getByText('Baobab backup')).toBeTruthy();
});

test('a new mail host begins with the usual port, which takes digits alone', async () => {
  await open(HotlineSmtpScreen);
  await press('Add');
  type('Name', 'Backup');
  await press('Save');
  expect(screen.getByText('SMTP host is required.')).toBeTruthy();
  await press('OK');
  expect(screen.getByLabelText('SMTP port').props.value).toBe('587');
  type('SMTP host', 'mail.example');
  // The letter is dropped as the port is typed, so "2x5" is sent as "25".
  type('SMTP port', '2x5');
  await press('Save');
  // One request in all: the first save, without a host, stopped before the server. The two
  // switches are on without having been touched.
  expect(server.asked(task('new'))).toMatchObject([{ params: { smtpport: '25', active: 'on', modssl: 'on' } }]);
});

test('a contact that could not be read can’t be saved over', async () => {
  server.reply('Contact', { success: false, msg: 'Out of order' });
  await open(HotlineContactScreen);
  expect(screen.getByText('Out of order')).toBeTruthy();
  // With no button there is no way to write the empty form over a record that still exists.
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
});

test('a contact is sent without the blanks around it and with what a colleague has changed, and the screen is left', async () => {
  await open(HotlineContactScreen);
  // Plays the colleague by writing straight to the server after the screen has loaded, so the form
  // still holds the old `phone3`.
  await saveHotlineContact({ ...(await getHotlineContact())!, phone3: '+237655' });
  type('Phone 1', '  ');
  await press('Save');
  expect(screen.getByText('Phone 1 is required.')).toBeTruthy();
  await press('OK');
  type('Phone 1', ' +237690 ');
  await press('Save');
  // Three cases in one record: `phone1` is the typed value without its blanks, `phone2` was
  // touched by nobody, and `phone3` is the colleague's and not the form's older one.
  expect(await getHotlineContact()).toMatchObject({ phone1: '+237690', phone2: '+237690000001', phone3: '+237655' });
  await press('OK');
  // The screen is left after the success message is dismissed, back to the menu that `open` put
  // beneath it.
  expect(navigation.getCurrentRoute()?.name).toBe('Menu');
});

test('a rebuilt odometer leaves the list; all are rebuilt after a trial that counts them', async () => {
  await open(HotlineOdoHealthScreen);
  // Puts the screen's own request to the demo server once more, to learn which vehicle stands
  // first without writing its tag into the test.
  const [first] = (server.demo.answer(server.asked(task('anomalies'))[0]!).body as { rows: { vehicleTag: string }[] })
    .rows;
  const before = screen.getAllByRole('button', { name: 'Rebuild' }).length;
  await press(new RegExp(`^${first!.vehicleTag}`), 'Rebuild', 'Rebuild');
  expect(screen.getByText('Rebuild initiated.')).toBeTruthy();
  await press('OK');
  expect(screen.getAllByRole('button', { name: 'Rebuild' })).toHaveLength(before - 1);

  // The trial itself is refused here, so its message is shown and no real run follows.
  server.reply(task('fixAll'), { success: false, msg: 'The nightly check is running' });
  await press('Fix all');
  expect(screen.getByText('The nightly check is running')).toBeTruthy();
  await press('OK');
  // Answers both the trial and the real run, which is why the final text repeats its 2 and 1.
  server.reply(task('fixAll'), { success: true, successCount: 2, failCount: 1 });
  await press('Fix all');
  // Pressed twice, "Fix all" has made two trials and nothing else; the real run waits for
  // "Proceed".
  expect(server.asked(task('fixAll')).map(({ params }) => params.dryRun)).toEqual(['true', 'true']);
  await press('Proceed');
  expect(server.asked(task('fixAll')).at(-1)?.params.dryRun).toBe('false');
  expect(screen.getByText('2 rebuilt · 1 failed')).toBeTruthy();
});

test('an odometer whose rebuilding got no answer may have been rebuilt, and the list shows how it stands', async () => {
  await open(HotlineOdoHealthScreen);
  const before = screen.getAllByRole('button', { name: 'Rebuild' }).length;
  // The server rebuilds the odometer, but its answer is lost.
  server.demo.faults.calls['OdoHealthCheck/fix'] = 'losing';
  fireEvent.press(screen.getAllByRole('button', { name: 'Rebuild' })[0]!);
  await press('Rebuild');
  expect(screen.getByText(/it may have been done/)).toBeTruthy();
  await press('OK');
  // The call isn't repeated on its own, as that would start a second rebuild.
  expect(server.asked(task('fix'))).toHaveLength(1);
  // The row is gone because the server did do the work, although the message could only say that
  // it may have.
  expect(screen.getAllByRole('button', { name: 'Rebuild' })).toHaveLength(before - 1);
});

test('what is rebuilt during an analysis is not brought back by it', async () => {
  await open(HotlineOdoHealthScreen);
  // The analysis will answer with the list as it was at the start, which still has the odometer
  // that is about to be rebuilt.
  server.reply(task('analyze'), server.demo.answer(server.asked(task('anomalies'))[0]!).body);
  // Holds the answer back until `release` is called, so the rebuild surely falls within the
  // analysis.
  const release = server.hold(task('analyze'));
  await press('Analyze');
  fireEvent.press(screen.getAllByRole('button', { name: 'Rebuild' })[0]!);
  await press('Rebuild', 'OK');
  // Counted after the rebuild and before the stale answer arrives; the number must be the same
  // afterwards.
  const left = screen.getAllByRole('button', { name: 'Rebuild' }).length;
  release();
  await wait(100);
  expect(server.asked(task('fix'))).toHaveLength(1);
  expect(screen.getAllByRole('button', { name: 'Rebuild' })).toHaveLength(left);
});

test('after an analysis of one account, the next can be of all again', async () => {
  await open(HotlineOdoHealthScreen);
  // The button carries the current choice in its label, so the second round has to look for "Demo
  // Fleet" to get back to all accounts.
  for (const [shown, chosen] of [
    ['All accounts', 'Demo Fleet'],
    ['Demo Fleet', 'All accounts'],
  ] as const) {
    await press(`Customer: ${shown}`);
    fireEvent.press(screen.getByRole('radio', { name: chosen }));
    await press('Analyze');
  }
  // '100' is Demo Fleet and '-1' stands for all accounts, which shows that the second analysis
  // didn't keep the first one's customer.
  expect(server.asked(task('analyze')).map(({ params }) => params.customer)).toEqual(['100', '-1']);
});
