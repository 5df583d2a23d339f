/*
 * Reads, compares, steps through and names calendar months. Calculations go through a running
 * count of months, which countOf makes and monthOf turns back; times are in the server's local
 * time zone.
 */
import type { Context } from '../../context';
import { sayIn } from '../../reports/request';
import { dayText } from '../../world/clock';

export interface Month {
  month: number;
  year: number;
}

/** Nothing for what is no month. */
export function readMonth(month: string | undefined, year: string | undefined): Month | undefined {
  // A missing part becomes NaN and fails the checks below.
  const read = { month: Number(month), year: Number(year) };
  return Number.isInteger(read.month) && read.month >= 1 && read.month <= 12 && read.year >= 1900 ? read : undefined;
}

export const askedMonth = ({ params }: Context) => readMonth(params.month, params.year);

export const monthAt = (time: number): Month => ({
  month: new Date(time).getMonth() + 1,
  year: new Date(time).getFullYear(),
});

/** Months counted through, so that they compare and step. */
export const countOf = ({ month, year }: Month) => year * 12 + month - 1;
/**
 * March 2026 counts 2026 × 12 + 2 = 24314, and 24314 gives back remainder 2, so month 3, and year
 * 2026.
 */
export const monthOf = (count: number): Month => ({ month: (count % 12) + 1, year: Math.floor(count / 12) });

export const startOf = ({ month, year }: Month, day = 1) => new Date(year, month - 1, day).getTime();
/**
 * The first moment of the next month, so the end itself lies outside; December leads to January of
 * the following year.
 */
export const endOf = (month: Month) => startOf(monthOf(countOf(month) + 1));

export const nameOf = (month: Month, language: string) =>
  new Date(startOf(month)).toLocaleDateString(sayIn(language)('en', 'fr'), { month: 'long', year: 'numeric' });

/** A day as it is read: "05/03/2026". */
export const shortDay = (time: number) => dayText(time).split('-').reverse().join('/');
