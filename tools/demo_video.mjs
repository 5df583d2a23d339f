/**
 * Makes the piece of road film that the demo server's cameras show, its stills, and the sound of the engine. Only for
 * changing the film: it needs ffmpeg, while the demo server reads the finished files.
 *
 * The film repeats without a seam. Its top rows are a slice of their own, into which the demo server writes the caption.
 */
import { spawn } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import path from 'node:path';
import { gzipSync } from 'node:zlib';
import { chromium as browsers } from 'playwright-core';

import { chromium, giveUp, root } from './lib.mjs';

const target = path.join(root, 'demo_server/video');
const [WIDTH, HEIGHT, RATE, SECONDS] = [480, 272, 15, 8];
const CAPTION = 32;
/**
 * x264 counts in blocks of 16 by 16 pixels: 480 / 16 = 30 across and 32 / 16 = 2 down give 60.
 * WIDTH and CAPTION have to stay multiples of 16.
 */
const BLOCKS_IN_CAPTION = (WIDTH / 16) * (CAPTION / 16);

/** Runs in the browser: paints one moment of the film, `at` going from 0 to 1. */
function paint({ at, width, height, top }) {
  const canvas = document.querySelector('canvas') ?? document.body.appendChild(document.createElement('canvas'));
  // Giving a canvas its size wipes it, so this is done for the first frame; later ones paint over
  // the last, from sky to ground.
  if (canvas.width !== width) Object.assign(canvas, { width, height });
  const pen = canvas.getContext('2d');
  const fill = (colour, ...corners) => {
    pen.fillStyle = colour;
    pen.beginPath();
    for (const [x, y] of corners) pen.lineTo(x, y);
    pen.fill();
  };
  const box = (colour, x, y, wide, high) => fill(colour, [x, y], [x + wide, y], [x + wide, y + high], [x, y + high]);
  const blend = (from, to, y1, y2) => {
    const made = pen.createLinearGradient(0, y1, 0, y2);
    made.addColorStop(0, from);
    made.addColorStop(1, to);
    return made;
  };
  // The eye is 1.5 m above the road, so that height lands on the horizon, here 32 + 240 * 0.42 =
  // 132.8. A point of the road 15 m ahead lies 1.5 * 300 / 15 = 30 pixels below it.
  const horizon = top + (height - top) * 0.42;
  /** Metres to the right, up from the road and ahead, as the camera sees them. */
  const spot = (x, up, ahead) => [width / 2 + (x * 300) / ahead, horizon + ((1.5 - up) * 300) / ahead];
  // The road moves 112 m in one film. Dashes every 8 m, trees every 7 and lamps every 28 all
  // divide 112, so the last frame leads into the first; a new spacing must do so too.
  const loop = 112;
  // A remainder keeps the sign of a negative number, hence the second round: 0 metres at half time
  // gives -56, then 56, then 58.2. The 2.2 keeps spot from dividing by zero.
  const away = (metres) => ((((metres - at * loop) % loop) + loop) % loop) + 2.2;

  box(blend('#7fb2dc', '#f3e3c4', top, horizon), 0, 0, width, horizon);
  // The heights come from i and not from chance: each frame is painted anew, and the skyline would
  // flicker.
  for (let i = 0; i < 22; i++) {
    const tall = 8 + ((i * 37) % 29);
    box(i % 3 ? '#a9a9b4' : '#9b9eae', i * 23 - 8, horizon - tall, 20, tall);
  }
  box(blend('#8d9a62', '#5f7440', horizon, height), 0, horizon, width, height - horizon);
  const strip = (colour, left, right, near, far) =>
    fill(colour, spot(left, 0, near), spot(right, 0, near), spot(right, 0, far), spot(left, 0, far));
  strip('#c2b79c', -7.2, 7.2, 1.5, 900);
  strip('#53565c', -6, 6, 1.5, 900);
  strip('#e8e4d4', -5.7, -5.5, 1.5, 900);
  strip('#e8e4d4', 5.5, 5.7, 1.5, 900);
  for (let i = 0; i < 14; i++) {
    const from = away(i * 8);
    strip('#f4f1e4', -1.9, -1.7, from, from + 3.2);
  }

  const things = [];
  for (let i = 0; i < 16; i++) {
    const side = i % 2 ? 1 : -1;
    const x = side * (9.5 + ((i * 13) % 9));
    things.push({ ahead: away(i * 7), tree: x, tall: 4.5 + ((i * 7) % 4) });
    if (i % 4 === 0) things.push({ ahead: away(i * 7 + 3), lamp: 7 });
  }
  // The oncoming car covers two loops in a film, a whole number, so it is back at 62.2 m when the
  // film starts again.
  things.push({
    ahead: ((((60 - at * 2 * loop) % loop) + loop) % loop) + 2.2,
    car: -3.6,
    colour: '#d9dde3',
    lights: '#fff6cf',
  });
  // Whole sine waves bring this car back too: its distance swings once between 15 and 19 m, its
  // place in the lane twice.
  things.push({
    ahead: 17 + 2 * Math.sin(at * 2 * Math.PI),
    car: 1.6 + 0.15 * Math.sin(at * 4 * Math.PI),
    colour: '#b3392f',
    lights: '#ff8a70',
  });
  // Farthest first, so that nearer things cover those behind them.
  for (const { ahead, tree, tall, lamp, car, colour, lights } of things.sort((a, b) => b.ahead - a.ahead)) {
    const one = 300 / ahead;
    if (tree) {
      const [x, y] = spot(tree, 0, ahead);
      box('#6b5138', x - 0.2 * one, y - 2 * one, 0.4 * one, 2 * one);
      pen.fillStyle = '#47652f';
      pen.beginPath();
      pen.ellipse(x, y - tall * 0.7 * one, 1.8 * one, tall * 0.42 * one, 0, 0, 7);
      pen.fill();
    } else if (lamp) {
      const [x, y] = spot(lamp, 0, ahead);
      box('#80858c', x - 0.08 * one, y - 7 * one, 0.16 * one, 7 * one);
      box('#80858c', x - 1.6 * one, y - 7 * one, 1.6 * one, 0.14 * one);
    } else {
      const [x, y] = spot(car, 0, ahead);
      box('#2b2d31', x - 0.9 * one, y - 0.35 * one, 1.8 * one, 0.35 * one);
      box(colour, x - 0.95 * one, y - 1.05 * one, 1.9 * one, 0.8 * one);
      fill(
        colour,
        [x - 0.8 * one, y - one],
        [x - 0.65 * one, y - 1.6 * one],
        [x + 0.65 * one, y - 1.6 * one],
        [x + 0.8 * one, y - one],
      );
      fill(
        '#31404f',
        [x - 0.68 * one, y - 1.05 * one],
        [x - 0.56 * one, y - 1.5 * one],
        [x + 0.56 * one, y - 1.5 * one],
        [x + 0.68 * one, y - 1.05 * one],
      );
      box(lights, x - 0.88 * one, y - 0.85 * one, 0.3 * one, 0.18 * one);
      box(lights, x + 0.58 * one, y - 0.85 * one, 0.3 * one, 0.18 * one);
    }
  }
  pen.fillStyle = '#23262b';
  pen.beginPath();
  pen.ellipse(width / 2, height + 26, width * 0.62, 52, 0, 0, 7);
  pen.fill();
  // Painted last, since near trees and lamps reach up into the caption's rows.
  box('#101318', 0, 0, width, top);
  return canvas.toDataURL('image/png').replace(/^.*,/, '');
}

