import { fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { presetDays } from '@/core/time/periods';
import { show } from '@/kit/testing';

import { PeriodChoice } from './period_choice';

beforeEach(() => jest.useFakeTimers({ now: new Date(2027, 0, 5, 10) }));
afterEach(() => jest.useRealTimers());

function Page() {
  const [period, setPeriod] = useState(presetDays('thismonth'));
  return <PeriodChoice period={period} onChange={setPeriod} />;
}

test('of two choices with the same days the one that was pressed is chosen', async () => {
  await show(<Page />);
  for (const name of ['This year', 'Last month', 'This month']) {
    fireEvent.press(screen.getByRole('radio', { name }));
    expect(screen.getByRole('radio', { checked: true })).toBe(screen.getByRole('radio', { name }));
  }
});
