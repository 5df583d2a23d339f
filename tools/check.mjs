/** npm run check: format, lint, types and the tests of what changed since the last commit, in seconds. */
import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { bin, install, root, run } from './lib.mjs';

await install();
const git = (...args) => execFileSync('git', args, { cwd: root, encoding: 'utf8' }).split('\n');
const changed = [...git('diff', '--name-only', 'HEAD'), ...git('ls-files', '-o', '--exclude-standard')]
  .filter((name) => /\.(tsx?|mjs|js)$/.test(name) && existsSync(`${root}/${name}`))
  .filter((name) => !/^src\/(i18n\/tables|assets)\//.test(name));

const steps = [run(bin('tsc'), ['--noEmit', '--incremental', '--tsBuildInfoFile', '.cache/types', '-p', '.'])];
if (changed.length) {
  steps.push(run(bin('prettier'), ['--check', '--log-level', 'warn', ...changed]));
  steps.push(run(bin('eslint'), ['--cache', '--cache-location', '.cache/eslint', ...changed]));
  steps.push(run(bin('jest'), ['--passWithNoTests', '--silent', '--findRelatedTests', ...changed]));
}
let failed = false;
for (const { code, output } of await Promise.all(steps)) {
  if (code === 0) continue;
  failed = true;
  console.log(output.trim());
}
console.log(failed ? 'Something needs mending.' : 'All well.');
process.exit(failed ? 1 : 0);
