/** The parts that a printed document is put together of, each as high as its texts need. */
import { box, INK, label, QUIET, RULE, TINT, WHITE, type Shape } from '../../reports/drawings/shapes';
import type { Fonts } from '../../reports/output/printing';

export const [WIDTH, HEIGHT, MARGIN] = [595, 842, 40];
export const RIGHT = WIDTH - MARGIN;
/** Where a table's columns end: quantity, price and total. */
const COLUMNS = [405, 480, RIGHT - 6] as const;
const LEADING = 12;

/** What stays together on a page. */
export interface Block {
  height: number;
  shapes(y: number): Shape[];
}

/** With plain blanks: a PDF's standard fonts lack the narrow ones. */
export function amountText(value: number): string {
  const [whole = '', cents] = Math.abs(value)
    .toFixed(Number.isInteger(value) ? 0 : 2)
    .split('.');
  return `${value < 0 ? '-' : ''}${whole.replace(/\B(?=(\d{3})+$)/g, ' ')}${cents ? `,${cents}` : ''}`;
}

/** Cuts a text into lines of that width; a single word that is wider goes on beyond it. */
export function wrapped(text: string, width: number, size: number, font: Fonts['plain']): string[] {
  const lines: string[] = [];
  for (const word of text.split(/\s+/).filter(Boolean)) {
    const longer = lines.length ? `${lines.at(-1)} ${word}` : word;
    if (lines.length && font.width(longer, size) <= width) lines[lines.length - 1] = longer;
    else lines.push(word);
  }
  return lines;
}

export const rule = (y: number) => box(MARGIN, y, RIGHT - MARGIN, 0.6, RULE);

export const gap = (height: number): Block => ({ height, shapes: () => [] });

export const heading = (cells: readonly string[], color: string): Block => ({
  height: 22,
  shapes: (y) => [
    box(MARGIN, y, RIGHT - MARGIN, 20, color),
    ...cellsAt(cells, y + 13.5, { size: 8.5, color: WHITE, bold: true }),
  ],
});

const cellsAt = (cells: readonly string[], y: number, style: object) =>
  cells.map((cell, index) =>
    index
      ? label([COLUMNS[index - 1] ?? RIGHT, y], cell, { anchor: 'end', ...style })
      : label([MARGIN + 6, y], cell, style),
  );

/** A row of the table: what it is, what is said about it, and its figures. */
export function item([name = '', ...figures]: readonly string[], details: string, { bold, plain }: Fonts): Block {
  const width = (COLUMNS[0] ?? 0) - MARGIN - 100;
  const names = wrapped(name, width, 9, bold);
  const more = wrapped(details, width, 8, plain);
  const height = (names.length + more.length) * LEADING + 8;
  return {
    height,
    shapes: (y) => [
      ...names.map((text, at) => label([MARGIN + 6, y + 13 + at * LEADING], text, { size: 9, bold: true })),
      ...more.map((text, at) =>
        label([MARGIN + 6, y + 13 + (names.length + at) * LEADING], text, { size: 8, color: QUIET }),
      ),
      ...cellsAt(['', ...figures], y + 13, { size: 9 }),
      rule(y + height),
    ],
  };
}

/** A line of the totals. */
export const total = (name: string, amount: string, strong = false, color = INK): Block => ({
  height: strong ? 22 : 16,
  shapes: (y) => {
    const style = { size: strong ? 11 : 9, bold: strong, color };
    return [
      ...(strong ? [box(310, y, RIGHT - 310, 20, TINT)] : []),
      label([318, y + (strong ? 14 : 11)], name, style),
      label([RIGHT - 6, y + (strong ? 14 : 11)], amount, { ...style, anchor: 'end' }),
    ];
  },
});

export function paragraph(text: string, { plain }: Fonts, color = INK): Block {
  const lines = wrapped(text, RIGHT - MARGIN, 9, plain);
  return {
    height: lines.length * LEADING + 4,
    shapes: (y) => lines.map((part, at) => label([MARGIN, y + 10 + at * LEADING], part, { size: 9, color })),
  };
}

/** Puts blocks on pages. Those that go on begin with `onNewPage`. */
export function onPages(blocks: readonly Block[], top: number, bottom: number, onNewPage: Block): Shape[][] {
  const pages: Shape[][] = [[]];
  let y = top;
  for (const block of blocks) {
    if (y + block.height > bottom) {
      pages.push(onNewPage.shapes(MARGIN));
      y = MARGIN + onNewPage.height;
    }
    pages.at(-1)?.push(...block.shapes(y));
    y += block.height;
  }
  return pages;
}
