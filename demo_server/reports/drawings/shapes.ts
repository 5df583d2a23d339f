/** Drawings are plain shapes, so that a page and a PDF show the same. Points count from the top left. */
export type Point = readonly [x: number, y: number];

export interface Text {
  kind: 'text';
  /** On the base line. */
  at: Point;
  text: string;
  size: number;
  color: string;
  anchor?: 'middle' | 'end';
  bold?: boolean;
}

export type Shape =
  | { kind: 'line'; points: readonly Point[]; color: string; width: number }
  | { kind: 'area'; points: readonly Point[]; color: string }
  | { kind: 'dot'; at: Point; radius: number; color: string }
  | Text;

/** Its height is known beforehand: pages are cut long before, and most of them are never drawn. */
export interface Draw {
  height: number;
  shapes(width: number): Shape[];
}

export const INK = '#1f2937';
export const QUIET = '#6b7280';
export const RULE = '#d9dee5';
export const TINT = '#f3f5f8';
export const WHITE = '#ffffff';
export const BLUE = '#2563eb';
export const RED = '#dc2626';

export const line = (points: readonly Point[], color: string, width: number): Shape => {
  return { kind: 'line', points, color, width };
};

export const dot = (at: Point, radius: number, color: string): Shape => ({ kind: 'dot', at, radius, color });

export const label = (at: Point, text: string, style: Partial<Text> = {}): Text => {
  return { kind: 'text', at, text, size: 7, color: INK, ...style };
};

export const box = (x: number, y: number, width: number, height: number, color: string): Shape => ({
  kind: 'area',
  color,
  points: [
    [x, y],
    [x + width, y],
    [x + width, y + height],
    [x, y + height],
  ],
});

export const LOGO_SIZE = 30;

/** A company's initials, for want of its own sign. */
export function logo(company: string): Draw {
  const initials = company.split(' ').map((word) => word.charAt(0).toUpperCase());
  const middle = LOGO_SIZE / 2;
  const style = { size: 12, color: WHITE, anchor: 'middle', bold: true } as const;
  return {
    height: LOGO_SIZE,
    shapes: () => [
      dot([middle, middle], middle, INK),
      label([middle, middle + 4.3], initials.slice(0, 2).join(''), style),
    ],
  };
}
