import { build, type Plugin } from 'esbuild';
import { spawnSync } from 'node:child_process';
import path from 'node:path';

import { root } from '../tools/lib.mjs';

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

/** Bundles a file of bench/ with the unit tests' stand-ins for the phone's abilities, runs it, and gives what it printed as JSON. */
export async function runOverFakes(name: string): Promise<Record<string, number>> {
  const outfile = path.join(root, `.cache/bench${name}.cjs`);
  await build({
    entryPoints: [path.join(root, `bench/${name}.ts`)],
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
  return JSON.parse(stdout) as Record<string, number>;
}
