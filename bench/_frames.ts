/** What a gesture costs the page in its worst frame. */
import type { Page } from 'playwright-core';

import { judge, longestTask } from './_live_fleet';

/** Milliseconds; a longer frame is felt under the finger. */
const FRAME = 50;
const ROUNDS = 3;

interface Rounds {
  /** Brings the page back to where the work begins; not measured. */
  before?: () => Promise<void>;
  /** How many times slower the processor is made. */
  slower?: number;
  limit?: number;
}

/**
 * Prints the longest frame during `work`, and fails the measurement past the limit. The best round counts: now and then
 * garbage is collected, or another program is in the way.
 */
export async function judgeFrames(page: Page, what: string, work: () => Promise<void>, rounds: Rounds = {}) {
  const { before, slower = 1, limit = FRAME } = rounds;
  const browser = page.context().browser()!;
  const devtools = await page.context().newCDPSession(page);
  const longest: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    await before?.();
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: slower });
    await browser.startTracing(page, { categories: ['toplevel'] });
    await work();
    longest.push(longestTask(await browser.stopTracing()));
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  }
  const slowed = slower > 1 ? `, ${slower} times slower` : '';
  judge(`longest frame while ${what}${slowed}`, Math.min(...longest), limit, ' ms');
}
