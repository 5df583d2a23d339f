import { TONES } from '@/core/theme/tones';

export const BILLING_ACCENT = '#f05328';

/** What a colour means on every page about money. */
export const MONEY = {
  owed: '#c0392b',
  paid: TONES.darkGreen,
  /** In part, or still on its way. */
  partial: '#f5b80c',
  toValidate: TONES.amber,
  proposition: '#3498db',
  /** Taxes that the customer keeps back. */
  withheld: '#7c3aed',
  incomeTax: '#0e7490',
} as const;
