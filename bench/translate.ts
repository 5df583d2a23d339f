/** 100,000 translated texts, a third of them missing from the table, as screens ask for them while they draw. */
import keys from '../src/i18n/tables/keys.json';
import { translator } from '../src/i18n/translator';

const LOOKUPS = 100_000;
const LIMIT = 60;

const t = translator(new Map(keys.map((key, position) => [key, `text ${position}`])));
const asked = keys.flatMap((key) => [key, key.toUpperCase(), `${key}, unknown`]);
let letters = 0;
const run = () => {
  const start = performance.now();
  for (let count = 0; count < LOOKUPS; count++) letters += t(asked[count % asked.length]).length;
  return performance.now() - start;
};

const first = run();
const best = Math.min(run(), run(), run());
console.log(
  `${LOOKUPS} lookups in a table of ${keys.length}: first ${first.toFixed(1)} ms, then ${best.toFixed(1)} ms`,
);
if (!letters || best > LIMIT) {
  console.error(`More than ${LIMIT} ms: does a missing text walk over the table?`);
  process.exit(1);
}
