/*
 * Runs the menu in a real navigation stack against the demo server, with fake timers. A test sets
 * the server's replies, signs in through `open`, lets time pass with `wait`, and then looks at the
 * route, the number of requests, the texts or the device's storage. Replies that the first reading
 * needs must be set before `open`, because the menu asks as soon as it is mounted.
 */
import { NavigationContainer, StackActions } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react-native';

import { emitBilling } from '@/core/billing/changes';
import { navigationRef } from '@/core/navigation/navigation';
import { signedIn, useDemoServer } from '@/core/testing';
import { press, show, wait } from '@/kit/testing';
import { storage } from '@/platform/storage/index.fake';

import { InvoicesMenuScreen } from './invoices_menu_screen';

const server = useDemoServer();
// With a fake clock the tests can pass 40 minutes without waiting for them.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const Stack = createNativeStackNavigator();

/**
 * Signs in, mounts the stack on an empty page and pushes the menu over it. 'Before' gives `goBack`
 * somewhere to go and lets the length of the stack show whether a route was replaced or added.
 */
async function open(username: string) {
  const { accid, subid, partner } = await server.signIn(username);
  const SignedIn = signedIn({ accid, subid, partner, username });
  await show(
    <SignedIn>
      <NavigationContainer ref={navigationRef}>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="Before">{() => null}</Stack.Screen>
          <Stack.Screen name="InvoicesMenu" component={InvoicesMenuScreen as never} />
          {['InvoicesList', 'PerformanceBonus', 'CustomerDetail'].map((name) => (
            <Stack.Screen key={name} name={name}>
              {() => null}
            </Stack.Screen>
          ))}
        </Stack.Navigator>
      </NavigationContainer>
    </SignedIn>,
  );
  // The container has to be mounted before `navigationRef` can dispatch to it.
  await wait(500);
  await act(async () => navigationRef.dispatch(StackActions.push('InvoicesMenu')));
  await wait(2000);
  return { accid };
}

const customers = (rows: object[]) => server.reply('Customers/list', { rows, totalCount: rows.length });
/**
 * Counts the requests so far, so the tests compare it with an earlier count where the first
 * reading has already been made.
 */
const readings = () => server.asked('Customers/list').length;
const KEPT = '@invoices/cache/customers/v1';
const NONE = 'No debtor — well done!';

// Only a stated total of 0 sends the sub-user to his bonus. An empty list without a total, a
// refusal and a failed request all leave him on the menu.
test.each([
  ['has no customer', { rows: [], totalCount: 0 }, 200, 'PerformanceBonus'],
  ['is not told how many he has', { rows: [] }, 200, 'InvoicesMenu'],
  ['is refused an answer', { success: false }, 200, 'InvoicesMenu'],
  ['gets none', 'Server error', 500, 'InvoicesMenu'],
])('a sub-user who %s sees %4$s', async (_, body, status, route) => {
  server.reply('Customers/list', body, status);
  await open('comptable');
  expect(navigationRef.getCurrentRoute()?.name).toBe(route);
  // 'Before' and one more: a redirect that pushed instead of replacing would make three, and going
  // back would lead to the menu again.
  expect(navigationRef.getRootState()?.routes).toHaveLength(2);
});

test('who has the menu before him keeps it, whatever a later count says', async () => {
  customers([{ id: 7, name: 'Awa Ndi' }]);
  await open('comptable');
  customers([]);
  // Long enough for later readings to bring the empty list; the first count must still hold.
  await wait(40 * 60_000);
  expect(navigationRef.getCurrentRoute()?.name).toBe('InvoicesMenu');
});

test('a customer finds his own papers, and nothing of others', async () => {
  const { accid } = await open('demo');
  expect(screen.queryByText('Banks')).toBeNull();
  // A customer's own menu asks neither for the list of customers nor for a bonus.
  expect([readings(), server.asked('PerformanceBonus').length]).toEqual([0, 0]);
  expect(server.asked('Invoices/list')[0]?.params.id).toBe(String(accid));
  await press(/^Invoices/);
  expect(navigationRef.getCurrentRoute()).toMatchObject({ name: 'InvoicesList', params: { customerId: accid } });
});

