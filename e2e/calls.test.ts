import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { answer, pause, signIn, useDemonstration } from './harness';

const open = useDemonstration('');

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('two users call each other, and after every call microphone and camera are off', async () => {
  const [demo, dispatcher] = await Promise.all([join('demo', 8), join('dispatcher', 0)]);
  const both = [demo, dispatcher];
  const talking = () =>
    Promise.all(
      both.map((page) =>
        page
          .getByText(/^\d\d:\d\d$/)
          .last()
          .waitFor(),
      ),
    );

  await button(demo, 'Voice call').click();
  await take(dispatcher, 'Accept');
  await talking();
  await button(dispatcher, 'Hang up').click();
  assert.deepEqual(await Promise.all(both.map(opened)), ['audio ended', 'audio ended']);

  await button(dispatcher, 'Video call').click();
  await take(demo, 'Accept');
  await talking();
  // The other's picture lies below the own one.
  await Promise.all(
    both.map((page) =>
      page.waitForFunction(
        `document.querySelector('[role=dialog] video').getVideoPlaybackQuality().totalVideoFrames > 9`,
      ),
    ),
  );
  await button(dispatcher, 'Hang up').click();
  const ended = 'audio ended, audio ended, video ended';
  assert.deepEqual(await Promise.all(both.map(opened)), [ended, ended]);

  await button(demo, 'Video call').click();
  await take(dispatcher, 'Reject');
  assert.deepEqual(await Promise.all(both.map(opened)), [`${ended}, audio ended, video ended`, ended]);

  await demo.evaluate(`navigator.mediaDevices.getUserMedia = () => Promise.reject(new Error('Refused'))`);
  await button(demo, 'Voice call').click();
  await answer(demo, 'Call not available', 'OK');
});

/** Opens the conversation with another user of the same account, ready for calls. */
async function join(user: string, subuserid: number) {
  const params = encodeURIComponent(JSON.stringify({ userid: 100, subuserid }));
  const { page } = await open(`/?route=ChatConversation&params=${params}`);
  await page.evaluate(`{
    window.opened = [];
    const devices = navigator.mediaDevices;
    const getUserMedia = devices.getUserMedia.bind(devices);
    devices.getUserMedia = async (wanted) => {
      const stream = await getUserMedia(wanted);
      window.opened.push(...stream.getTracks());
      return stream;
    };
  }`);
  await signIn(page, user);
  await page.getByText('online', { exact: true }).waitFor();
  await page.waitForFunction(
    `performance.getEntriesByType('resource').some(({ name }) => name.includes('call_overlay'))`,
  );
  return page;
}

async function take(page: Page, name: 'Accept' | 'Reject') {
  await button(page, name).waitFor();
  // A touch within 400 ms is taken for one that was meant for what the call has covered.
  await pause(450);
  await button(page, name).click();
}

/** Everything that was opened on this side, once the call's window has closed. */
async function opened(page: Page) {
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  // The line stays busy for another 300 ms.
  await pause(1000);
  return page.evaluate<string>(`opened.map(({ kind, readyState }) => kind + ' ' + readyState).join(', ')`);
}
