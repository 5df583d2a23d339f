import type { Cell } from 'write-excel-file/node';

import { DAY, MINUTE } from '../../world/days';
import { decimalsOf, rawCell, titleWithUnit } from '../cells';
import { kindOf, type Column, type Kind } from '../columns';
import type { Result } from '../runs';
import type { Value } from '../types';

/** Tells a spreadsheet that the file is UTF-8. */
const BYTE_ORDER_MARK = '\ufeff';

export function csvFile({ columns, rows, say }: Result): string {
  const titles = columns.map((column) => titleWithUnit(column, say));
  const lines = [titles, ...rows.map((row) => columns.map((column) => rawCell(column, row[column])))];
  return BYTE_ORDER_MARK + lines.map((cells) => `${cells.map(csvCell).join(',')}\r\n`).join('');
}

function csvCell(value: string | number | null): string {
  if (typeof value !== 'string') return String(value ?? '');
  // Names are typed by users, and a spreadsheet would run one that begins like a formula.
  const text = /^\s*[=+\-@]|^[\t\r]/.test(value) ? `'${value}` : value;
  return /[",;\t\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}

const DATES: Partial<Record<Kind, string>> = { date: 'dd/mm/yyyy', moment: 'dd/mm/yyyy hh:mm:ss', time: 'hh:mm:ss' };
const LETTERS_WIDE: Partial<Record<Kind, number>> = { place: 48, text: 22, moment: 20 };
const LONGEST_SHEET_NAME = 31;

export function xlsxFile({ columns, rows, title, say }: Result): Promise<Uint8Array> {
  // Most who load the demo server never ask for a file.
  const { default: write } = require('write-excel-file/node') as typeof import('write-excel-file/node');
  const titles = columns.map((column) => titleWithUnit(column, say));
  const cells = rows.map((row) => columns.map((column) => sheetCell(column, row[column])));
  return write([titles.map((value): Cell => ({ value, fontWeight: 'bold' })), ...cells], {
    sheet: title.replaceAll('/', '-').slice(0, LONGEST_SHEET_NAME),
    stickyRowsCount: 1,
    columns: columns.map((column, at) => ({
      width: LETTERS_WIDE[kindOf(column)] ?? Math.max(12, (titles[at]?.length ?? 0) + 2),
    })),
  }).toBuffer();
}

function sheetCell(column: Column, value: Value): Cell {
  if (typeof value !== 'number') return value;
  const kind = kindOf(column);
  if (kind === 'duration') return { value: Math.round(value / 1000) / (DAY / 1000), format: '[h]:mm:ss' };
  const format = DATES[kind];
  if (!format) return { value: Number(rawCell(column, value)), format: (0).toFixed(decimalsOf(column)) };
  // A sheet knows no time zones, and the library writes what a clock in UTC shows.
  return { value: new Date(value - (value % 1000) - new Date(value).getTimezoneOffset() * MINUTE), format };
}
