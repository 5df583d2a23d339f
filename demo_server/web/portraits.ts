/*
 * Answers the addresses of drivers' photos, first with a picture that was sent, then with a drawn
 * one, and with 404 for a name that fits neither; other paths give undefined. portrait takes
 * colours and proportions from the driver's id, asks colourAt for each dot and has pngOf encode
 * the result.
 */
import type { DemoReply } from '../types';
import { photoOf } from '../world/driver_photos';
import { chance, pick } from '../world/random';
import type { World } from '../world/world';
import { pngOf } from './pictures';

/** Drivers' pictures: those that were sent, and for the others one made by code. */
export function driverPhoto(world: World, path: string): DemoReply | undefined {
  const name = /^\/static\/users\/photos\/([\w-]+\.\w+)$/.exec(path)?.[1];
  if (!name) return undefined;
  const headers = { 'Cache-Control': 'max-age=3600' };
  const sent = photoOf(world, name);
  if (sent) return { status: 200, type: sent.type, headers, body: sent.content };
  const id = Number(/^driver-(\d+)\.png$/.exec(name)?.[1]);
  // "driver-12.png" gives 12; any other form of name gives NaN, which counts as no id, just as 0
  // does.
  return id ? { status: 200, type: 'image/png', headers, body: portrait(id) } : { status: 404, body: 'Not found' };
}

type Colour = readonly [red: number, green: number, blue: number];

const WALLS: readonly Colour[] = [
  [205, 218, 230],
  [226, 216, 200],
  [203, 222, 208],
  [221, 208, 222],
];
const SKINS: readonly Colour[] = [
  [92, 60, 42],
  [116, 76, 52],
  [74, 48, 36],
  [140, 96, 68],
];
const SHIRTS: readonly Colour[] = [
  [34, 74, 128],
  [234, 236, 240],
  [150, 48, 44],
  [46, 104, 80],
  [232, 148, 40],
];
const HAIR: Colour = [26, 22, 22];
const SIZE = 192;

/** Head and shoulders before a wall, as on a badge. */
function portrait(id: number): Buffer {
  const [wall, skin, shirt] = [pick(WALLS, id, 1), pick(SKINS, id, 2), pick(SHIRTS, id, 3)];
  const shade = skin.map((value) => value * 0.82) as unknown as Colour;
  const face = 0.155 + chance(id, 4) * 0.02;
  const hair = 0.01 + chance(id, 5) * 0.05;
  // Tells whether a point lies in an ellipse; `wide` and `high` are half its axes. All measures
  // are fractions of the picture's side.
  const inside = (x: number, y: number, [left, top]: readonly [number, number], wide: number, high: number) =>
    ((x - left) / wide) ** 2 + ((y - top) / high) ** 2 < 1;
  const colourAt = (x: number, y: number): Colour => {
    // The shapes are tested from front to back and the first hit wins: face, hair, neck, shirt,
    // wall. Changing the order would let the hair cover the face.
    if (inside(x, y, [0.5, 0.42], face, 0.205)) {
      // Mirroring x about the middle makes one ellipse serve as both eyes, at 0.438 and 0.562.
      const eye = inside(Math.abs(x - 0.5), y, [0.062, 0.41], 0.016, 0.011);
      const mouth = inside(x, y, [0.5, 0.525], 0.045, 0.012);
      const brow = y < 0.3 + hair * 0.6;
      return eye || brow ? HAIR : mouth || inside(x, y, [0.5, 0.463], 0.02, 0.016) ? shade : skin;
    }
    if (inside(x, y, [0.5, 0.36], face + 0.012 + hair / 2, 0.17 + hair)) return HAIR;
    if (Math.abs(x - 0.5) < 0.065 && y > 0.5 && y < 0.72) return shade;
    return inside(x, y, [0.5, 1.02], 0.36, 0.34) ? shirt : wall;
  };
  const pixels = Buffer.alloc(SIZE * (SIZE * 3 + 1));
  // Each dot is the mean of nine, so that the edges are smooth.
  const parts = [1 / 6, 3 / 6, 5 / 6];
  for (let y = 0; y < SIZE; y++)
    for (let x = 0; x < SIZE; x++) {
      const nine = parts.flatMap((down) => parts.map((right) => colourAt((x + right) / SIZE, (y + down) / SIZE)));
      for (const channel of [0, 1, 2] as const)
        pixels[y * (SIZE * 3 + 1) + 1 + x * 3 + channel] = nine.reduce((sum, colour) => sum + colour[channel], 0) / 9;
    }
  return pngOf(pixels, SIZE, SIZE);
}
