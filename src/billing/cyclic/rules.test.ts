import { english } from '@/i18n/translator';

import type { CyclicSetting } from '../api/products';
import { monthlyCost, periodLabel } from './rules';

const device = (subscription_price: number, bill_period: number, actived = true) =>
  ({ subscription_price, bill_period, actived }) as CyclicSetting;

test('a month costs its part of each bill, also for devices that are switched off', () => {
  expect(monthlyCost([device(15_000, 3), device(15_000, 0), device(12_000, 12, false), device(0, 1)])).toBe(6000);
});

test('periods without a name of their own are told in months', () => {
  const labels = [-1, 0, 1, 6, 2, 24].map((months) => periodLabel(months, english));
  const none = 'No subscription';
  expect(labels).toEqual([none, none, 'Monthly', 'Half-yearly', 'Every 2 months', 'Every 24 months']);
});
