/*
 * Reads one vehicle through the real fleet request and shows its card, so that both the reading of
 * the flags and the card are covered. Disabled and connected is the one combination that needs two
 * pills for its state.
 */
import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { show } from '@/kit/testing';

import { listFleetVehicles } from '../api/trackers/fleet';
import { DeviceCard } from './device_card';

const server = useDemoServer();

test('a disabled vehicle whose tracker still reports says both', async () => {
  server.reply('Vehicles', { rows: [{ id: 1, tag: 'LT 1', linked: 1, actived: 0 }] });
  const [device] = (await listFleetVehicles()).rows;
  await show(<DeviceCard device={device!} onPress={() => {}} />);
  expect(screen.getByText('Disabled')).toBeTruthy();
  expect(screen.getByText('Online')).toBeTruthy();
});
