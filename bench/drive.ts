/**
 * One position of a drive, with 1000 zones of 50 corners and 5000 road signs: near the beginning, and after 10,000
 * points. The session is bundled with the stand-ins that the unit tests use for the phone's abilities.
 */
import { build, type Plugin } from 'esbuild';
import { spawnSync } from 'node:child_process';
import path from 'node:path';

import { root } from '../tools/lib.mjs';

/** Milliseconds; and how much more a late point may cost, beyond the clock's noise. */
const LIMIT = { step: 2, ratio: 1.5, noise: 0.1 };

/** What only draws: nothing of it runs here, but modules take names from it when they load. */
const withoutViews: Plugin = {
  name: 'without views',
  setup(builder) {
    builder.onResolve({ filter: /^(react-native|expo|@react-native|@react-navigation)/ }, ({ path: name }) => ({
      path: name,
      namespace: 'views',
    }));
    builder.onLoad({ filter: /.*/, namespace: 'views' }, () => ({
      contents: `const made = new Proxy(function () {}, {
        get: (_, name) => (name === Symbol.toPrimitive ? () => 0 : made),
        getPrototypeOf: () => made,
        apply: () => made,
        construct: () => made,
      });
      module.exports = made;`,
    }));
  },
};

async function main() {
  const outfile = path.join(root, '.cache/bench_drive.cjs');
  await build({
    entryPoints: [path.join(root, 'bench/_drive_steps.ts')],
    outfile,
    bundle: true,
    platform: 'node',
    jsx: 'automatic',
    logLevel: 'error',
    loader: { '.ttf': 'empty', '.wav': 'empty', '.jpg': 'empty' },
    resolveExtensions: ['.fake.ts', '.fake.tsx', '.ts', '.tsx', '.js', '.json'],
    define: { __DEV__: 'false' },
    plugins: [withoutViews],
  });
  const { stdout, stderr, status } = spawnSync(process.execPath, [outfile], { encoding: 'utf8' });
  if (status !== 0) throw new Error(stderr);
  const { early, late } = JSON.parse(stdout) as { early: number; late: number };
  const isGood = Math.max(early, late) < LIMIT.step && late < early * LIMIT.ratio + LIMIT.noise;
  console.log(
    `a position at point 100: ${early.toFixed(3)} ms, at point 10,000: ${late.toFixed(3)} ms (limit ${LIMIT.step})`,
  );
  process.exitCode = isGood ? 0 : 1;
}

void main();
