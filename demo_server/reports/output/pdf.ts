import type { PDFFont } from 'pdf-lib';

import {
  box,
  INK,
  label,
  line,
  logo,
  LOGO_SIZE,
  QUIET,
  RULE,
  TINT,
  WHITE,
  type Draw,
  type Point,
  type Shape,
} from '../drawings/shapes';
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
import { short } from './svg';

const PADDING = 3;
/** Milliseconds after which others get their turn. */
const TURN = 50;

type Font = ReturnType<typeof fontOf>;
type Fonts = Record<'plain' | 'bold', Font>;

export async function pdfFile(result: Result): Promise<Uint8Array> {
  // Slow to load, and most who load the demo server never ask for a file.
  const { PDFDocument, PDFName, StandardFonts } = require('pdf-lib') as typeof import('pdf-lib');
  const document = await PDFDocument.create();
  document.setTitle(result.title);
  document.setAuthor(result.company);
  const plain = await document.embedFont(StandardFonts.Helvetica);
  const bold = await document.embedFont(StandardFonts.HelveticaBold);
  const fonts = { plain: fontOf(plain), bold: fontOf(bold) };
  const { width, height, pages } = sheetsOf(result);
  let since = Date.now();
  for (let number = 0; number < Math.max(1, pages.length); number++) {
    const { node } = document.addPage([width, height]);
    node.setFontDictionary(PDFName.of('plain'), plain.ref);
    node.setFontDictionary(PDFName.of('bold'), bold.ref);
    // The library's own drawing calls keep a dozen objects for each cell, too many for a thousand pages.
    const content = `1 0 0 -1 0 ${height} cm 1 j 1 J\n${pageContent(result, number, fonts)}`;
    node.addContentStream(document.context.register(document.context.flateStream(content)));
    if (Date.now() - since > TURN) {
      await new Promise((done) => setTimeout(done));
      since = Date.now();
    }
  }
  return document.save({ useObjectStreams: false, objectsPerTick: Infinity });
}

function pageContent(result: Result, number: number, fonts: Fonts): string {
  const sheets = sheetsOf(result);
  const [right, bottom] = [sheets.width - MARGIN, sheets.height - MARGIN];
  const parts: string[] = [];
  const paint = (...shapes: Shape[]) => shapes.forEach((shape) => parts.push(operators(shape, fonts)));
  const draw = (drawing: Draw, x: number, y: number, width: number) => {
    parts.push(`q 1 0 0 1 ${x} ${y} cm 0 0 ${width} ${drawing.height} re W n`);
    paint(...drawing.shapes(width));
    parts.push('Q');
  };
  const rule = (y: number, color: string, width: number) =>
    paint(
      line(
        [
          [MARGIN, y],
          [right, y],
        ],
        color,
        width,
      ),
    );

  let y = MARGIN;
  if (hasHead(result, number)) {
    paint(label([MARGIN, y + 19], result.title, { size: 15, bold: true }));
    paint(label([MARGIN, y + 32], subtitleOf(result), { size: 9, color: QUIET }));
    if (!number) draw(logo(result.company), right - LOGO_SIZE, y + 5, LOGO_SIZE);
    rule(y + HEAD - GAP, result.color, 1.5);
    y += HEAD;
  }
  const nothing: Block = {
    kind: 'heading',
    text: result.say('No data for this period.', 'Aucune donnée pour cette période.'),
  };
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
        lines.forEach((text, at) => paint(label([edge, y + 17 + (at - lines.length / 2) * 8.6], text, style)));
        x += column.width;
      });
      rule(y + LINE, RULE, 0.5);
    }
    y += heightOf(block);
  }
  paint(label([MARGIN, bottom], footOf(result), { color: QUIET }));
  if (sheets.pages.length) paint(label([right, bottom], numberOf(number, sheets), { color: QUIET, anchor: 'end' }));
  return parts.join('\n');
}

/** The standard fonts know only Western letters, and throw on others: those become "?". */
function fontOf(font: PDFFont) {
  const letters = new Map(
    font.getCharacterSet().map((point) => {
      const letter = String.fromCodePoint(point);
      return [letter, { code: font.encodeText(letter).asString(), width: font.widthOfTextAtSize(letter, 1) }];
    }),
  );
  const known = (text: string) => Array.from(text, (letter) => letters.get(letter) ?? letters.get('?'));
  return {
    encoded: (text: string) => known(text).reduce((all, letter) => all + letter?.code, ''),
    width: (text: string, size: number) => known(text).reduce((all, letter) => all + (letter?.width ?? 0), 0) * size,
  };
}

function twoLines(text: string, width: number, font: Font): string[] {
  const fits = (part: string) => font.width(part, LETTERS) <= width;
  if (fits(text)) return [text];
  const shortened = (part: string) => {
    if (fits(part)) return part;
    let length = Math.min(part.length, Math.ceil(width));
    while (length && !fits(`${part.slice(0, length)}…`)) length--;
    return `${part.slice(0, length)}…`;
  };
  const words = text.split(' ');
  let count = 1;
  while (count < words.length && fits(words.slice(0, count + 1).join(' '))) count++;
  return [words.slice(0, count), words.slice(count)].map((some) => shortened(some.join(' '))).filter(Boolean);
}

const rgb = (color: string) =>
  [1, 3, 5].map((at) => (parseInt(color.slice(at, at + 2), 16) / 255).toFixed(3)).join(' ');
const path = (points: readonly Point[]) =>
  points.map(([x, y], at) => `${short(x)} ${short(y)} ${at ? 'l' : 'm'}`).join(' ');

function operators(shape: Shape, fonts: Fonts): string {
  const color = rgb(shape.color);
  if (shape.kind === 'area') return `${color} rg ${path(shape.points)} f`;
  if (shape.kind === 'line') return `${color} RG ${shape.width} w ${path(shape.points)} S`;
  // A very short line is little but its round ends.
  if (shape.kind === 'dot')
    return `${color} RG ${shape.radius * 2} w ${path([shape.at, [shape.at[0] + 0.1, shape.at[1]]])} S`;
  const { at, text, size, anchor } = shape;
  const name = shape.bold ? 'bold' : 'plain';
  const x = at[0] - (anchor ? fonts[name].width(text, size) / (anchor === 'end' ? 1 : 2) : 0);
  return `BT ${color} rg /${name} ${size} Tf 1 0 0 -1 ${short(x)} ${short(at[1])} Tm <${fonts[name].encoded(text)}> Tj ET`;
}
