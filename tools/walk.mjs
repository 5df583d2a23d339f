/** npm run walk [ROUTE …]: runs the Android bundles without a phone, through every route or through those named. */
import { readdirSync } from 'node:fs';
import { androidScript, install, root, run } from './lib.mjs';

const routes = process.argv.slice(2);
const tests = routes.length
  ? ['walk.test.ts']
  : readdirSync(`${root}/e2e/phone`).filter((name) => name.endsWith('.test.ts'));

await install();
await Promise.all(['fleet', 'guard'].map(androidScript));
const { code } = await run(
  process.execPath,
  ['--import', 'tsx', '--test', '--test-reporter=spec', ...tests.map((name) => `e2e/phone/${name}`)],
  { show: true, env: { ROUTES: routes.join(' ') } },
);
process.exit(code);
