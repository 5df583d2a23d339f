import { levelClass } from './fuel_level';

test.each([
  [15, 20, 10, 'low'],
  [20, 20, 10, 'low'],
  [10, 20, 10, 'critical'],
  [25, 0, 30, 'critical'],
  [5, 0, 0, 'normal'],
  [0, 0, 0, 'normal'],
  [20.4, 20, 10, 'normal'],
  [null, 20, 10, 'unknown'],
] as const)(
  '%s %% with thresholds at %s and %s is %s',
  (fuel, alarm_low_level_pct, alarm_critical_level_pct, found) => {
    expect(levelClass({ fuel, alarm_low_level_pct, alarm_critical_level_pct })).toBe(found);
  },
);
