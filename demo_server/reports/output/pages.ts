/** Cuts a report into sheets of A4, alike for the screen and the PDF. Measures are in points. */
import { isFigure, shownCell, titleOf, totalOf } from '../cells';
import { kindOf, type Column, type Kind } from '../columns';
import type { Draw } from '../drawings/shapes';
import type { Result } from '../runs';
import type { Row } from '../types';

const A4 = [595, 842] as const;
export const MARGIN = 28;
export const HEAD = 50;
export const FOOT = 16;
export const LINE = 20;
export const LETTERS = 7.5;
/** Below a drawing. */
export const GAP = 8;

const WIDTHS: Record<Kind, number> = {
  text: 70,
  place: 115,
  count: 44,
  km: 54,
  speed: 46,
  liters: 52,
  percent: 38,
  degrees: 48,
  force: 54,
  duration: 48,
  date: 48,
  moment: 70,
  time: 32,
  yesNo: 38,
};

export type Block =
  | { kind: 'heading'; text: string }
  | { kind: 'drawing'; drawing: Draw }
  | { kind: 'titles' }
  | { kind: 'row'; row: Row }
  | { kind: 'total'; row: Row; text: string };

export interface Sheets {
  width: number;
  height: number;
  columns: { key: Column; width: number; right: boolean }[];
  pages: Block[][];
}

export const heightOf = (block: Block) => (block.kind === 'drawing' ? block.drawing.height + GAP : LINE);

/** A page without its head keeps the column titles, and the first page always says what it is. */
export const hasHead = ({ layout }: Result, page: number) => layout !== 'bare' || page === 0;

/**
 * Keyed by the result object itself, so a PDF of many pages is cut once, although `pageContent`
 * asks for the sheets on every page. A result must not change after its first cut: the kept sheets
 * would not follow.
 */
const cut = new WeakMap<Result, Sheets>();

export function sheetsOf(result: Result): Sheets {
  const known = cut.get(result);
  if (known) return known;
  const grouped = result.layout === 'paged' || result.layout === 'grouped';
  // When sections have headings, this column would repeat the heading on each row. The first
  // section decides for the rest; without sections no column is dropped.
  const keys = result.columns.filter((key) => !grouped || key !== result.sections[0]?.says);
  const needed = keys.reduce((all, key) => all + WIDTHS[kindOf(key)], 0);
  // Turned on its side when the columns need more than 595 - 56 = 539 points. Ten text columns
  // need 700, so the sheet becomes 842 wide with 786 to fill, and each column is stretched from 70
  // to 78.6.
  const [width, height] = needed > A4[0] - 2 * MARGIN ? [A4[1], A4[0]] : A4;
  const stretch = (width - 2 * MARGIN) / needed;
  const columns = keys.map((key) => ({ key, width: WIDTHS[kindOf(key)] * stretch, right: isFigure(key) }));
  const sheets = { width, height, columns, pages: paginate(result, grouped, height - 2 * MARGIN - FOOT) };
  cut.set(result, sheets);
  return sheets;
}

/**
 * `left` is the height that remains on the last page. It starts at 0, so the first blocks open the
 * first page. A report without rows gives no pages at all, even if it has a drawing.
 */
function paginate(result: Result, grouped: boolean, room: number): Block[][] {
  const { columns, rows, say } = result;
  const pages: Block[][] = [];
  if (!rows.length) return pages;
  let left = 0;
  const add = (blocks: Block[], onNewPage: Block[] = []) => {
    const height = (some: Block[]) => some.reduce((all, block) => all + heightOf(block), 0);
    // Blocks added in one call stay together. If they are taller than a whole page they are placed
    // all the same; `left` then falls below zero and the next ones start a new page.
    if (height(blocks) > left) {
      // Must come before the push, while `pages.length` is still the index of the page about to
      // begin. A sheet on its side has 523 points of room, or 473 under a head, which is 23 lines.
      left = room - (hasHead(result, pages.length) ? HEAD : 0) - height(onNewPage);
      pages.push([...onNewPage]);
    }
    left -= height(blocks);
    pages.at(-1)?.push(...blocks);
  };
  const drawn = (drawing?: Draw): Block[] => (drawing ? [{ kind: 'drawing', drawing }] : []);
  const total = (of: Row[], text: string): Block[] => {
    const row = of.length > 1 && !result.withoutTotals ? totalOf(columns, of) : undefined;
    return row ? [{ kind: 'total', row, text }] : [];
  };
  const titles: Block = { kind: 'titles' };

  if (result.drawing) add(drawn(result.drawing));
  const sections = grouped ? result.sections : [{ title: '', rows }];
  sections.forEach((section, index) => {
    // No block fits into 0, so each section after the first begins a page of its own.
    if (index && result.layout === 'paged') left = 0;
    const heading: Block[] = section.title ? [{ kind: 'heading', text: section.title }] : [];
    const lines = section.rows.map((row): Block => ({ kind: 'row', row }));
    // A heading never ends a page.
    add([...heading, ...drawn(section.drawing), titles, ...lines.slice(0, 1)]);
    // Rows go in one at a time, and a page that begins amid a section repeats its heading and
    // titles.
    for (const block of [...lines.slice(1), ...total(section.rows, 'Total')]) add([block], [...heading, titles]);
  });
  if (sections.length > 1) add(total(rows, say('All', 'Ensemble')), [titles]);
  return pages;
}

/** The texts of one line of the table. */
export function cellsOf(block: Exclude<Block, { kind: 'heading' | 'drawing' }>, { columns }: Sheets, { say }: Result) {
  if (block.kind === 'titles') return columns.map(({ key }) => titleOf(key, say));
  const cells = columns.map(({ key }) => shownCell(key, block.row[key], say));
  if (block.kind === 'total') cells[0] = `${block.text} ${cells[0]}`.trim();
  return cells;
}

export const subtitleOf = ({ company, period }: Result) => [company, period].filter(Boolean).join(' · ');
export const footOf = ({ made, note, say }: Result) => `${say('Made on', 'Édité le')} ${made}. ${note ?? ''}`.trim();
export const numberOf = (page: number, { pages }: Sheets) => `Page ${page + 1} / ${pages.length}`;
