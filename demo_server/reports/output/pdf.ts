/*
 * Draws a report as PDF operators, page by page. `pdfFile` takes the size and number of pages from
 * the cut sheets and hands `printed` a callback, which gets the fonts and leads to `pageContent`
 * for each page. That walks down the blocks with `y` and joins the operators of their shapes into
 * one string. Block heights come from the same `heightOf` that cut the pages, so both must go on
 * using it.
 */
import { box, INK, label, logo, LOGO_SIZE, QUIET, RULE, TINT, WHITE, type Draw, type Shape } from '../drawings/shapes';
import type { Result } from '../runs';
import {
  cellsOf,
  footOf,
  GAP,
  hasHead,
  HEAD,
  heightOf,
  LETTERS,
  LINE,
  MARGIN,
  numberOf,
  sheetsOf,
  subtitleOf,
  type Block,
} from './pages';
import { operators, printed, type Font, type Fonts } from './printing';

const PADDING = 3;

export function pdfFile(result: Result): Promise<Uint8Array> {
  const { width, height, pages } = sheetsOf(result);
  return printed({ title: result.title, author: result.company, width, height }, (fonts) => ({
    count: Math.max(1, pages.length),
    draw: (number) => pageContent(result, number, fonts),
  }));
}

function pageContent(result: Result, number: number, fonts: Fonts): string {
  const sheets = sheetsOf(result);
  const [right, bottom] = [sheets.width - MARGIN, sheets.height - MARGIN];
  const parts: string[] = [];
  const paint = (...shapes: Shape[]) => shapes.forEach((shape) => parts.push(operators(shape, fonts)));
  const draw = (drawing: Draw, x: number, y: number, width: number) => {
    // Saves the graphics state, moves the origin to the drawing's corner and clips to its area.
    // The `Q` after the shapes must undo this, or the rest of the page would be shifted and
    // clipped too.
    parts.push(`q 1 0 0 1 ${x} ${y} cm 0 0 ${width} ${drawing.height} re W n`);
    paint(...drawing.shapes(width));
    parts.push('Q');
  };

  let y = MARGIN;
  if (hasHead(result, number)) {
    paint(label([MARGIN, y + 19], result.title, { size: 15, bold: true }));
    paint(label([MARGIN, y + 32], subtitleOf(result), { size: 9, color: QUIET }));
    if (!number) draw(logo(result.company), right - LOGO_SIZE, y + 5, LOGO_SIZE);
    paint(box(MARGIN, y + HEAD - GAP, right - MARGIN, 1.5, result.color));
    y += HEAD;
  }
  const nothing: Block = {
    kind: 'heading',
    text: result.say('No data for this period.', 'Aucune donnée pour cette période.'),
  };
  // Without rows there are no pages, yet `pdfFile` asks for one, which then shows this single
  // line.
  for (const block of sheets.pages[number] ?? [nothing]) {
    if (block.kind === 'drawing') draw(block.drawing, MARGIN, y, right - MARGIN);
    else if (block.kind === 'heading') paint(label([MARGIN, y + 15], block.text, { size: 9.5, bold: true }));
    else {
      const bold = block.kind !== 'row';
      const [ground, color] = block.kind === 'titles' ? [INK, WHITE] : [TINT, INK];
      if (bold) paint(box(MARGIN, y, right - MARGIN, LINE, ground));
      const cells = cellsOf(block, sheets, result);
      let x = MARGIN;
      sheets.columns.forEach((column, index) => {
        const lines = twoLines(cells[index] ?? '', column.width - 2 * PADDING, bold ? fonts.bold : fonts.plain);
        const style = { size: LETTERS, color, bold, anchor: column.right ? ('end' as const) : undefined };
        const edge = column.right ? x + column.width - PADDING : x + PADDING;
        // Keeps the text centered in its row: one line has its baseline at y + 12.7, two have
        // theirs at y + 8.4 and y + 17.
        lines.forEach((text, at) => paint(label([edge, y + 17 + (at - lines.length / 2) * 8.6], text, style)));
        x += column.width;
      });
      paint(box(MARGIN, y + LINE, right - MARGIN, 0.5, RULE));
    }
    y += heightOf(block);
  }
  paint(label([MARGIN, bottom], footOf(result), { color: QUIET }));
  if (sheets.pages.length) paint(label([right, bottom], numberOf(number, sheets), { color: QUIET, anchor: 'end' }));
  return parts.join('\n');
}

function twoLines(text: string, width: number, font: Font): string[] {
  const fits = (part: string) => font.width(part, LETTERS) <= width;
  if (fits(text)) return [text];
  const shortened = (part: string) => {
    if (fits(part)) return part;
    // At 7.5 points even Helvetica's narrowest letters are over 1 point wide, so no more than
    // `width` of them can fit. A very long text is thus not measured from its full length down.
    let length = Math.min(part.length, Math.ceil(width));
    while (length && !fits(`${part.slice(0, length)}…`)) length--;
    return `${part.slice(0, length)}…`;
  };
  const words = text.split(' ');
  let count = 1;
  // The first word stays on the first line even if it is too wide, and is then shortened. A single
  // word leaves the second line empty, which the filter drops.
  while (count < words.length && fits(words.slice(0, count + 1).join(' '))) count++;
  return [words.slice(0, count), words.slice(count)].map((some) => shortened(some.join(' '))).filter(Boolean);
}
