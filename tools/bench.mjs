/** npm run bench [name …]: measures what must stay fast; each file of bench/ prints its figures and fails past its limit. */
import { readdirSync } from 'node:fs';
import { buildWeb, chromium, giveUp, install, root, run } from './lib.mjs';

const all = readdirSync(`${root}/bench`).filter((name) => /\.tsx?$/.test(name) && !name.startsWith('_'));
const wanted = process.argv.slice(2);
const chosen = wanted.length ? all.filter((file) => wanted.some((name) => file.startsWith(name))) : all;
if (!chosen.length) giveUp(`No measurement is called "${wanted.join(' ')}". There are ${all.join(', ')}.`);

await install();
await buildWeb();
const browser = await chromium();
let failed = 0;
for (const file of chosen) {
  console.log(`\n── ${file} ──`);
  const { code } = await run(process.execPath, ['--import', 'tsx', `bench/${file}`], {
    show: true,
    env: { CHROMIUM: browser },
  });
  if (code !== 0) failed++;
}
process.exit(failed ? 1 : 0);
