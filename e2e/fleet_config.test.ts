/*
 * Creates things as an owner would and looks for them again on other screens or after a fresh
 * load. The first journey draws a zone by pressing points of a map and then hunts for it on the
 * live map. The second makes a rule, a driver and a sub-user in turn. Within a journey the page
 * signs in once and stays signed in across `goto`, since its browser context remains the same.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { answer, button, pause, signIn, type, useDemonstration } from './harness';

const open = useDemonstration();

/** Where the live map shows the town when it opens. */
const TOWN = [128, 352] as const;

test('an owner draws a zone and finds it on the live map', async () => {
  const { page, errors } = await open('/?route=GeozoneCreate');
  await signIn(page);
  const map = page.getByRole('region', { name: 'Map' }).first();
  await map.waitFor();
  const { x, y, width, height } = (await map.boundingBox())!;
  // Fractions of the map's box become pixels of the page: `at(0.5, 0.5)` is its centre.
  const at = (right: number, down: number) => [x + right * width, y + down * height] as const;
  const drawn = (count: number) => page.getByText(`${count} vertices`);
  // A map that is still being drawn takes no press.
  for (let tries = 0; tries < 20 && (await drawn(0).count()); tries++) {
    await page.mouse.click(...at(0.1, 0.2));
    await pause(1000);
  }
  // One vertex stands already, so the corner at index 0 makes 2 and the last one makes 4. Waiting
  // for each number keeps the presses from running ahead of the map.
  for (const [index, corner] of [at(0.9, 0.2), at(0.5, 0.5), at(0.5, 0.9)].entries()) {
    await page.mouse.click(...corner);
    await drawn(index + 2).waitFor();
  }
  // The third corner goes to the right; letting it go is no press on the map.
  await page.mouse.move(...at(0.5, 0.5));
  await page.mouse.down();
  // Moving in steps sends several mouse moves with the button down, as a real drag does.
  await page.mouse.move(...at(0.7, 0.6), { steps: 5 });
  await page.mouse.move(...at(0.9, 0.8), { steps: 5 });
  await page.mouse.up();
  await drawn(4).waitFor();
  await button(page, 'Continue').click();
  await type(page, 'Name', 'Whole town');
  await button(page, 'Save').click();
  await answer(page, 'Geozone created.', 'OK');

  await page.goto(new URL('/?route=Map', page.url()).href);
  await button(page, 'Geozones').click();
  const town = page.getByText('Whole town', { exact: true });
  await page.mouse.move(...TOWN);
  // Closer each time; a press may meet a vehicle or a smaller zone.
  for (let tries = 0; tries < 12 && !(await town.count()); tries++) {
    await page.mouse.wheel(0, -150);
    await pause(900);
    // The press wanders over six points before it repeats: try 0 lands on 128, 352, try 1 on 153,
    // 377 and try 2 on 178, 352.
    await page.mouse.click(TOWN[0] + (tries % 3) * 25, TOWN[1] + (tries % 2) * 25);
    await pause(300);
  }
  await town.waitFor();
  assert.deepEqual(errors, []);
});

test('a rule, a driver and a sub-user are made, changed, and found after a reload', async () => {
  const { page, errors } = await open('/?route=SecurityRules');
  await signIn(page);
  const visit = (route: string) => page.goto(new URL(`/?route=${route}`, page.url()).href);

  await button(page, 'Add').click();
  await type(page, 'Rule Name', 'Night');
  await page.getByRole('radio', { name: 'Anywhere (no Geofence)' }).click();
  await button(page, 'Save').click();
  const isOn = page.getByRole('switch', { name: /Night/ });
  await isOn.click();
  // A switch must be seen off before the page is left; the one for SMS is passed over, as it would
  // satisfy the wait by itself if it is off.
  await page.locator('[role=switch][aria-checked=false]', { hasNotText: 'Send SMS' }).first().waitFor();
  await visit('SecurityRules');
  await isOn.waitFor();
  assert.equal(await isOn.getAttribute('aria-checked'), 'false');

  await visit('DriversList');
  await button(page, 'Add').click();
  await type(page, 'Driver name', 'Amina Bell');
  await button(page, /^Drivers Groups: /).click();
  await page.getByRole('radio').filter({ visible: true }).last().click();
  await type(page, 'Mobile phone', '+237 600 000 001');
  await button(page, 'Create driver').click();
  await type(page, 'Search a driver...', 'amina');
  await button(page, /^Amina Bell/).waitFor();

  await visit('SubUsers');
  await button(page, 'Add').click();
  await type(page, 'Full name', 'Night desk');
  await type(page, 'Username', 'night');
  await type(page, 'Password', 'n1ght');
  await button(page, 'Save').click();
  await button(page, /Night desk/).waitFor();
  // A new load builds the list again from what was saved, not from the page's memory.
  await visit('SubUsers');
  await button(page, /Night desk/).waitFor();
  assert.deepEqual(errors, []);
});
