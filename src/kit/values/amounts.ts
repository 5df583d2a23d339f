import { locale } from '@/platform/locale';

interface AmountForm {
  /** Always so many, or at least and at most. */
  decimals?: number | readonly [least: number, most: number];
  /** Follows the number: "XAF", "km". */
  unit?: string;
  /** Such as "fr-FR", where a screen writes alike for everybody; else the phone's. */
  language?: string;
}

/** Making a formatter takes a phone milliseconds, and a list has thousands of amounts. */
const formatters = new Map<string, Intl.NumberFormat>();

/** A number with its thousands parted; "—" for one that is not known, which is not the same as 0. */
export function fmtAmount(value: number | null | undefined, { decimals = 0, unit, language }: AmountForm = {}) {
  if (value === null || value === undefined || !Number.isFinite(value)) return '—';
  const [least, most] = typeof decimals === 'number' ? [decimals, decimals] : decimals;
  const tag = language ?? (locale.identifier() || undefined);
  const name = `${tag} ${least} ${most}`;
  const formatter =
    formatters.get(name) ?? new Intl.NumberFormat(tag, { minimumFractionDigits: least, maximumFractionDigits: most });
  formatters.set(name, formatter);
  // What is left of a sum of decimals must not read "-0".
  const shown = formatter.format(Math.abs(value) < 0.5 / 10 ** most ? 0 : value);
  return unit ? `${shown}\u00a0${unit}` : shown;
}

/** What was counted or summed over rows of which there are more: "300+", "6,000,000+ XAF". What isn't known stays "—". */
export function atLeast(value: string | number, hasMore = true): string | number {
  if (!hasMore || value === '—') return value;
  const [, amount, unit] = /^(.*?)(\u00a0[^\d\u00a0]+)?$/s.exec(String(value))!;
  return `${amount}+${unit ?? ''}`;
}

interface Counted {
  /** As the server counts them. */
  total: number | undefined;
  data: readonly unknown[] | undefined;
}

/** How many rows a list has, whichever were read so far. */
export const countOf = ({ total, data }: Counted) => atLeast(fmtAmount(total ?? data?.length), total === undefined);
