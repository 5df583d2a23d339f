/**
 * npm test: everything that must hold before a change lands, on a fresh machine too. Steps that do not need each other
 * run side by side; what failed, and why, stands at the end.
 */
import { readdirSync } from 'node:fs';
import { bin, buildWeb, chromium, exportAndroid, install, root, run } from './lib.mjs';

const started = Date.now();
const results = [];
const seconds = (from) => `${((Date.now() - from) / 1000).toFixed(0)} s`;

async function step(name, work) {
  const from = Date.now();
  const { code, output } = await work();
  results.push({ name, ok: code === 0, output });
  console.log(`${code === 0 ? 'ok    ' : 'FAILED'}  ${name} (${seconds(from)})`);
}

await install();
const browser = await chromium();
await Promise.all([
  step('format', () => run(bin('prettier'), ['--check', '--log-level', 'warn', '.'])),
  step('lint', () => run(bin('eslint'), ['.'])),
  step('types', () => run(bin('tsc'), ['--noEmit', '-p', '.'])),
  step('unused code', () => run(bin('knip'), ['--no-progress'])),
  step('versions', () => run(process.execPath, ['tools/versions.mjs'])),
  step('build for the browser', async () => (await buildWeb(), { code: 0, output: '' })),
]);
await step('unit tests', () => run(bin('jest'), ['--ci', '--silent']));
await Promise.all([
  step('build for Android, fleet', () => exportAndroid('fleet')),
  step('build for Android, guard', () => exportAndroid('guard')),
]);
await step('walk of the Android bundles', () => run(process.execPath, ['tools/walk.mjs']));
// By name: in a folder Node looks for JavaScript alone. This reporter lists at the end what failed.
const journeys = readdirSync(`${root}/e2e`).filter((name) => name.endsWith('.test.ts'));
await step('journeys in the browser', () =>
  run(
    process.execPath,
    [
      ...['--import', 'tsx', '--test', '--test-concurrency=3', '--test-reporter=spec'],
      ...journeys.map((name) => `e2e/${name}`),
    ],
    { env: { CHROMIUM: browser } },
  ),
);

const failed = results.filter((result) => !result.ok);
for (const { name, output } of failed) console.log(`\n── ${name} ──\n${output.trim().slice(-6000)}`);
console.log(`\nTook ${seconds(started)}.`);
console.log(`${results.length - failed.length} passed, ${failed.length} failed`);
process.exit(failed.length ? 1 : 0);
