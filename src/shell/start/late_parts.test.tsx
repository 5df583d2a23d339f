/*
 * Mounts the update prompt under a fake clock and counts its manifest requests: none at 3900 ms,
 * one at 4100 ms, still one 10 s later.
 */
import { useDemoServer } from '@/core/testing';
import { show, wait } from '@/kit/testing';

import { UpdatePrompt } from './late_parts';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('updates are asked for once, 4 s after the start', async () => {
  const asked = () => server.asked(({ path }) => path === '/beta/manifest.json');
  await show(<UpdatePrompt />);
  await wait(3900);
  expect(asked()).toHaveLength(0);
  await wait(200);
  expect(asked()).toHaveLength(1);
  await wait(10_000);
  expect(asked()).toHaveLength(1);
});
