/**
 * npm run check: format, lint, types and the tests of what changed since the last commit. Each says at once how it went:
 * the tests take minutes when much depends on the change.
 */
import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { bin, install, root, run } from './lib.mjs';

await install();
const git = (...args) => execFileSync('git', args, { cwd: root, encoding: 'utf8' }).split('\n');
const changed = [...git('diff', '--name-only', 'HEAD'), ...git('ls-files', '-o', '--exclude-standard')]
  .filter((name) => /\.(tsx?|mjs|js)$/.test(name) && existsSync(`${root}/${name}`))
  .filter((name) => !/^src\/(i18n\/tables|assets)\//.test(name));

let failed = false;
async function step(name, command, args) {
  const { code, output } = await run(bin(command), args);
  if (code !== 0) failed = true;
  console.log(code === 0 ? `ok      ${name}` : `FAILED  ${name}\n${output.trim()}`);
}

const steps = [step('types', 'tsc', ['--noEmit', '--incremental', '--tsBuildInfoFile', '.cache/types', '-p', '.'])];
if (changed.length) {
  steps.push(step('format', 'prettier', ['--check', '--log-level', 'warn', ...changed]));
  steps.push(step('lint', 'eslint', ['--cache', '--cache-location', '.cache/eslint', ...changed]));
  // Half of all tests ask the demonstration server. After a change there its own run; "npm test" runs the others.
  const isDemo = (name) => name.startsWith('demo_server/');
  const others = changed.filter((name) => !isDemo(name));
  if (others.length) {
    steps.push(step('tests', 'jest', ['--passWithNoTests', '--silent', '--findRelatedTests', ...others]));
  }
  if (changed.some(isDemo)) steps.push(step('tests of the demonstration', 'jest', ['--silent', 'demo_server/']));
}
await Promise.all(steps);
if (!changed.length) console.log('No code to test has changed since the last commit: no test was run.');
console.log(failed ? 'Something needs mending.' : 'All well.');
process.exit(failed ? 1 : 0);
