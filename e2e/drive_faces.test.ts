/*
 * Shows still portraits to the application's camera screens in a real browser, in place of a live
 * face. A `Sight` cuts a part out of a picture, and `putBeforeCamera` writes it into the one film
 * that the browser's camera keeps repeating. Both journeys share that film and the demo server, so
 * each puts its own picture there before it needs a face.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { makeFilm, putBeforeCamera, type Sight } from './film';
import { answer, signIn, useDemonstration } from './harness';

/** Rows of portraits, the first of them all of the same man. */
const portrait = (row: number, column: number): Sight => ({
  picture: 'human/assets/screenshot-facematch.jpg',
  from: [1 + column * 106.5, 284 + row * 112.65, 104, 104],
  to: [60, 20, 200, 200],
});
const DRIVER = portrait(0, 0);
/**
 * Row 0, column 11 starts at x = 1 + 11 × 106.5 = 1172.5 and y = 284: the same man as `DRIVER` in
 * another photograph, so a match can't come from equal pixels.
 */
const DRIVER_ELSEWHERE = portrait(0, 11);
const STRANGER = portrait(5, 5);
const ASLEEP: Sight = { picture: 'face-api/demo/sample1.jpg', from: [630, 304, 605, 454], to: [0, 0, 320, 240] };

const film = makeFilm();
const open = useDemonstration(film);

test('a driver is known by his face on another day, and a stranger is not', async () => {
  const { page, errors } = await open('/?route=DriverId');
  await putBeforeCamera(film, page, DRIVER);
  await signIn(page);
  await page.getByRole('button', { name: 'Enroll a new driver' }).click();
  await page.getByPlaceholder('Driver name').fill('Marc Petit');
  await page.getByPlaceholder('ID (numeric)').fill('12');
  await page.getByRole('button', { name: 'Capture & save' }).click({ timeout: 120_000 });
  await answer(page, 'Marc Petit (ID 12) registered', 'OK');

  await putBeforeCamera(film, page, DRIVER_ELSEWHERE);
  await page.getByText(/^Similarity \d+% · stable$/).waitFor({ timeout: 30_000 });
  await putBeforeCamera(film, page, STRANGER);
  await page.getByText(/^Similarity \d+% · low$/).waitFor({ timeout: 30_000 });
  await page.getByText('Unknown').waitFor();
  assert.deepEqual(errors, []);
});

test('a driver whose eyes stay closed is woken', async () => {
  const { page, errors } = await open('/?route=Drive');
  await putBeforeCamera(film, page, ASLEEP);
  // Each vibration is kept as text in `window.felt`; `flat` lets a single number and a list end
  // alike, 200 as '200' and [0, 500] as '0,500'.
  await page.evaluate(
    'navigator.vibrate = (pattern) => (window.felt = [...(window.felt ?? []), [pattern].flat().join()])',
  );
  await signIn(page);
  await page.getByRole('button', { name: /^My vehicle/ }).click();
  await page.getByPlaceholder('Search...').fill('LT 101');
  await page.getByRole('button', { name: /^LT 101 AA/ }).click();
  await page.getByRole('switch', { name: 'Fatigue detection' }).click();
  await page.waitForFunction(`window.felt?.includes('0,0,500,200,500,200,500')`, undefined, { timeout: 120_000 });
  assert.deepEqual(errors, []);
});
