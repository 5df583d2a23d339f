import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { TONES } from '@/kit';
import { asRoute, press, show, wait } from '@/kit/testing';

import { connectedShare, connectionColor } from './rate';
import { ServerMonitoringScreen } from './server_monitoring_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  [80, TONES.green],
  [79, TONES.amber],
  [50, TONES.amber],
  [25, TONES.orange],
  [24, TONES.red],
])('%d%% of connected vehicles has its colour', (rate, color) => {
  expect(connectionColor(rate)).toBe(color);
});

test('a fleet without vehicles has a share of 0', () => expect(connectedShare(0, 0)).toBe(0));

test('the figures follow every 15 seconds, stay when the server is out of reach, and lead to the last day', async () => {
  await server.signIn('demo');
  server.reply('Widget/status', { rows: [{ online: 5, fleet: '4', chart: [10, 21] }] });
  await show(asRoute(ServerMonitoringScreen));
  const shown = ['125%', '16%', '0'];
  for (const figure of shown) expect(screen.getByText(figure)).toBeTruthy();
  server.offline = true;
  await wait(20_000);
  for (const figure of shown) expect(screen.getByText(figure)).toBeTruthy();
  server.offline = false;
  server.reply('Widget/status', { rows: [{ online: 1, fleet: 4, chart: [] }] });
  await wait(20_000);
  expect(screen.getByText('25%')).toBeTruthy();
  await press(/Tap to view 24h chart/);
  expect(screen.getByText('Connection performance')).toBeTruthy();
});
