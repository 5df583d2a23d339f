/*
 * Draws the whole information sheet against a demo server and checks its alerts and the call to
 * the driver. The server's answer depends on the vehicle's index, sent as `vs`, so switching the
 * vehicle switches the case. `settle` has to run before anything that was loaded is looked up.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { I18nProvider } from '@/core/i18n';
import { signedIn, useDemoServer } from '@/core/testing';
import { ThemeProvider } from '@/core/theme/theme';
import { device } from '@/platform/device';
import { storage } from '@/platform/storage';

import { VehicleInfoSheet } from '.';

// Lets the sheet act as if on the visible screen, without a navigator around it.
jest.mock('@/core/navigation/in_view', () => ({ useInView: () => true }));

const server = useDemoServer();
// The tests look elements up by their English texts.
beforeEach(() => storage.set('torvane_lang', 'en'));

const SignedIn = signedIn();
const wrapper = ({ children }: { children: ReactNode }) => (
  <SignedIn>
    <I18nProvider>
      <ThemeProvider>{children}</ThemeProvider>
    </I18nProvider>
  </SignedIn>
);
/**
 * Waits a short real time inside `act`, so that replies arrive and the state they set is drawn
 * before the test goes on.
 */
const settle = () => act(() => new Promise((done) => setTimeout(done, 20)));
/**
 * The place text is made from `aid`, so two alarms with the same `aid` show the same text.
 */
const alarm = (aid: number, place = {}) => ({
  aid,
  vindex: 1,
  dat: '2026-03-02 14:07:55',
  loc: `Place ${aid}`,
  ...place,
});

test('alerts are those of the vehicle shown, of one kind when wanted, and a failure is not an empty day', async () => {
  // Of the two alarms 301 only the first has coordinates.
  server.reply(({ params }) => params.vs === '1', {
    rows: [alarm(301, { lat: 4, lng: 9.7 }), alarm(301), alarm(200), alarm(999)],
  });
  server.reply(({ params }) => params.vs === '2', { success: false, msg: 'NOT_AUTHENTICATED' });
  server.reply(({ params }) => params.vs === '3', { rows: [] });
  const onShowAlert = jest.fn();
  const sheet = (vindex: number) => <VehicleInfoSheet vehicle={{ vindex }} onShowAlert={onShowAlert} />;

  const { rerender } = render(sheet(1), { wrapper });
  await settle();
  fireEvent.press(screen.getByRole('tab', { name: 'Alerts (4)' }));
  expect(screen.getAllByRole('radio')).toHaveLength(4);
  fireEvent.press(screen.getByRole('radio', { name: 'Overspeed 2' }));
  // The choice "Overspeed 2" leaves both alarms 301 and removes 200.
  expect([screen.queryAllByText('Place 301').length, screen.queryByText('Place 200')]).toEqual([2, null]);
  fireEvent.press(screen.getAllByText('Place 301')[0]!);
  fireEvent.press(screen.getAllByText('Place 301')[1]!);
  // Both rows were pressed but one call is expected: the alarm without coordinates has nowhere to
  // lead.
  expect(onShowAlert.mock.calls).toEqual([[4, 9.7]]);

  rerender(sheet(2));
  // Checked before `settle`: the former vehicle's alerts must go at once, not when the next reply
  // comes.
  expect(screen.queryByText('Place 301')).toBeNull();
  await settle();
  expect(screen.getByText('Session expired, please log in again.')).toBeTruthy();
  // An expired session offers no retry, and must not read as a day without alerts.
  expect([screen.queryByText('Retry'), screen.queryByText('No alert today')]).toEqual([null, null]);
  rerender(sheet(3));
  await settle();
  expect(screen.getByText('No alert today')).toBeTruthy();
});

test('the driver’s number is dialled', async () => {
  const opened = jest.spyOn(device, 'openAddress').mockResolvedValue();
  render(<VehicleInfoSheet vehicle={{ vindex: 1, drv: 'Awa', phone: '+237 690' }} />, { wrapper });
  await settle();
  fireEvent.press(screen.getByRole('tab', { name: 'Driver' }));
  fireEvent.press(screen.getByRole('button', { name: 'Call +237 690' }));
  // The number goes out as it is stored, with its space.
  expect(opened).toHaveBeenCalledWith('tel:+237 690');
});