/** Runs in the browser: what was painted last, three bytes a pixel. */
function pixels() {
  const canvas = document.querySelector('canvas');
  const { data } = canvas.getContext('2d').getImageData(0, 0, canvas.width, canvas.height);
  return [...data].filter((_, index) => index % 4 < 3);
}

function ffmpeg(args) {
  const child = spawn('ffmpeg', ['-hide_banner', '-loglevel', 'error', '-y', ...args], {
    stdio: ['pipe', 'inherit', 'inherit'],
  });
  const done = new Promise((resolve) => {
    child.on('error', () => giveUp('Making the film needs ffmpeg; the demo server itself does not.'));
    child.on('close', (code) => (code ? giveUp('ffmpeg could not make the film.') : resolve()));
  });
  return { input: child.stdin, done };
}

/**
 * A key frame comes every 30 frames, or two seconds. Without B-frames the pictures are stored in
 * the order in which they are shown.
 */
const x264 = [
  `keyint=${RATE * 2}:min-keyint=${RATE * 2}:scenecut=0:bframes=0:ref=1:weightp=0:cabac=0:8x8dct=0`,
  // Nothing may be predicted from the caption's rows, which hold something else later.
  `slice-max-mbs=${BLOCKS_IN_CAPTION}:sliced-threads=1:threads=2:mvrange=32:force-cfr=1`,
].join(':');
const film = ffmpeg([
  ...['-f', 'image2pipe', '-c:v', 'png', '-framerate', `${RATE}`, '-i', '-'],
  ...['-pix_fmt', 'yuv420p', '-c:v', 'libx264', '-profile:v', 'baseline', '-preset', 'slower', '-crf', '25'],
  ...['-x264-params', x264, '-bsf:v', 'filter_units=remove_types=6|9', '-f', 'h264', path.join(target, 'road.h264')],
]);
const browser = await browsers.launch({ executablePath: await chromium(), args: ['--no-sandbox'] });
const page = await browser.newPage();
const stills = [];
for (let frame = 0; frame < RATE * SECONDS; frame++) {
  // The browser gets just the function's text, so paint can't see this file's constants and has
  // them passed. The last moment is 119/120, since 1 would show frame 0 twice.
  const moment = { at: frame / (RATE * SECONDS), width: WIDTH, height: HEIGHT, top: CAPTION };
  film.input.write(Buffer.from(await page.evaluate(paint, moment), 'base64'));
  // Reads the canvas just painted, once a second: 8 stills of 480 * 272 * 3 = 391,680 bytes, one
  // after the other.
  if (frame % RATE === 0) stills.push(Buffer.from(await page.evaluate(pixels)));
}
writeFileSync(path.join(target, 'road_stills.gz'), gzipSync(Buffer.concat(stills), { level: 9 }));
// The end of its input tells ffmpeg that no frame follows; without it film.done would keep
// waiting.
film.input.end();
await browser.close();
await film.done;

// Every tone repeats within the film, so that the sound has no seam either. The first packets only lead in.
const tone = (strength, cycles) => `${strength}*sin(2*PI*${cycles / SECONDS}*t)`;
const engine = [tone(0.22, 440), tone(0.14, 880), tone(0.09, 1328), tone(0.05, 2200)].join('+');
/**
 * Three times a second the loudness swings between 0.6 and 1. The sound lasts 16 seconds, two
 * rounds of the film.
 */
const sound = `aevalsrc='(${engine})*(0.8+${tone(0.2, 24)})':s=16000:d=${SECONDS * 2}`;
await ffmpeg([
  ...['-f', 'lavfi', '-i', sound, '-c:a', 'aac', '-b:a', '16k', '-ac', '1'],
  ...['-f', 'adts', path.join(target, 'engine.aac')],
]).done;
