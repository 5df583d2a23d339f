/*
 * Drives the compact form under fake timers: a pressed hazard must reach the callback once, shut
 * the panel and turn the round button green for a time, while closing the panel by hand reports
 * nothing.
 */
import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { button, press, show, wait } from '@/kit/testing';

import { DriveReportButtons } from './report_buttons';

useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('one press reports a hazard, and the button shows for three seconds that it was heard', async () => {
  const onReport = jest.fn();
  await show(<DriveReportButtons compact onReport={onReport} />);
  // The style is nested, so the colour is sought in its text.
  const isGreen = () => JSON.stringify(button('Report a hazard').props.style).includes('#22c55e');
  await press('Report a hazard', 'Police');
  expect(onReport.mock.calls).toEqual([['police']]);
  expect([screen.queryByText('Police'), isGreen()]).toEqual([null, true]);
  await wait(2750);
  expect(isGreen()).toBe(false);
  await press('Report a hazard', 'Close');
  expect([onReport.mock.calls.length, isGreen()]).toEqual([1, false]);
});
