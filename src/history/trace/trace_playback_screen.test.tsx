import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { formatDate } from '@/core/time/days';
import { show } from '@/kit/testing';

import { TracePlaybackScreen } from './trace_playback_screen';

jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  useIsFocused: () => true,
}));
jest.mock('@/fleet/shared/vehicle_provider', () => ({
  ...jest.requireActual<object>('@/fleet/shared/vehicle_provider'),
  useVehicles: () => ({ getVehicle: () => undefined }),
}));

const server = useDemoServer();
const TOURING = 101;
const day = (ago: number) => formatDate(new Date(Date.now() - ago * 86_400_000));

async function open(params: object) {
  await server.signIn();
  const navigation = { navigate: jest.fn(), goBack: jest.fn() };
  const props = { navigation, route: { params: { vindex: TOURING, tag: 'Truck', ...params } } };
  await show(<TracePlaybackScreen {...(props as unknown as ScreenProps<'TracePlayback'>)} />);
  await screen.findByLabelText(/^Trip 1,/);
  return navigation;
}

test('a day that cannot be read shows nothing of the day before it, and every request is for the day that shows', async () => {
  const navigation = await open({ date1: day(3), time1: '08:00', date2: day(2), time2: '10:00' });
  server.reply('PlayBack', {}, 500);
  fireEvent.press(screen.getByLabelText('Previous'));
  await screen.findByText('Cannot contact server.');
  expect(screen.queryByLabelText(/^Trip 1,/)).toBeNull();

  const chosen = { date1: day(4), time1: '08:00', date2: day(4), time2: '10:00' };
  expect(server.asked('Trace').at(-1)?.params).toMatchObject(chosen);
  expect(server.asked('PlayBack').at(-1)?.params).toMatchObject({
    date1: `${day(4)} 08:00:00`,
    date2: `${day(4)} 10:00:59`,
  });
  fireEvent.press(screen.getByLabelText('Location report'));
  expect(navigation.navigate).toHaveBeenCalledWith('Playback', { vindex: TOURING, tag: 'Truck', ...chosen });
});

test('opened on one trip, the map shows that one and the totals all of them, until the others are switched on', async () => {
  await open({ date1: day(2), time1: '08:00', time2: '10:00', tripIndex: 1 });
  const lines = () => screen.getAllByTestId('polyline').length;
  const switches = () =>
    screen.getAllByRole('switch').map(({ props }) => props['aria-checked'] ?? props.accessibilityState?.checked);
  expect([lines(), switches().slice(0, 3)]).toEqual([1, [false, false, true]]);
  const distance = () => screen.getAllByText(/km$/)[0]?.props.children;
  const total = distance();
  fireEvent.press(screen.getAllByRole('switch')[0]!);
  await waitFor(() => expect(lines()).toBeGreaterThan(1));
  expect(distance()).toEqual(total);
});

test('an empty tank reads 0 litres', async () => {
  server.reply('PlayBack', { rows: [{ dt: `${day(2)} 08:00:00`, fuel: 0 }] });
  await open({ date1: day(2) });
  fireEvent.press(screen.getByRole('tab', { name: 'Playback' }));
  expect(screen.getByText(/ 0 L$/)).toBeTruthy();
});

test('a way of more points than the server gives at once is not called whole', async () => {
  server.reply('PlayBack', { rows: Array.from({ length: 50_000 }, () => ({ dt: `${day(2)} 08:00:00` })) });
  await open({ date1: day(2) });
  fireEvent.press(screen.getByRole('tab', { name: 'Playback' }));
  expect(screen.getByText('1/50000+')).toBeTruthy();
});
