import type { MarkerSign } from '../types';

const FONT = '"Segoe UI", Roboto, Helvetica, Arial, sans-serif';
const WIDTH = 80;
const HEIGHT = 46;
const ARROW_Y = 7;
const ARROW_BOX = 20;
const PLAIN = { width: 24, height: 32, above: 3 };
/** Degrees between two pictures of an arrow; finer than the eye at this size. */
const ARROW_STEP = 3;
const DOT_Y = 19;
const LABEL_Y = 29;
const LABEL_HEIGHT = 15;
const LABEL_MOST = 76;
const PADDING = 4;
/** Pictures kept; above it the oldest go, so that a long day with many names does not fill the memory. */
const KEPT = 4000;

type Picture = ImageBitmap;
type Pen = OffscreenCanvasRenderingContext2D;

/** The pictures of signs. The arrow is apart, since it turns often while name and colour stay. */
class Pictures {
  private readonly made = new Map<string, Picture>();

  constructor(private readonly scale: number) {}

  /** Bitmaps, since a canvas that is drawn from is copied each time. */
  private paint(width: number, height: number, draw: (pen: Pen) => void): Picture {
    const canvas = new OffscreenCanvas(width * this.scale, height * this.scale);
    const pen = canvas.getContext('2d');
    if (pen) {
      pen.scale(this.scale, this.scale);
      draw(pen);
    }
    return canvas.transferToImageBitmap();
  }

  body(sign: MarkerSign): Picture {
    const key = `${sign.color}|${sign.labelColor}|${sign.glyph ?? ''}|${sign.label}`;
    return this.made.get(key) ?? this.keep(key, this.drawBody(sign));
  }

  arrow(color: string, heading: number): Picture {
    const step = Math.round(heading / ARROW_STEP);
    const key = `${color}|${step}`;
    return this.made.get(key) ?? this.keep(key, this.drawArrow(color, step * ARROW_STEP));
  }

  private keep(key: string, picture: Picture) {
    if (this.made.size >= KEPT) this.made.delete(this.made.keys().next().value ?? '');
    this.made.set(key, picture);
    return picture;
  }

  /** Arrow and dot in one: crowds of signs have no room for names, and then cost a third. */
  plain(color: string, heading: number): Picture {
    const step = Math.round(heading / ARROW_STEP);
    const key = `plain|${color}|${step}`;
    const draw = (pen: Pen) => {
      pen.translate((PLAIN.width - WIDTH) / 2, PLAIN.above);
      dot(pen, color);
      pen.translate(WIDTH / 2, ARROW_Y);
      arrow(pen, color, step * ARROW_STEP);
    };
    return this.made.get(key) ?? this.keep(key, this.paint(PLAIN.width, PLAIN.height, draw));
  }

  private drawArrow(color: string, heading: number): Picture {
    return this.paint(ARROW_BOX, ARROW_BOX, (pen) => {
      pen.translate(ARROW_BOX / 2, ARROW_BOX / 2);
      arrow(pen, color, heading);
    });
  }

  private drawBody(sign: MarkerSign): Picture {
    return this.paint(WIDTH, HEIGHT + 4, (pen) => {
      dot(pen, sign.color);
      nameBox(pen, sign, this.scale);
    });
  }
}

/** A triangle 12 wide and 14 high that turns about its own middle. */
function arrow(pen: Pen, color: string, heading: number) {
  pen.rotate((heading * Math.PI) / 180);
  pen.fillStyle = color;
  pen.beginPath();
  pen.moveTo(0, -7);
  pen.lineTo(6, 7);
  pen.lineTo(-6, 7);
  pen.fill();
}

function dot(pen: Pen, color: string) {
  pen.fillStyle = '#fff';
  disc(pen, 8);
  pen.fillStyle = color;
  disc(pen, 6);
}

