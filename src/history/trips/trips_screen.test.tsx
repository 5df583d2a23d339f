/*
 * Drives one rendered trips screen through a first load, a new start day, a press on a trip and a
 * failed load. The steps build on each other, and every reply is set before the day is chosen,
 * because the choice is what sets off the next request.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { formatDate } from '@/core/time/days';
import { settle, show } from '@/kit/testing';
import { dateTimePicker } from '@/platform/date_time_picker/index.fake';

import { TripsScreen } from './trips_screen';

const server = useDemoServer();
const TRUCK = { vindex: 101, tag: 'Truck' };
const ago = (days: number) => new Date(Date.now() - days * 86_400_000);

async function startOn(day: Date) {
  fireEvent.press(screen.getByRole('button', { name: /^Start date/ }));
  await act(async () => dateTimePicker.choose(day));
  await settle();
}

test('shows the trips of the chosen days alone, and opens one on its own period', async () => {
  await server.signIn();
  const navigation = { navigate: jest.fn(), goBack: jest.fn() };
  const props = { navigation, route: { params: TRUCK } } as unknown as ScreenProps<'Trips'>;
  await show(<TripsScreen {...props} />);
  expect(server.asked('Trace')[0]?.params).toMatchObject({
    date1: formatDate(new Date()),
    time1: '00:00',
    date2: formatDate(new Date()),
    time2: '23:59',
  });

  // The trip runs past midnight, so its start and its end fall on different days.
  const trip = {
    startDate: `${formatDate(ago(2))} 08:12:45`,
    stopDate: `${formatDate(ago(1))} 00:03:10`,
    dist: '12.34',
  };
  // Both rows carry the same distance, so 24.7 is the rounded sum of 12.34 twice; 75.4 minutes
  // read 1h15.
  server.reply('Trace', { rows: [trip, { ...trip, elapRun: 75.4, startLoc: 'Akwa', starLoc: 'Bonabéri' }] });
  await startOn(ago(2));
  for (const shown of ['24.7', '1h15', 'Bonabéri']) expect(screen.getAllByText(shown).length).toBeGreaterThan(0);
  fireEvent.press(screen.getByRole('button', { name: /^Trip 2,/ }));
  // The second trip is the last, so its stop runs to the end of the chosen period, today at 23:59,
  // and not to its own end yesterday.
  expect(navigation.navigate).toHaveBeenCalledWith('TracePlayback', {
    ...TRUCK,
    date1: formatDate(ago(2)),
    time1: '08:12',
    date2: formatDate(new Date()),
    time2: '23:59',
    tripIndex: 1,
  });

  // A failed load must also take away the rows of the load before, and with them the button that
  // needs a first and a last trip.
  server.reply('Trace', { success: false });
  await startOn(ago(3));
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
  expect(screen.queryByRole('button', { name: /^Trip/ })).toBeNull();
  expect(screen.queryByRole('button', { name: 'Location report' })).toBeNull();
});
