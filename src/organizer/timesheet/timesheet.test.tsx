/*
 * Tests the week's figures first as plain functions on hand-made rows, then through the screen on
 * a demo server and a faked clock. The screen is opened on a fixed Sunday, fed one worker, and
 * stepped a week forward into a refused answer.
 */
import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { english } from '@/i18n/translator';
import { press, show, wait } from '@/kit/testing';

import type { TimesheetRow } from '../api/attendance';
import { TimesheetScreen } from './timesheet_screen';
import { longestDay, marksOf, sumsOf } from './week_figures';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const row = (change: Partial<TimesheetRow>): TimesheetRow => ({
  worker_id: 1,
  fullname: '',
  matricule: '',
  team_name: '',
  total_hours: 0,
  hours: [],
  overtime: [],
  night_hours: 0,
  absences: 0,
  lates: 0,
  ...change,
});

test('sums are whole hours, halves rounded up; bars compare across workers', () => {
  const overtime = [{ percent: 120, hours: 2.35 }];
  const rows = [
    row({ total_hours: 37.4, hours: [0.5, 8], overtime, absences: 1 }),
    row({ total_hours: 0.1, hours: [9], overtime: [{ percent: 150, hours: 0.15 }] }),
  ];
  // 37.4 + 0.1 hours make 37.5 and give 38; 2.35 + 0.15 hours of overtime make 2.5 and give 3.
  expect(sumsOf(rows)).toEqual({ hours: 38, overtime: 3, absences: 1 });
  expect(longestDay(rows)).toBe(9);
  // A week whose longest day is 0.4 hours still yields 1, the lower bound that keeps the bars from
  // being divided by zero.
  expect(longestDay([row({ hours: [0.4] })])).toBe(1);
  expect(marksOf(rows[0]!, english).map(({ label }) => label)).toEqual(['OT 120%: 2,4h', 'Absences: 1']);
});

test("a Sunday belongs to the week before it; another week never shows this one's hours", async () => {
  // Months count from 0: this is Sunday 5 January 2025, whose week began on Monday 30 December.
  jest.setSystemTime(new Date(2025, 0, 5, 12));
  await server.signIn();
  server.reply('Reports', { rows: [{ worker_id: '1', fullname: 'Awa', total_hours: '37.5', monday_hours: '8' }] });
  await show(<TimesheetScreen />);
  await wait(500);
  expect(screen.getByText('30/12/2024 → 05/01/2025')).toBeTruthy();
  expect(screen.getByText('38h · 0h OT · 0 absences')).toBeTruthy();

  server.reply('Reports', { success: false });
  await press('Next week');
  expect(server.asked('Reports').at(-1)?.params.week_start).toBe('2025-01-06');
  expect(screen.queryByText('Awa')).toBeNull();
  expect(screen.getByText('Loading failed')).toBeTruthy();
});