function nameBox(pen: Pen, { color, label, labelColor, glyph }: MarkerSign, scale: number) {
  pen.font = `bold 10px ${FONT}`;
  const glyphWidth = glyph ? 12 : 0;
  const text = shortened(pen, label, LABEL_MOST - 2 * PADDING - glyphWidth);
  const width = pen.measureText(text).width + glyphWidth + 2 * PADDING;
  const left = (WIDTH - width) / 2;
  pen.shadowColor = '#00000060';
  pen.shadowBlur = 3 * scale;
  pen.shadowOffsetY = scale;
  pen.beginPath();
  pen.fillStyle = color;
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
    pen.shadowBlur = 2 * scale;
    pen.fillText(glyph, left + width - PADDING - 10, LABEL_Y + LABEL_HEIGHT / 2);
  }
}

function disc(pen: Pen, radius: number) {
  pen.beginPath();
  pen.arc(WIDTH / 2, DOT_Y, radius, 0, 2 * Math.PI);
  pen.fill();
}

function shortened(pen: Pen, text: string, room: number) {
  if (pen.measureText(text).width <= room) return text;
  let kept = text;
  while (kept && pen.measureText(`${kept}…`).width > room) kept = kept.slice(0, -1);
  return `${kept}…`;
}

export interface PlacedSign {
  sign: MarkerSign;
  /** Where the arrow points now; while it turns that is not yet what the sign says. */
  heading: number;
  opacity: number;
  x: number;
  y: number;
}

/** A canvas's size, and where the signs' own origin lies on it. */
export interface Frame {
  width: number;
  height: number;
  origin: { x: number; y: number };
  bearing: number;
}

/** Draws signs on canvases that lie over the map, all from the same pictures. */
export class SignPainter {
  private scale = 0;
  private pictures = new Pictures(1);

  constructor(onFont: () => void) {
    // Names drawn before the icon font has come would keep an empty box for their glyph.
    void document.fonts?.load('10px icomoon').then(() => {
      this.scale = 0;
      onFont();
    });
  }

  draw(canvas: HTMLCanvasElement, signs: Iterable<PlacedSign>, { width, height, origin, bearing }: Frame) {
    const pen = canvas.getContext('2d');
    if (!pen) return;
    const scale = Math.min(2, window.devicePixelRatio || 1);
    if (scale !== this.scale) {
      this.scale = scale;
      this.pictures = new Pictures(scale);
    }
    if (canvas.width !== Math.round(width * scale) || canvas.height !== Math.round(height * scale)) {
      canvas.width = Math.round(width * scale);
      canvas.height = Math.round(height * scale);
      canvas.style.width = `${width}px`;
      canvas.style.height = `${height}px`;
    }
    const angle = (-bearing * Math.PI) / 180;
    const [cos, sin] = [Math.cos(angle) * scale, Math.sin(angle) * scale];
    pen.setTransform(1, 0, 0, 1, 0, 0);
    pen.clearRect(0, 0, canvas.width, canvas.height);
    pen.setTransform(scale, 0, 0, scale, 0, 0);
    for (const { sign, heading, opacity, ...place } of signs) {
      const [x, y] = [place.x + origin.x, place.y + origin.y];
      if (x < -WIDTH || y < -WIDTH || x > width + WIDTH || y > height + WIDTH || opacity <= 0) continue;
      pen.globalAlpha = opacity;
      // Signs turn with the map; on one that points north they need no turn of their own.
      if (bearing) pen.setTransform(cos, sin, -sin, cos, x * scale, y * scale);
      const [left, top] = bearing ? [0, 0] : [x, y];
      if (!sign.label && !sign.glyph) {
        const picture = this.pictures.plain(sign.color, heading);
        pen.drawImage(picture, left - PLAIN.width / 2, top - HEIGHT / 2 - PLAIN.above, PLAIN.width, PLAIN.height);
        continue;
      }
      pen.drawImage(this.pictures.body(sign), left - WIDTH / 2, top - HEIGHT / 2, WIDTH, HEIGHT + 4);
      const corner = top - HEIGHT / 2 + ARROW_Y - ARROW_BOX / 2;
      pen.drawImage(this.pictures.arrow(sign.color, heading), left - ARROW_BOX / 2, corner, ARROW_BOX, ARROW_BOX);
    }
    pen.globalAlpha = 1;
  }
}
