import { AMOUNT, fmtAmount, readNumber } from '@/kit';

/** An amount of an invoice: whole ones without decimals, others with exactly two. */
export function fmtMoney(value: number | null | undefined, unit?: string) {
  const cents = Math.round((value ?? 0) * 100);
  return fmtAmount(value, { decimals: cents % 100 ? 2 : 0, unit });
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