test('the device spares a second reading, but not after money has moved', async () => {
  customers([{ id: 7, name: 'Awa Ndi', balance: 1500 }]);
  await open('partner');
  // Leaves the menu, lets a minute pass and opens it anew. `meanwhile` runs while the menu is
  // closed, so what it emits must be noticed without a mounted screen.
  const openAgain = async (meanwhile?: () => void) => {
    await act(async () => navigationRef.goBack());
    await wait(60_000);
    meanwhile?.();
    await act(async () => navigationRef.dispatch(StackActions.push('InvoicesMenu')));
    await wait(1000);
  };
  const before = readings();
  await openAgain();
  // The kept figures are a minute old and serve again, so no request is added; their age is shown
  // below.
  expect(readings()).toBe(before);
  expect(screen.getByText('Updated 1 min')).toBeTruthy();
  expect(screen.getByLabelText('To collect: 2K XAF')).toBeTruthy();

  await openAgain(() => emitBilling('payment'));
  // The payment made them out of date although they were no older than the last time.
  expect(readings()).toBe(before + 1);
  // Sent from another screen, and carried out only now.
  emitBilling('invoice');
  // The menu is open now, so the event alone must bring the reading, without a new visit.
  await wait(100);
  expect(readings()).toBe(before + 2);
});

test('what another account owes is neither shown nor kept', async () => {
  customers([{ id: 7, name: 'Awa Ndi', balance: 1500 }]);
  // Holds back the answer, so that the account can change while the request is under way.
  const release = server.hold('Customers/list');
  await open('partner');
  // Figures under the same storage key, but with the signature of another account: the 9000 must
  // not be shown to this one.
  const others = JSON.stringify({ ts: Date.now(), signature: 'another', rows: [{ clients: 9, balance: 9000 }] });
  await storage.set(KEPT, others);
  await press('Refresh');
  await server.signIn('admin');
  // The answer of 1500 comes in only after the other sign-in, too late to be shown or to replace
  // what is kept.
  release();
  await wait(1000);
  expect(screen.getByLabelText('To collect: — XAF')).toBeTruthy();
  expect(await storage.get(KEPT)).toBe(others);
});

test('debts stay as they were read last, however often the server fails; it is asked again by itself', async () => {
  server.reply('Customers/list', 'Server error', 500);
  await open('partner');
  fireEvent.press(screen.getByRole('radio', { name: 'Cash' }));
  // Nothing has been read yet, and unknown debts must not pass for no debts.
  expect(screen.queryByText(NONE)).toBeNull();
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();

  customers([{ id: 7, name: 'Awa Ndi', balance: 1500, currency: 'XAF' }]);
  // No button is pressed in between: the figures must come from the repeated reading alone.
  await wait(61_000);
  expect(screen.queryByText('Cannot contact server.')).toBeNull();
  // Once as the total and once beside the single debtor; 1500 is shortened to 2K in both places.
  expect(screen.getAllByText(/^2K/)).toHaveLength(2);

  server.reply('Customers/list', { success: false, msg: 'Busy' });
  await wait(120_000);
  await press('Refresh');
  // The refusal keeps both the figures and the time of the last good reading, and its message
  // appears beside them.
  expect(screen.getByText('Updated 2 min')).toBeTruthy();
  expect(screen.getByText('Busy')).toBeTruthy();
  await press(/^Awa Ndi/);
  expect(navigationRef.getCurrentRoute()?.params).toEqual({ customerId: 7, customerName: 'Awa Ndi', currency: 'XAF' });

  customers([]);
  await act(async () => navigationRef.goBack());
  await wait(1000);
  await press('Refresh');
  // This time the empty list is a real answer, so the message is due.
  expect(screen.getByText(NONE)).toBeTruthy();
});
