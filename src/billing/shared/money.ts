import { AMOUNT, fmtAmount, readNumber } from '@/kit';

/** To the cent. Of 1.005 × 100 the machine keeps a little less than 100.5. */
export const toCents = (amount: number) => Math.round(Number((amount * 100).toPrecision(15))) / 100;

/** Nobody can pay a part of these. Two of them are called "FCFA"; where none is named it is the company's. */
const WITHOUT_CENTS = /^(|F|F[ .]?CFA|CFA|BIF|CLP|DJF|GNF|ISK|JPY|KMF|KRW|PYG|RWF|UGX|VND|VUV|XAF|XOF|XPF)$/i;

export const hasCents = (unit: string) => !WITHOUT_CENTS.test(unit.trim());

/** An amount of an invoice or a payment: whole ones without decimals, others with exactly two. */
export function fmtMoney(value: number | null | undefined, unit?: string) {
  const amount = toCents(value ?? NaN);
  return fmtAmount(amount, { decimals: Number.isInteger(amount) ? 0 : 2, unit });
}

/** An amount at a glance: "850", "12K", "1.3M". */
export function fmtCompact(value: number | null | undefined) {
  if (value === null || value === undefined || !Number.isFinite(value)) return '—';
  const size = Math.abs(value);
  if (size < 1000) return String(Math.round(value) || 0);
  // Rounded as a whole number: of 1,150,000 / 1,000,000 the machine keeps a little less than 1.15.
  const shown = size < 1_000_000 ? `${Math.round(size / 1000)}K` : `${(Math.round(size / 100_000) / 10).toFixed(1)}M`;
  return value < 0 ? `-${shown}` : shown;
}

/** A typed amount above 0, as a payment must be; undefined for anything else. */
export function readPaid(typed: string) {
  const { value = 0 } = readNumber(typed, AMOUNT);
  return value > 0 ? value : undefined;
}
