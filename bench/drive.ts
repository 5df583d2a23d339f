/**
 * One position of a drive, with 1000 zones of 50 corners and 5000 road signs: near the beginning, and after 10,000
 * points.
 */
import { runOverFakes } from './_over_fakes';

/** Milliseconds; and how much more a late point may cost, beyond the clock's noise. */
const LIMIT = { step: 2, ratio: 1.5, noise: 0.1 };

async function main() {
  const { early = Infinity, late = Infinity } = await runOverFakes('_drive_steps');
  const isGood = Math.max(early, late) < LIMIT.step && late < early * LIMIT.ratio + LIMIT.noise;
  console.log(
    `a position at point 100: ${early.toFixed(3)} ms, at point 10,000: ${late.toFixed(3)} ms (limit ${LIMIT.step})`,
  );
  process.exitCode = isGood ? 0 : 1;
}

void main();
