/** Puts shapes on the sheets of a PDF. Points count from the top left. */
import type { PDFFont } from 'pdf-lib';

import type { Point, Shape } from '../drawings/shapes';
import { short } from './svg';

/** Milliseconds after which others get their turn. */
const TURN = 50;

export type Font = ReturnType<typeof fontOf>;
export type Fonts = Record<'plain' | 'bold', Font>;

interface Document {
  title: string;
  author: string;
  width: number;
  height: number;
}

interface Pages {
  count: number;
  /** A page's drawing operators, as `operators` makes them. */
  draw(number: number): string;
}

/** Pages can be laid out by the width of their letters. */
export async function printed(
  { author, height, title, width }: Document,
  lay: (fonts: Fonts) => Pages,
): Promise<Uint8Array> {
  // Slow to load, and most who load the demo server never ask for a file.
  const { PDFDocument, PDFName, StandardFonts } = require('pdf-lib') as typeof import('pdf-lib');
  const document = await PDFDocument.create();
  document.setTitle(title);
  document.setAuthor(author);
  const plain = await document.embedFont(StandardFonts.Helvetica);
  const bold = await document.embedFont(StandardFonts.HelveticaBold);
  const { count, draw } = lay({ plain: fontOf(plain), bold: fontOf(bold) });
  let since = Date.now();
  for (let number = 0; number < count; number++) {
    const { node } = document.addPage([width, height]);
    node.setFontDictionary(PDFName.of('plain'), plain.ref);
    node.setFontDictionary(PDFName.of('bold'), bold.ref);
    // The library's own drawing calls keep a dozen objects for each cell, too many for a thousand pages.
    const content = `1 0 0 -1 0 ${height} cm 1 j 1 J\n${draw(number)}`;
    node.addContentStream(document.context.register(document.context.flateStream(content)));
    if (Date.now() - since > TURN) {
      await new Promise((done) => setTimeout(done));
      since = Date.now();
    }
  }
  return document.save({ useObjectStreams: false, objectsPerTick: Infinity });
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

const rgb = (color: string) =>
  [1, 3, 5].map((at) => (parseInt(color.slice(at, at + 2), 16) / 255).toFixed(3)).join(' ');
const path = (points: readonly Point[]) =>
  points.map(([x, y], at) => `${short(x)} ${short(y)} ${at ? 'l' : 'm'}`).join(' ');

export function operators(shape: Shape, fonts: Fonts): string {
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
