import assert from 'node:assert/strict';
import { readFile } from 'node:fs/promises';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { pause, signIn, useDemonstration } from './harness';

const open = useDemonstration();

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

const CLIP = /^Play: /;

test('an owner narrows the uploads, looks at a picture, plays and saves a ".ts" clip, and deletes it', async () => {
  const { page, errors } = await open(`/?route=CameraFiles&params=${encodeURIComponent('{"vindex":101}')}`);
  // Three of the server's files, so that the rows are alike at any hour. The newest: the oldest are about to expire.
  let clip: Item | undefined;
  let three: Item[] = [];
  await page.route(/\/files\/list\//, async (route) => {
    const { items } = (await (await route.fetch()).json()) as { items: Item[] };
    items.reverse();
    if (!clip) {
      clip = items.find(({ name }) => name.endsWith('.ts'));
      const picture = items.find(
        ({ is_image, event, mtime }) => is_image && event?.category === clip?.event?.category && mtime !== clip?.mtime,
      );
      const other = items.find(({ is_video, event }) => is_video && event && event.category !== clip?.event?.category);
      three = [clip, picture, other].filter((item) => item !== undefined);
    }
    const kept = items.filter(({ path }) => three.some((item) => item.path === path));
    await route.fulfill({ json: { success: true, items: kept } });
  });
  // The main server lacks some files. Here it has none, so that the picture always comes from the storage.
  await page.route(/\/media\/db\//, (route) => route.fulfill({ body: 'No picture' }));
  await signIn(page);
  await button(page, CLIP).nth(1).waitFor();

  await button(page, 'Filter by event type').click();
  await page.getByRole('switch', { name: `${clip?.event?.category_label}: 2` }).click();
  await button(page, 'Close').click();
  await button(page, CLIP).nth(1).waitFor({ state: 'detached' });

  await button(page, /^Show picture: /).click();
  await page.waitForFunction(() => document.querySelector<HTMLImageElement>('[role=dialog] img')?.naturalWidth);
  await button(page, 'Close').click();

  const name = (await button(page, CLIP).getAttribute('aria-label'))?.replace(/^Play: | \S+ KB$/g, '');
  await button(page, CLIP).click();
  await page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0.5);
  const [download] = await Promise.all([page.waitForEvent('download'), button(page, 'Download').click()]);
  const bytes = await readFile(await download.path());
  assert.equal(download.suggestedFilename(), clip?.name.replace(/ts$/, 'mp4'));
  assert.deepEqual([bytes.indexOf('ftyp'), bytes.includes('moov'), bytes.includes('mdat')], [4, true, true]);
  // The key closes what is uppermost, and the focus goes back to where the clip was opened.
  await page.getByRole('dialog').filter({ hasText: 'Saved to gallery' }).waitFor();
  await page.keyboard.press('Escape');
  await page.getByText('Saved to gallery').waitFor({ state: 'detached' });
  assert.equal(await page.locator('video').count(), 1);
  await page.keyboard.press('Escape');
  await button(page, CLIP).and(page.locator(':focus')).waitFor();

  await button(page, `Actions: ${name}`).click();
  await button(page, `Delete: ${name}`).click();
  await button(page, 'Delete').click();
  await button(page, CLIP).waitFor({ state: 'detached' });
  const [listed] = await Promise.all([page.waitForResponse(/\/files\/list\//), button(page, 'Refresh').click()]);
  assert.ok(!(await listed.text()).includes(clip?.name ?? ''));
  assert.deepEqual(errors, []);
});

test('a snapshot that was just asked for is in the gallery, however young its last listing is', async () => {
  const { page } = await open(`/?route=CameraFiles&params=${encodeURIComponent('{"vindex":101}')}`);
  const tab = (name: string) => page.getByRole('tab', { name }).last();
  await signIn(page);
  await button(page, CLIP).first().waitFor();
  await tab('Live').click();
  const before = await filesWithoutEvent(page);
  await button(page, 'Photo').click();
  await button(page, 'OK').click();
  let taken: string | undefined;
  for (const end = Date.now() + 60_000; !taken; await pause(500)) {
    assert.ok(Date.now() < end, 'the unit sends the snapshot');
    taken = (await filesWithoutEvent(page)).find((name) => !before.includes(name));
  }

  await tab('Medias').click();
  await button(page, new RegExp(`^Show picture: ${taken}`)).click();
  const [download] = await Promise.all([page.waitForEvent('download'), button(page, 'Download').click()]);
  const bytes = await readFile(await download.path());
  assert.deepEqual([download.suggestedFilename().slice(-4), bytes.indexOf('PNG')], ['.png', 1]);
});

async function filesWithoutEvent(page: Page) {
  const reply = await page.request.get(new URL('/dashcam/api/files/list/100?recursive=true', page.url()).href);
  const { items } = (await reply.json()) as { items: Item[] };
  return items.filter(({ is_image, event }) => is_image && !event).map(({ name }) => name);
}

interface Item {
  path: string;
  name: string;
  mtime: string;
  is_video: boolean;
  is_image: boolean;
  event?: { category: string; category_label: string };
}
