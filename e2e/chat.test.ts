import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { signIn, useDemonstration } from './harness';

const open = useDemonstration('');

test('two users write to each other, send a photo and a voice note, and what is written offline arrives once', async () => {
  const [demo, dispatcher] = await Promise.all([join('demo', 8), join('dispatcher', 0)]);

  await write(demo, 'Le camion est-il rentré ?');
  await dispatcher.getByText('Le camion est-il rentré ?').waitFor();
  // The other one has it before them.
  await demo.getByLabel('Read').last().waitFor();

  await dispatcher.getByRole('button', { name: /^Actions: Le camion/ }).click();
  await dispatcher.getByRole('button', { name: 'Reply' }).click();
  await write(dispatcher, 'Oui, à 15 h');
  await demo.getByText('Oui, à 15 h').waitFor();
  assert.equal(await demo.getByText('Le camion est-il rentré ?').count(), 2);

  const [chooser] = await Promise.all([demo.waitForEvent('filechooser'), attach(demo)]);
  await chooser.setFiles('docs/home.png');
  await dispatcher.waitForFunction(
    `[...document.querySelectorAll('img')].some(({ src, naturalWidth }) => /home\.(png|jpg)$/.test(src) && naturalWidth)`,
  );

  await dispatcher.getByRole('button', { name: 'Voice message' }).click();
  // Long enough to be caught playing, and whichever second a busy page shows.
  await dispatcher.getByText(/^0:0[3-9]$/).waitFor();
  await dispatcher.getByRole('button', { name: 'Send' }).click();
  await demo.getByRole('button', { name: 'Play' }).last().click();
  await demo.getByRole('button', { name: 'Pause' }).waitFor();

  await demo.context().setOffline(true);
  await demo.evaluate('window.sockets.forEach((socket) => socket.close())');
  await write(demo, 'Écrit sans réseau');
  await demo.getByLabel('Waiting for a connection').waitFor();
  await demo.context().setOffline(false);
  await dispatcher.getByText('Écrit sans réseau').waitFor();
  assert.equal(await dispatcher.getByText('Écrit sans réseau').count(), 1);
  assert.equal(await demo.getByText('Écrit sans réseau').count(), 1);
});

/** Opens the conversation with another user of the same account. */
async function join(user: string, subuserid: number) {
  const params = encodeURIComponent(JSON.stringify({ userid: 100, subuserid }));
  const { page } = await open(`/?route=ChatConversation&params=${params}`);
  // An open socket outlasts the browser's own way of being offline.
  await page.evaluate(`{
    window.sockets = [];
    window.WebSocket = class extends WebSocket {
      constructor(...given) {
        super(...given);
        window.sockets.push(this);
      }
    };
  }`);
  await signIn(page, user);
  await page.getByText('online', { exact: true }).waitFor();
  return page;
}

async function write(page: Page, text: string) {
  await page.getByRole('textbox', { name: 'Type a message...' }).fill(text);
  await page.getByRole('button', { name: 'Send' }).click();
}

async function attach(page: Page) {
  await page.getByRole('button', { name: 'Attach a file' }).click();
  await page.getByRole('button', { name: 'Gallery' }).click();
}
