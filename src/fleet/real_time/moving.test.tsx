import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps, ReactNode } from 'react';

import { subscribeToAlerts, type AlertOptions } from '@/core/dialogs/alert_requests';
import { I18nProvider } from '@/core/i18n';
import { signedIn, useDemoServer } from '@/core/testing';
import { ThemeProvider } from '@/core/theme/theme';
import { storage } from '@/platform/storage';

import { readVehicle } from '../api/vehicle_record';
import { FleetContext } from '../shared/vehicle_provider';
import { Immobiliser } from './immobiliser';

const server = useDemoServer();
const SignedIn = signedIn();
let speed = 0;
const record = () => readVehicle({ vindex: 101, tag: 'LT 101', acc: 1, spe: speed, rmode: speed ? 1 : 0 });
const store = { getState: () => ({ getVehicle: record, lastFetchAt: Date.now() }), subscribe: () => () => {} };
const wrapper = ({ children }: { children: ReactNode }) => (
  <SignedIn>
    <FleetContext value={store as unknown as ComponentProps<typeof FleetContext>['value']}>
      <I18nProvider>
        <ThemeProvider>{children}</ThemeProvider>
      </I18nProvider>
    </FleetContext>
  </SignedIn>
);
const wait = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a vehicle that has driven off since the question is asked about once more', async () => {
  const alerts: AlertOptions[] = [];
  subscribeToAlerts((alert) => alerts.push(alert));
  const answer = async (text: string) => {
    act(() =>
      alerts
        .at(-1)
        ?.buttons?.find((known) => known.text === text)
        ?.onPress?.(),
    );
    await wait();
  };
  await storage.set('torvane_lang', 'en');
  await server.signIn();
  const sent = () => server.asked('VehiclesCmd').length;
  render(<Immobiliser vindex={101} tag="LT 101" vehicle={record()!} heardAt={Date.now()} />, { wrapper });
  await wait();
  fireEvent.press(screen.getByRole('button', { name: 'Immobilize' }));
  expect(alerts.at(-1)?.message).toBe('LT 101\nStopped\nImmobilize vehicle ?');
  speed = 27;
  await answer('OK');
  expect(alerts.at(-1)?.message).toBe('LT 101\nMoving · 27 km/h\nImmobilize vehicle ?');
  expect(sent()).toBe(0);
  await answer('Cancel');
  expect(sent()).toBe(0);
  fireEvent.press(screen.getByRole('button', { name: 'Immobilize' }));
  await answer('OK');
  expect(sent()).toBe(1);
});
