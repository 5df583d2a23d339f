/*
 * Runs the hotline's ticket, GPRS, menu and link status screens against a demo server. Each test
 * signs a user in, opens one screen in a bare navigator, and then checks both what is shown and
 * what was asked of the server. Replies and faults set by a test replace the demo's own answers;
 * those meant for the first load must be in place before `open`.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';

import { useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { listTickets } from '../api/hotline/tickets';
import { HotlineGprsScreen } from './gprs/hotline_gprs_screen';
import { HotlineLinkStatusScreen } from './link_status/hotline_link_status_screen';
import { HotlineMenuScreen } from './menu/hotline_menu_screen';
import { HotlineTicketsScreen } from './tickets/hotline_tickets_screen';

const server = useDemoServer();
// The tests wait up to 30 seconds of app time, which fake timers spare the run.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const Stack = createNativeStackNavigator();
/**
 * Looks at the task's name and nothing else, so a "list" reply would also meet the "list" of
 * another package.
 */
const task = (name: string) => (request: DemoRequest) => request.params.task === name;

/**
 * Signing in comes first because the screens load as they mount. `never` lets in a screen whatever
 * props it declares, and the cast gives the navigator the type it expects.
 */
async function open(component: ComponentType<never>, user: string, params?: object) {
  await server.signIn(user);
  await show(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Hotline" component={component as ComponentType} initialParams={params} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // Gives the first requests time to be answered, so that tests begin with a filled screen.
  await wait(500);
}

describe('tickets', () => {
  // The total is far above the two rows, so the count in the title tells loaded from existing
  // tickets.
  const tickets = {
    totalCount: 120,
    rows: [
      { id: 1, i_n: 'LT 1', solv: '2026-03-01 08:00:00' },
      { id: 2, i_n: 'LT 2' },
    ],
  };

  test('a refused deletion is told and leaves the ticket; one that is carried out takes it away', async () => {
    server.reply(task('list'), tickets);
    server.reply(task('delete'), { success: false, msg: 'Ticket locked' });
    await open(HotlineTicketsScreen, 'partner');
    // Opens the ticket, chooses its deletion and confirms it, in that order.
    await press(/^LT 1/, 'Delete', 'Delete');
    expect(screen.getByText('Ticket locked')).toBeTruthy();
    await press('OK');
    expect(screen.getByText('LT 1')).toBeTruthy();

    // A bare "_OK_" counts as success here. This reply takes the place of the refusal set above.
    server.reply(task('delete'), '_OK_');
    // Without its first row the list keeps LT 2 alone, hence "1/119" below.
    server.reply(task('list'), { totalCount: 119, rows: tickets.rows.slice(1) });
    await press(/^LT 1/, 'Delete', 'Delete');
    expect(screen.queryByText('LT 1')).toBeNull();
    expect(screen.getByText('1/119')).toBeTruthy();
  });

  test('a deletion whose answer was lost has worked once the ticket is gone', async () => {
    await open(HotlineTicketsScreen, 'partner');
    const [first] = (await listTickets()).rows;
    // The server carries out the deletion but its answer never arrives, so the screen can't learn
    // the outcome from the call itself.
    server.demo.faults.calls['TicketViewer/delete'] = 'losing';
    await press(new RegExp(`^Actions: ${first!.i_n}`), new RegExp(`^Delete: ${first!.i_n}`), 'Delete');
    // Long enough for the lost call to be given up and for the screen to find out whether the
    // ticket is still there.
    await wait(30_000);
    expect(screen.queryByText(/did not answer|Could not/)).toBeNull();
    expect((await listTickets()).rows.map(({ id }) => id)).not.toContain(first!.id);
  });

  test('another customer’s tickets are asked for from their beginning', async () => {
    await open(HotlineTicketsScreen, 'partner');
    await press('Customer: All accounts');
    type('Search...', 'Kassa');
    fireEvent.press(screen.getByRole('radio', { name: 'Boulangerie Kassa' }));
    await wait(500);
    // The newest request counts, as the one for all accounts came before it. Parameters travel as
    // text, hence '0' and '50'.
    expect(server.asked(task('list')).at(-1)?.params).toMatchObject({ customer: '1003', start: '0', limit: '50' });
    expect(screen.getByText(/· Boulangerie Kassa$/)).toBeTruthy();
  });
});

describe('data usage', () => {
  test('opened for a customer and a period it asks for those, and can ask for his trackers’ position', async () => {
    // Period 0 is chosen with care: a check for truthiness would lose it and ask for all periods.
    await open(HotlineGprsScreen, 'partner', { period: 0, customer: 1003 });
    // Index 0 shows that the very first request is already filtered, not just a later one.
    expect(server.asked(task('list'))[0]?.params).toMatchObject({ customer: '1003', period: '0' });
    await press('Location SMS', 'Send');
    expect(screen.getByText('Operation Success')).toBeTruthy();
    // Matching against an array of one also proves that the SMS was requested exactly once.
    expect(server.asked(task('quicklocation'))).toMatchObject([{ params: { customerid: '1003' } }]);

    await press('OK');
    // A 503 is treated as no answer, so "Busy" isn't shown and the user is told that the SMS may
    // have gone out.
    server.reply(task('quicklocation'), 'Busy', 503);
    await press('Location SMS', 'Send');
    expect(screen.getByText('The server did not answer, and the SMS may have been sent.')).toBeTruthy();
  });

  test('a place is told without the marks that the server writes in it', async () => {
    server.reply(task('list'), { rows: [{ id: 1, tag: 'LT 1', location: '[17m] Rue 1.120 [=] Depot' }] });
    await open(HotlineGprsScreen, 'partner');
    await press(/^LT 1/);
    expect(screen.getByText('17m · Rue 1.120 · Depot')).toBeTruthy();
  });

  test('for all customers nobody can be asked for a position', async () => {
    await open(HotlineGprsScreen, 'partner');
    expect(screen.queryByRole('button', { name: 'Location SMS' })).toBeNull();
  });
});

describe('the menu', () => {
  // The pattern matches three settings: the demo user sees them all, the assistant none.
  test.each([
    ['assistant', false],
    ['demo', true],
  ])('%s is offered the platform’s settings: %s', async (user, offered) => {
    await open(HotlineMenuScreen, user);
    expect(screen.queryAllByRole('button', { name: /SMS Gateway|SMTP|ODO/ })).toHaveLength(offered ? 3 : 0);
  });

  test('a figure that can’t be read leaves the others, and is not said to be nothing', async () => {
    server.reply('Widget', 'Broken', 500);
    server.reply('TicketViewer', { totalCount: 0, rows: [] });
    // A row with a total of 0 counts neither way, 0 of 3 is a link that is down, and 5 of 8 is one
    // that is up. That gives "1 links up · 1 down".
    server.reply('GetConnectionStatus', {
      rows: [
        { connected: 0, total: 0 },
        { connected: 0, total: 3 },
        { connected: 5, total: 8 },
      ],
    });
    await open(HotlineMenuScreen, 'demo');
    await wait(3000);
    expect(screen.getByText('Loading failed')).toBeTruthy();
    // A true zero is written out, while the figure that failed says so instead of passing for 0.
    expect(screen.getByText('0 tickets')).toBeTruthy();
    expect(screen.getByText('1 links up · 1 down')).toBeTruthy();
    await press(/My fleet/);
    await wait(3000);
    expect(screen.getByRole('button', { name: 'Retry' })).toBeTruthy();
  });
});

test.each([
  [{ success: false, msg: '_NO_RIGHT_' }, true],
  [{ success: false, msg: 'Listeners restarting' }, false],
])('link status that fails with %j speaks of a missing right: %s', async (reply, isRight) => {
  server.reply('GetConnectionStatus', reply);
  await open(HotlineLinkStatusScreen, 'partner');
  expect(screen.getByText(isRight ? /reserved to hotline operator/ : 'Listeners restarting')).toBeTruthy();
  // The right's message must be absent in the second case, where the server's own words are shown
  // instead.
  expect(screen.queryAllByText(/reserved to hotline operator/)).toHaveLength(isRight ? 1 : 0);
});
