/*
 * Paints vehicle signs onto one canvas, given their places in view by the caller. Dot, label and
 * glyph come from a cache of ready pictures, while the arrow is drawn fresh each time because its
 * heading changes often. Sizes and places are in points; the pixel scale is applied through the
 * canvas transform, and a change of scale starts a new cache.
 */
import type { MarkerSign } from '../../map.types';

const FONT = '"Segoe UI", Roboto, Helvetica, Arial, sans-serif';
const WIDTH = 80;
const HEIGHT = 46;
const DOT_Y = 19;
const LABEL_Y = 29;
const LABEL_HEIGHT = 15;
const LABEL_MOST = 76;
const PADDING = 4;
/** Pictures kept; above it the oldest go, so that a long day with many names does not fill the memory. */
const KEPT = 4000;

type Picture = HTMLCanvasElement;

/** The pictures of signs without their arrow, which turns on its own. */
class Pictures {
  private readonly made = new Map<string, Picture>();

  constructor(private readonly scale: number) {}

  of(sign: MarkerSign): Picture {
    // The heading is left out, so a turning vehicle keeps using one picture.
    const key = `${sign.color}|${sign.labelColor}|${sign.glyph ?? ''}|${sign.label}`;
    let picture = this.made.get(key);
    if (!picture) {
      picture = this.draw(sign);
      // A `Map` iterates in insertion order and lookups do not change it, so the picture made
      // first goes, however recently it was used.
      if (this.made.size >= KEPT) this.made.delete(this.made.keys().next().value ?? '');
      this.made.set(key, picture);
    }
    return picture;
  }

  private draw({ color, label, labelColor, glyph }: MarkerSign): Picture {
    const canvas = document.createElement('canvas');
    canvas.width = WIDTH * this.scale;
    // The 4 extra points leave room for the shadow below the label, which ends at 29 + 15 = 44.
    canvas.height = (HEIGHT + 4) * this.scale;
    const pen = canvas.getContext('2d');
    if (!pen) return canvas;
    pen.scale(this.scale, this.scale);
    pen.fillStyle = '#fff';
    disc(pen, 8);
    pen.fillStyle = color;
    disc(pen, 6);

    pen.font = `bold 10px ${FONT}`;
    // Ten points of icon and a gap of 2. A text 40 wide with a glyph gives a label of 40 + 12 + 8
    // = 60, starting at 10: text from 14 to 54, glyph at 56.
    const glyphWidth = glyph ? 12 : 0;
    const text = shortened(pen, label, LABEL_MOST - 2 * PADDING - glyphWidth);
    const width = pen.measureText(text).width + glyphWidth + 2 * PADDING;
    const left = (WIDTH - width) / 2;
    // Canvas shadows ignore the transform, so blur and offset are multiplied by the scale by hand.
    pen.shadowColor = '#00000060';
    pen.shadowBlur = 3 * this.scale;
    pen.shadowOffsetY = this.scale;
    pen.beginPath();
    pen.roundRect(left, LABEL_Y, width, LABEL_HEIGHT, 3);
    pen.fill();
    pen.shadowColor = 'transparent';
    pen.textBaseline = 'middle';
    pen.fillStyle = labelColor;
    pen.fillText(text, left + PADDING, LABEL_Y + LABEL_HEIGHT / 2 + 0.5);
    if (glyph) {
      pen.font = '10px icomoon';
      pen.fillStyle = '#fff';
      pen.shadowColor = '#000000a0';
      pen.shadowBlur = 2 * this.scale;
      pen.fillText(glyph, left + width - PADDING - 10, LABEL_Y + LABEL_HEIGHT / 2);
    }
    return canvas;
  }
}

function disc(pen: CanvasRenderingContext2D, radius: number) {
  pen.beginPath();
  pen.arc(WIDTH / 2, DOT_Y, radius, 0, 2 * Math.PI);
  pen.fill();
}

/**
 * Measures with the pen's current font, which must therefore be set before; drops characters from
 * the end until the rest fits together with the ellipsis.
 */
function shortened(pen: CanvasRenderingContext2D, text: string, room: number) {
  if (pen.measureText(text).width <= room) return text;
  let kept = text;
  while (kept && pen.measureText(`${kept}…`).width > room) kept = kept.slice(0, -1);
  return `${kept}…`;
}

export interface PlacedSign {
  sign: MarkerSign;
  /** Degrees, while the arrow turns different from the sign's own. */
  heading: number;
  opacity: number;
  x: number;
  y: number;
}

/** One canvas over the map with every sign that is in view. */
export class SignCanvas {
  readonly element = document.createElement('canvas');
  private readonly pen = this.element.getContext('2d');
  /**
   * Zero matches no real scale, so the next `draw` makes a new cache; the font's arrival uses the
   * same means.
   */
  private scale = 0;
  private pictures = new Pictures(1);

  constructor() {
    this.element.className = 'map-signs';
    // Names drawn before the icon font has come would keep an empty box for their glyph.
    void document.fonts?.load('10px icomoon').then(() => {
      this.scale = 0;
    });
  }

  draw(signs: Iterable<PlacedSign>, width: number, height: number, bearing: number) {
    const { pen, element } = this;
    if (!pen) return;
    const scale = Math.min(2, window.devicePixelRatio || 1);
    if (scale !== this.scale) {
      this.scale = scale;
      this.pictures = new Pictures(scale);
    }
    // Setting a canvas's size clears it and reallocates it, so it is done only on a change. Canvas
    // sizes are whole numbers, hence the rounding on both sides.
    if (element.width !== Math.round(width * scale) || element.height !== Math.round(height * scale)) {
      element.width = Math.round(width * scale);
      element.height = Math.round(height * scale);
    }
    // Signs turn with the map: at bearing 90 they turn a quarter to the left, so an arrow heading
    // 0 points to where north now lies.
    const turn = (-bearing * Math.PI) / 180;
    const [cos, sin] = [Math.cos(turn) * scale, Math.sin(turn) * scale];
    // The last sign's transform is still set from the previous drawing; clearing needs plain
    // pixels to reach the whole canvas.
    pen.setTransform(1, 0, 0, 1, 0, 0);
    pen.clearRect(0, 0, element.width, element.height);
    for (const { sign, heading, opacity, x, y } of signs) {
      if (x < -WIDTH || y < -WIDTH || x > width + WIDTH || y > height + WIDTH || opacity <= 0) continue;
      pen.globalAlpha = opacity;
      pen.setTransform(cos, sin, -sin, cos, x * scale, y * scale);
      pen.drawImage(this.pictures.of(sign), -WIDTH / 2, -HEIGHT / 2, WIDTH, HEIGHT + 4);
      arrow(pen, sign.color, heading);
    }
    pen.globalAlpha = 1;
  }
}

/** A triangle 12 wide and 14 high that stands on the dot and turns about its own middle. */
function arrow(pen: CanvasRenderingContext2D, color: string, heading: number) {
  // Corners are worked out by hand, leaving the sign's transform alone. The middle lies at 7 - 23
  // = -16; heading 90 puts the tip at (7, -16), pointing east.
  const angle = (heading * Math.PI) / 180;
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  const middle = 7 - HEIGHT / 2;
  pen.fillStyle = color;
  pen.beginPath();
  pen.moveTo(7 * sin, middle - 7 * cos);
  pen.lineTo(6 * cos - 7 * sin, middle + 6 * sin + 7 * cos);
  pen.lineTo(-6 * cos - 7 * sin, middle - 6 * sin + 7 * cos);
  pen.fill();
}
