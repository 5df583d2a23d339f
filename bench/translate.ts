/**
 * How soon a language is there once its file is read, and 100,000 translated texts, a third of them missing from the
 * table, as screens ask for them while they draw.
 */
import { readFileSync } from 'node:fs';
import { pair } from '../src/i18n/orders';
import keys from '../src/i18n/tables/keys.json';
import { translator } from '../src/i18n/translator';

const READY_LIMIT = 20;
const LOOKUPS = 100_000;
const LIMIT = 60;

const read = (name: string) => readFileSync(`src/i18n/tables/${name}.json`, 'utf8');
const files = ['keys', 'fr', 'orders/fr'].map(read);
/** The first one, before the engine has warmed up, is what a user waits for. */
const start = performance.now();
const [frenchKeys, texts, order] = files.map((text) => JSON.parse(text));
const french = translator(pair(frenchKeys, texts, order));
// In capitals it is no key, and has to be looked for among those of its length.
french('DRIVERS' as string);
const ready = performance.now() - start;
console.log(`French is ready ${ready.toFixed(1)} ms after its file`);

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
if (ready > READY_LIMIT) {
  console.error(`More than ${READY_LIMIT} ms: the first picture waits for it.`);
  process.exit(1);
}
if (!letters || best > LIMIT) {
  console.error(`More than ${LIMIT} ms: does a missing text walk over the table?`);
  process.exit(1);
}
