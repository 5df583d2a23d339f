import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { playerPage } from '@/fleet/shared/video/player_page';

import { useDemonstration } from './harness';

const open = useDemonstration();
const UNIT = '864000000799819';

/** The relay serves only what somebody has started. */
async function startCameras(page: Page) {
  const ask = async (params: Record<string, string | number>) =>
    (await page.request.get(new URL('/Helper', page.url()).href, { params })).json();
  const { token, accid, subid } = await ask({ sys: 'CheckAuth', auth_u: 'demo', auth_p: 'demo' });
  const own = { acc_token: token, acc_id: accid, acc_sid: subid };
  for (const camid of [1, 2]) await ask({ ...own, frm: 'Camera', task: 'start_streaming', id: 101, camid });
}

/** How wide the picture is after a second; 0 when the player has given up. */
async function play(page: Page, html: string) {
  const message = await page.evaluate(
    (source) =>
      new Promise((done) => {
        window.addEventListener('message', ({ data }) => done(data), { once: true });
        const bridge = 'window.ReactNativeWebView = { postMessage: (text) => parent.postMessage(text, "*") }';
        const frame = document.createElement('iframe');
        frame.setAttribute('sandbox', 'allow-scripts');
        frame.srcdoc = source.replace('<head>', `<head><script>${bridge}</script>`);
        document.body.replaceChildren(frame);
      }),
    html,
  );
  if (String(message).includes('"error"')) return 0;
  assert.equal(message, '{"type":"load"}');
  const seen = await page
    .frames()
    .at(-1)
    ?.waitForFunction(() => {
      const video = document.querySelector('video');
      if (video?.error) return 'failed';
      return video && video.currentTime > 1 && video.videoWidth;
    });
  const width = await seen?.jsonValue();
  return width === 'failed' ? 0 : width;
}

for (const [what, address, hasAudio] of [
  ['a live camera', `/video/live/2/${UNIT}.flv`, false],
  ['a live camera with sound', `/video/live/1/${UNIT}.flv`, true],
  ['a playlist', `/video/live/1/${UNIT}/index.m3u8`, false],
  ['a clip', '/static/users/captures/2026-01-15_08-10-11_101-1.mp4', false],
] as const) {
  test(`the player’s page plays ${what} in a frame of its own`, async () => {
    const { page } = await open('/demo');
    await startCameras(page);
    const html = await playerPage({ url: new URL(address, page.url()).href, muted: true, hasAudio, dar: null });
    // Chromium gives up on one live playlist in some seventy; whoever watches is then offered another try.
    const seen = (await play(page, html)) || (await play(page, html));
    assert.equal(seen, 480);
    await page.close();
  });
}
