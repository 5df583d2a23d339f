/*
 * Runs the three fuel pages against the demo server: refusals, a change of client, names and sums.
 * The first two are checked on each page in turn. The chosen scope lives outside the pages and
 * outlasts a test, so the tests that set it put it back to 0 at their end.
 */
import { act, screen } from '@testing-library/react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { show, wait } from '@/kit/testing';

import { listInstallerVehicles } from '../api/installer';
import { setIotScope } from '../api/scope';
import { FuelAlertsScreen } from './fuel_alerts_screen';
import { FuelDashboardScreen } from './fuel_dashboard_screen';
import { FuelVehicleScreen } from './fuel_vehicle_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The page reads nothing but the route's params, so the cast stands in for the other screen props.
 */
const vehicle = { route: { params: { vindex: 102 } } } as unknown as ScreenProps<'FuelVehicle'>;
const OneVehicle = () => <FuelVehicleScreen {...vehicle} />;

describe.each([
  ['dashboard', FuelDashboardScreen],
  ['alerts', FuelAlertsScreen],
  ['vehicle', OneVehicle],
])('the page of the %s', (_, Page) => {
  // A refused request must show the server's reason and a way to retry, not the empty state of a
  // fleet where nothing happened.
  test('a refusal is no quiet day', async () => {
    await server.signIn();
    server.reply('IotManager', { success: false, msg: 'Fuel is not in your plan' });
    await show(<Page />);
    await wait(500);
    expect(screen.getByText('Fuel is not in your plan')).toBeTruthy();
    expect(screen.getByRole('button', { name: 'Retry' })).toBeTruthy();
  });

  test('a client’s figures stand under his name, and another one’s come in their place', async () => {
    await server.signIn('partner');
    // The name is both tag and location, so it is found whichever of the two a page shows.
    const clientIn = (name: string) => ({ event_type: 'refill', tag: name, id: 1, location: name, vindex: 7 });
    // One answer fits all three pages: the dashboard reads recentEvents, the others read rows. The
    // id is compared as a text, though the scope holds a number.
    const answer = (id: string, name: string) =>
      server.reply(({ params }) => params.client_userid === id && params.plug === 'IotManager', {
        data: { recentEvents: [clientIn(name)] },
        rows: [clientIn(name)],
      });
    answer('1001', 'Depot A');
    answer('1002', 'Depot B');
    act(() => setIotScope({ id: 1001, name: '' }));
    await show(<Page />);
    await wait(500);
    expect(screen.getByText('Transports du Levant')).toBeTruthy();
    expect(screen.getAllByText(/Depot A/)).not.toHaveLength(0);
    // Holds back the next answer, so that the moment between two clients can be looked at: the
    // former one's figures must be gone before the new ones arrive.
    const release = server.hold('IotManager');
    act(() => setIotScope({ id: 1002, name: '' }));
    await wait(500);
    expect(screen.queryByText(/Depot A|Levant/)).toBeNull();
    release();
    await wait(500);
    expect(screen.getAllByText(/Depot B/)).not.toHaveLength(0);
    act(() => setIotScope({ id: 0, name: '' }));
    await wait(500);
    expect(screen.queryByText('Working on')).toBeNull();
  });
});

test('a client’s vehicle that has reported nothing yet has its name all the same', async () => {
  await server.signIn('partner');
  const [theirs] = await listInstallerVehicles(1003);
  // With neither events nor days there is no tag to take the name from, which leaves the list of
  // the client's vehicles.
  server.reply('IotManager', { rows: [] });
  act(() => setIotScope({ id: 1003, name: '' }));
  const route = { params: { vindex: theirs!.vindex } };
  await show(<FuelVehicleScreen {...({ route } as unknown as ScreenProps<'FuelVehicle'>)} />);
  await wait(500);
  expect(screen.getByText(theirs!.tag)).toBeTruthy();
  // Taken down first, so that putting the scope back doesn't redraw a mounted page outside act.
  screen.unmount();
  setIotScope({ id: 0, name: '' });
});

// Joined as texts, the days would give "012.57.6"; as numbers they give 20.1, shown as 20.
test('a vehicle’s litres are added up though the server sends them as texts', async () => {
  await server.signIn();
  server.reply(({ params }) => params.task === 'daily_stats', {
    rows: [
      { date: '2027-05-03', consumption: '12.5' },
      { date: '2027-05-04', consumption: '7.6' },
    ],
  });
  // The losses come to 10.2 + 30 = 40.2 litres in 2 events, as a theft is counted too.
  server.reply(({ params }) => params.task === 'events', {
    rows: [
      { id: 1, event_type: 'loss', volume_delta: '-10.2' },
      { id: 2, event_type: 'theft', volume_delta: '-30' },
    ],
  });
  await show(<OneVehicle />);
  await wait(500);
  // The dots in these patterns match whatever kind of space stands before the unit.
  expect(screen.getByLabelText(/^Consumption 14d: 20.L$/)).toBeTruthy();
  expect(screen.getByLabelText(/^Losses \(40.L\): 2$/)).toBeTruthy();
});
