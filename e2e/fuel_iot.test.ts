/*
 * Follows settings from the screen where they are made to the one where they take effect. A
 * partner's channel settings are read back by the client in a session of his own, and a new rule
 * is set off by a simulated accessory and looked up in the journal. In both journeys the first
 * half must be saved before the second can find it.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { answer, button, shows, signIn, type, useDemonstration } from './harness';

const open = useDemonstration();

test('a partner configures a vehicle of a client, who finds it so', async () => {
  const { page, errors } = await open('/?route=IotMenu');
  await signIn(page, 'partner');
  await button(page, /^Working on: /).click();
  await type(page, 'Search...', 'levant');
  await page.getByRole('radio', { name: 'Transports du Levant' }).click();
  await button(page, /^Fleet status/).click();
  const cards = page.getByRole('button', { name: /Equipped/ }).filter({ visible: true });
  // The first equipped vehicle will do, so its plate, in the form of LT 101 AA, is read off the
  // card and leads the client to the same one.
  const plate = /[A-Z]{2} \d+ [A-Z]{2}/.exec(await cards.first().innerText())![0];
  await cards.first().click();
  await type(page, 'Channel 1', 'AIN7');
  // Typed with a comma, the number must come back to the client as 1.25.
  await type(page, 'Coefficient 1', '1,25');
  await button(page, 'Save').click();
  await answer(page, 'Saved.', 'OK');
  assert.deepEqual(errors, []);

  // A second context has its own storage, so the client signs in while the partner's page stays
  // open.
  const client = await open('/?route=IotFleetStatus');
  await signIn(client.page, 'client1');
  await client.page.getByRole('button', { name: new RegExp(`^${plate}`) }).click();
  await client.page.getByLabel('Channel 1', { exact: true }).waitFor();
  assert.equal(await client.page.getByLabel('Channel 1', { exact: true }).inputValue(), 'AIN7');
  assert.equal(await client.page.getByLabel('Coefficient 1', { exact: true }).inputValue(), '1.25');
  assert.deepEqual(client.errors, []);
});

test('an accessory is simulated, raises an event, and the rule that waits for it shows in the journal', async () => {
  const { page, errors } = await open('/?route=IotRules');
  await signIn(page);
  await button(page, 'Add').click();
  await type(page, 'Name', 'Cold chain');
  await type(page, 'Model', 'N3 Cold');
  await button(page, /^Action: /).click();
  await page.getByRole('radio', { name: /^Send an SMS/ }).click();
  await type(page, 'Parameters', 'to=237600000001\ntext=The cold chain is broken');
  await button(page, 'Save').click();
  await button(page, /^Cold chain/).waitFor();

  // The screen takes its parameters as JSON in the address; encoding keeps the quotes and braces
  // from breaking the query.
  const params = encodeURIComponent(JSON.stringify({ vindex: 106, key: '106.sim' }));
  await page.goto(new URL(`/?route=IotObject&params=${params}`, page.url()).href);
  await page.getByRole('radio', { name: /^Events/ }).click();
  await button(page, /^Emit: /).click();
  await button(page, 'Emit').click();
  await answer(page, 'Command sent.', 'OK');

  await page.goto(new URL('/?route=IotJournal', page.url()).href);
  // The real accessories of this model report by the clock, and set the rule off as well.
  await shows(page, 'SMS to 237600000001: The cold chain is broken');
  assert.deepEqual(errors, []);
});
