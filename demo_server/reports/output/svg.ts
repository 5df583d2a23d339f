/*
 * Writes a drawing as SVG text: `svgOf` asks it for its shapes at the given width, and `element`
 * makes one tag of each, with rounded points and escaped text.
 */
import type { Draw, Point, Shape } from '../drawings/shapes';

export const FONT = 'Helvetica,Arial,sans-serif';

/** The backslash too: clients turn its escapes into letters, and a name could smuggle a tag in that way. */
export const escaped = (text: string) => text.replace(/[&<>"'\\]/g, (letter) => `&#${letter.charCodeAt(0)};`);

/**
 * To one decimal, so 12.34 becomes 12.3, which keeps the output short.
 */
export const short = (value: number) => Math.round(value * 10) / 10;

/**
 * Zoom changes the outer size alone, while the viewBox keeps the drawing's own units. At width 500
 * and zoom 2 the picture is 1000 wide, and its points, strokes and letters are written as before
 * and scaled on display.
 */
export function svgOf(drawing: Draw, width: number, zoom: number): string {
  const size = `width="${short(width * zoom)}" height="${short(drawing.height * zoom)}"`;
  const style = `display:block;font-family:${FONT};stroke-linejoin:round;stroke-linecap:round`;
  const shapes = drawing.shapes(width).map(element).join('');
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size} viewBox="0 0 ${width} ${drawing.height}" style="${style}">${shapes}</svg>`;
}

const listed = (points: readonly Point[]) => points.map(([x, y]) => `${short(x)},${short(y)}`).join(' ');

function element(shape: Shape): string {
  const { color } = shape;
  if (shape.kind === 'area') return `<polygon points="${listed(shape.points)}" fill="${color}"/>`;
  if (shape.kind === 'line')
    return `<polyline points="${listed(shape.points)}" fill="none" stroke="${color}" stroke-width="${shape.width}"/>`;
  const [x, y] = shape.at.map(short);
  if (shape.kind === 'dot') return `<circle cx="${x}" cy="${y}" r="${shape.radius}" fill="${color}"/>`;
  const style = `font-size="${shape.size}" text-anchor="${shape.anchor ?? 'start'}" font-weight="${shape.bold ? 700 : 400}"`;
  return `<text x="${x}" y="${y}" fill="${color}" ${style}>${escaped(shape.text)}</text>`;
}
