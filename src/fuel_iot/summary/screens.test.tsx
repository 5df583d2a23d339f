import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, wait } from '@/kit/testing';

import { getTopConsumers } from '../api/widget';
import { seriesOf } from './fuel_charts';
import { FuelChartsScreen } from './fuel_charts_screen';
import { FuelSummaryScreen } from './fuel_summary_screen';

const server = useDemoServer();
beforeEach(async () => {
  jest.useFakeTimers();
  await server.signIn();
});
afterEach(() => jest.useRealTimers());

const refuse = (...tasks: string[]) =>
  server.reply(({ params }) => tasks.includes(params.task ?? ''), { success: false, msg: 'Aggregation is off' });

test('the days of a chart are in their order, and one without distance has no ratio', () => {
  const day = (date: string, consumption: number, distance: number) => ({ date, consumption, distance });
  expect(seriesOf([day('2027-05-03', 30, 300), day('2027-05-01', 5, 0), day('2027-05-02', 10, 50)])).toEqual({
    labels: ['01/05', '02/05', '03/05'],
    consumption: [5, 10, 30],
    distance: [0, 50, 300],
    ratio: { labels: ['02/05', '03/05'], values: [20, 10] },
  });
});

test('graphs that cannot be read are left out; that none could be read is said, with the reason', async () => {
  refuse('weekly_stats', 'fuel_levels');
  await show(<FuelChartsScreen />);
  await wait(500);
  expect(screen.getByText('Top consumers')).toBeTruthy();
  expect(screen.queryByText('Level distribution')).toBeNull();

  refuse('weekly_stats', 'fuel_levels', 'top_consumers');
  screen.unmount();
  await show(<FuelChartsScreen />);
  await wait(500);
  expect(screen.getByText('Aggregation is off')).toBeTruthy();
});

test('an account without a measured tank has no graphs, and is told so', async () => {
  server.reply('FuelWidget', { success: true, rows: [] });
  await show(<FuelChartsScreen />);
  await wait(500);
  expect(screen.getByText('No data')).toBeTruthy();
});

test('the consumers stand without the fleet’s totals, and are ranked anew without a request', async () => {
  const row = (vindex: number, tag: string, consumption: number, avg_consumption: number) => ({
    vindex,
    tag,
    consumption,
    avg_consumption,
  });
  refuse('overview');
  server.reply(({ params }) => params.task === 'top_consumers', {
    rows: [row(1, 'AA 1', 90, 0), row(2, 'BB 2', 20, 8)],
  });
  await show(<FuelSummaryScreen />);
  await wait(500);
  const ranked = () => screen.getAllByLabelText(/^(AA 1|BB 2): /).map(({ props }) => props.accessibilityLabel);
  expect(ranked()[0]).toMatch(/^BB 2: 8/);
  expect(screen.queryByText('Fleet totals')).toBeNull();

  const asked = server.requests.length;
  fireEvent.press(screen.getByRole('radio', { name: 'Litres' }));
  await wait(100);
  expect(ranked()[0]).toMatch(/^AA 1: 90/);
  expect(server.requests).toHaveLength(asked);
});

test('all vehicles are ranked: the thirstiest may have burnt the least', async () => {
  const all = await getTopConsumers(100_000);
  await show(<FuelSummaryScreen />);
  await wait(500);
  expect(all.length).toBeGreaterThan(30);
  expect(screen.getByText(`${all.length} vehicles · Last 7 days`)).toBeTruthy();
});

test('the totals and the consumers don’t wait for each other', async () => {
  const total = server.hold(({ params }) => params.task === 'overview');
  const consumers = server.hold(({ params }) => params.task === 'top_consumers');
  await show(<FuelSummaryScreen />);
  await wait(500);
  expect(screen.getByRole('progressbar', { name: 'Loading' })).toBeTruthy();
  consumers();
  await wait(500);
  expect(screen.getByText('Per vehicle')).toBeTruthy();
  // Their place is kept.
  expect(screen.getByLabelText('Litres: —')).toBeTruthy();
  expect(screen.getByText('Fleet totals')).toBeTruthy();
  total();
  await wait(500);
  expect(screen.getByLabelText(/^Litres: \d/)).toBeTruthy();
});

test('"Retry" reads the totals too, and old ones are marked', async () => {
  let down = ['overview', 'top_consumers'];
  server.reply(({ params }) => down.includes(params.task ?? ''), { success: false, msg: 'Aggregation is off' });
  await show(<FuelSummaryScreen />);
  await wait(500);
  down = ['top_consumers'];
  await press('Retry');
  await wait(500);
  expect(screen.getByText('Fleet totals')).toBeTruthy();
  down = ['overview'];
  await press('Retry');
  await wait(500);
  expect(screen.getByText('Per vehicle')).toBeTruthy();
  expect(screen.getByText('Fleet totals')).toBeTruthy();
  expect(screen.getByText('Aggregation is off')).toBeTruthy();
});
