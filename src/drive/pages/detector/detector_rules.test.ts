/*
 * Pins the stretching of the model's scores and the lamp colour read from raw points, with neither
 * camera nor model.
 */
import { lightColor } from './light_color';
import { stretched } from './scores';

test.each([
  [0.27, 0.41],
  [0.4, 0.6],
  [0.7, 0.8],
  [1, 1],
])('what the model scores %s counts as %s', (score, counts) => {
  expect(stretched(score)).toBe(counts);
});

const HOUSING = [21, 23, 26, 255];
/**
 * One lit point in ten, well above the least share of 0.03 that a colour needs.
 */
const light = (...lamp: number[]) => [...Array<number[]>(9).fill(HOUSING), [...lamp, 255]].flat();

test.each([
  ['red', light(255, 42, 26)],
  ['red', light(250, 40, 70)],
  ['orange', light(255, 170, 30)],
  ['green', light(40, 240, 170)],
  // Nothing is lit, the sun shines on it, or two are lit alike.
  [undefined, light(60, 20, 20)],
  [undefined, light(250, 250, 240)],
  [undefined, [...light(255, 42, 26), ...light(40, 240, 170)]],
])('a traffic light shows %s', (color, points) => {
  expect(lightColor(points)).toBe(color);
});
