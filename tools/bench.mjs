/** npm run bench [name …]: measures what must stay fast; each file of bench/ prints its figures and fails past its limit. */
import { readdirSync } from 'node:fs';
import { buildWeb, checkNode, chromium, install, root, run } from './lib.mjs';

checkNode();
await install();
await buildWeb();
const browser = await chromium();
const wanted = process.argv.slice(2);
let failed = 0;
for (const file of readdirSync(`${root}/bench`).filter((name) => /\.tsx?$/.test(name) && !name.startsWith('_'))) {
  if (wanted.length && !wanted.some((name) => file.startsWith(name))) continue;
  console.log(`\n── ${file} ──`);
  const { code } = await run(process.execPath, ['--import', 'tsx', `bench/${file}`], {
    show: true,
    env: { CHROMIUM: browser },
  });
  if (code !== 0) failed++;
}
process.exit(failed ? 1 : 0);
