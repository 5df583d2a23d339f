/*
 * Takes a guard through a patrol, an incident and an SOS while the network is cut, and checks that
 * they reach the server once. The first page works offline, is reloaded with the server's calls
 * blocked, and then gets its connection back. A second context, which shares nothing with the
 * first but the server, signs in as the same guard and reads the results. The demonstration's own
 * templates and codes supply the names and places.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { DEMO_CODES, TEMPLATES } from '../src/guard/demonstration/data';
import { makeFilm, putCodeBeforeCamera } from './film';
import { answer, signIn, useDemonstration } from './harness';

const film = makeFilm();
const open = useDemonstration(film);

const patrol = TEMPLATES[1]!;
const [hall] = patrol.checkpoints;
/**
 * The place given to the browser is the first checkpoint's own, so the scan happens where the code
 * belongs.
 */
const there = { latitude: hall!.lat!, longitude: hall!.lng! };
const options = { geolocation: there, permissions: ['geolocation', 'camera'] };

test('what a guard does without a network is on the server once, although the application was closed', async () => {
  // The errors are not taken here, as a browser reports requests that fail offline among them.
  const { page } = await open('', options);
  const context = page.context();
  await signIn(page, 'guard');
  await page.getByRole('button', { name: 'Synced' }).waitFor();
  await context.setOffline(true);

  await page.getByRole('button', { name: 'Start a patrol' }).click();
  await page.getByRole('button', { name: new RegExp(patrol.name) }).click();
  await answer(page, 'Start this patrol?', 'Start');
  await page.getByText('In progress', { exact: true }).waitFor();
  await putCodeBeforeCamera(film, page, DEMO_CODES[hall!.id]!.code);
  await page.getByRole('button', { name: 'Scan QR' }).click();
  await page.getByText('Checkpoint recorded').waitFor();
  await page.getByRole('button', { name: 'Finish the patrol' }).click();
  await answer(page, '1 checkpoint(s) not validated.', 'Finish');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('tab', { name: 'Home' }).click();

  await page.getByRole('button', { name: 'Report an incident' }).click();
  await page.getByRole('radio', { name: 'Porte ouverte' }).click();
  await page.getByPlaceholder('e.g. Back door found open').fill('Porte du local ouverte');
  // Both run together because the chooser may open before a wait that is started after the press.
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.getByRole('button', { name: 'Gallery' }).click(),
  ]);
  await chooser.setFiles('docs/home.png');
  await page.getByText('Photos (1/6)').waitFor();
  await page.getByRole('button', { name: 'Save and send later' }).click();

  const sos = page.getByRole('button', { name: 'SOS — hold for 2 seconds' });
  // Held for 2.3 seconds, longer than the 2 that the button asks for.
  await sos.click({ delay: 2300 });
  await page.getByText('SOS waiting for network — call the control centre').waitFor();

  // The page itself still comes, but nothing of the server behind it.
  await context.route('**/Helper*', (route) => route.abort());
  await context.setOffline(false);
  await page.reload();
  await page.getByText('SOS waiting for network — call the control centre').waitFor();
  await context.unroute('**/Helper*');
  // Going offline and back makes the browser raise its `online` event, now with the server within
  // reach.
  await context.setOffline(true);
  await context.setOffline(false);
  await page.getByText('SOS sent — waiting for the control centre').waitFor();
  await page.getByRole('button', { name: 'Synced' }).waitFor();

  // Another phone knows only what the server does.
  const { page: other, errors } = await open('', options);
  await signIn(other, 'guard');
  await other.getByText('SOS sent — waiting for the control centre').waitFor();
  await other.getByRole('tab', { name: 'Patrol' }).click();
  assert.equal(await count(other, /1\/2 · 50 %/), 1);
  await other.getByRole('tab', { name: 'Incident log' }).click();
  assert.equal(await count(other, 'Porte du local ouverte'), 1);
  await other.getByText('1 photos').waitFor();
  assert.deepEqual(errors, []);
});

/**
 * A locator's own `count` doesn't wait, so the first match is awaited; a text that never comes
 * fails by timeout instead of giving 0.
 */
async function count(page: Page, text: string | RegExp) {
  const found = page.getByText(text);
  await found.first().waitFor();
  return found.count();
}
