import type { TextKey, Translate } from '@/core/i18n';
import { dateWriter } from '@/kit/values/format';

import type { Month } from '../api/bonus';

export const thisMonth = (now = new Date()): Month => ({ month: now.getMonth() + 1, year: now.getFullYear() });

export const addMonths = ({ month, year }: Month, months: number): Month =>
  thisMonth(new Date(year, month - 1 + months, 1));

const writeMonth = dateWriter({ month: 'long', year: 'numeric' });

/** As the phone writes it within a sentence: "mars 2026". */
export const monthInWords = ({ month, year }: Month) => writeMonth(new Date(year, month - 1, 1));

/** By itself: "Mars 2026". */
export const monthCaption = (month: Month) => monthInWords(month).replace(/^./, (letter) => letter.toUpperCase());

const MONTHS: readonly TextKey[] = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];

/** In the application's language, as on payslips; the year alone for a number that is no month. */
export const monthName = ({ month, year }: Month, t: Translate) =>
  [t(MONTHS[month - 1]), year].filter(Boolean).join(' ');
