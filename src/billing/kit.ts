import { TONES } from '@/core/theme/tones';

export const BILLING_ACCENT = '#f05328';

/** What the sums over several customers are in. */
export const CURRENCY = 'XAF';

/** How the company's banks are marked. */
export const BANK_SIGN = { glyph: 'tnv_square_logo_full .path1', color: '#7c2d12' } as const;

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
