/*
 * Drives the administration pages in a browser, with a second user signed in beside the first
 * where one's doings must show, or be refused, to another. The first test follows a single tracker
 * through a disconnection, a status command and a photo, and checks that one socket serves the
 * whole visit. The second checks the limits of a partner and of an assistant. Both end by
 * asserting that the pages reported no errors.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page, WebSocket } from 'playwright-core';

import { answer, button, press, shows, signIn, type, useDemonstration } from './harness';

const open = useDemonstration();

const TRACKER = 'LT 101 AA CAM';

/**
 * Tabs that are in the page but hidden are passed over, so that one name finds the tab on show.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).filter({ visible: true });
const link = (route: string, params: object) => `/?route=${route}&params=${encodeURIComponent(JSON.stringify(params))}`;

/** Every administration socket that the page opens from now on. */
function watchSockets(page: Page) {
  // The list is returned while still empty and fills as sockets open, so callers must look at it
  // later and not copy it.
  const sockets: WebSocket[] = [];
  page.on('websocket', (socket) => {
    if (socket.url().endsWith('/ws/WebClient')) sockets.push(socket);
  });
  return sockets;
}

test('an operator follows a customer’s tracker, commands it, and the photo he takes reaches the customer', async () => {
  const { page, errors } = await open('/?route=Plugins');
  // Has to come before signing in, or a socket opened by then would be missed.
  const sockets = watchSockets(page);
  await signIn(page, 'admin');
  await press(page, 'Monitoring');
  await type(page, 'Search customer', 'demo fleet');
  await press(page, /^Demo Fleet #100/);
  await type(page, 'Search plate, serial or owner…', '101 aa');
  await page.getByRole('switch', { name: 'Online' }).click();
  // Anchored at the start, so that the row itself is found and not its "Actions: …" button.
  const row = button(page, new RegExp(`^${TRACKER}`));
  await press(page, `Actions: ${TRACKER}`);
  await press(page, `Disconnect: ${TRACKER}`);
  await answer(page, 'Close the GPRS link for this device?', 'Disconnect');
  await row.waitFor({ state: 'detached' });
  // It dials in again by itself; meanwhile its owner opens his own view of it.
  const customer = await open(link('DeviceDiagnostic', { vindex: 101 }));
  await signIn(customer.page);
  // Seen before the photo is taken, this shows that the customer's page did not have it already.
  await shows(customer.page, 'No media returned yet');
  // The click waits until the row is back in the list.
  await row.click();
  await type(page, 'Command for this device…', 'status');
  await press(page, 'GPRS');
  await shows(page, /^101\|\+OK ACC=\d GPS=A/);
  await tab(page, 'Diagnostic').click();
  await shows(page, 'GPS-DLA-1');

  await tab(page, 'Live').click();
  await press(page, `Actions: ${TRACKER}`);
  await press(page, `More: ${TRACKER}`);
  await press(page, /^PHOTO/);
  await press(page, /^Send: PHOTO/);
  const taken = page.getByText(/^UCM PHOTO 101 \+OK shot taken/).last();
  await taken.waitFor();
  // The photo's name is the last word of the answer, the run of characters after the final space.
  const [photo] = /\S+$/.exec(await taken.innerText())!;
  await shows(customer.page, photo);

  assert.equal(sockets.length, 1);
  // Going back from the tracker to the list must leave the socket open; only leaving the list
  // closes it.
  await press(page, 'Back');
  await tab(page, 'Live').waitFor();
  assert.equal(sockets[0]!.isClosed(), false);
  // The wait starts before the press, since a socket that closed in between would never be
  // noticed.
  const closed = sockets[0]!.waitForEvent('close');
  await press(page, 'Back');
  await closed;
  assert.equal(sockets.length, 1);
  assert.deepEqual([...errors, ...customer.errors], []);
});

test('a partner sees his clients alone, and who may only look at some vehicles commands none', async () => {
  const { page, errors } = await open('/?route=MonitoringAccounts');
  await signIn(page, 'partner');
  await type(page, 'Search customer', 'fleet');
  await button(page, /^Demo Fleet #100/).waitFor();
  // count() doesn't wait, so the absence means something only because the row above has already
  // appeared.
  assert.equal(await button(page, /^Large Fleet/).count(), 0);
  assert.equal(await button(page, 'Filter by partner account').count(), 0);
  await press(page, /^Demo Fleet/);
  await button(page, new RegExp(`^${TRACKER}`)).waitFor();
  assert.equal(await tab(page, 'Diagnostic').count(), 0);
  // Whoever comes back to the list finds his place in it.
  const first = page.getByRole('button', { name: /^Actions: / }).first();
  // The wheel turns whatever lies under the pointer, so the pointer has to be over the list first.
  await first.hover();
  await page.mouse.wheel(0, 400);
  await page.waitForTimeout(500);
  const place = await first.boundingBox();
  await tab(page, 'Console').click();
  await tab(page, 'Live').click();
  // A negative y means that the first row has been scrolled out above the window. Without this,
  // the equal places below would also hold for a list that never moved.
  assert.ok(place!.y < 0);
  assert.deepEqual(await first.boundingBox(), place);
  await tab(page, 'Console').click();
  await press(page, 'Commands');
  const countAll = page.getByRole('radio', { name: '[COUNT] Comptes connectés' });
  await countAll.waitFor();
  assert.equal(await page.getByRole('radio', { name: '[REBOOT_ALL] Tous les devices' }).count(), 0);
  await countAll.click();
  await shows(page, /^\[COUNT\] #100 Demo Fleet: \d+ \/ 60$/);
  // The link begins with a slash, so only the origin of the current address is kept.
  await page.goto(new URL(link('Monitoring', { accountId: 500 }), page.url()).href);
  await shows(page, 'No connected device');
  await tab(page, 'Console').click();
  await shows(page, 'ERROR: account #500 is not yours');

  const assistant = await open(link('Monitoring', { accountId: 100 }));
  await signIn(assistant.page, 'assistant');
  await press(assistant.page, new RegExp(`^${TRACKER}`));
  await type(assistant.page, 'Command for this device…', 'status');
  await press(assistant.page, 'GPRS');
  // He can open the tracker, and the refusal comes only as the answer to his command.
  await shows(assistant.page, '101|ERROR: you may not send commands');
  await assistant.page.goto(new URL(link('DeviceDiagnostic', { vindex: 103 }), page.url()).href);
  await shows(assistant.page, 'UCM Error: unknown device 103');
  assert.deepEqual([...errors, ...assistant.errors], []);
});
