/**
 * Makes public/embedded: the pages of src/drive/pages, with the libraries and models that they need, as a phone and a browser
 * load them. Every build calls it; it takes no time when nothing changed. Run by itself, it says where they are.
 */
import { buildSync } from 'esbuild';
import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';

import { digest, once, root } from './lib.mjs';

const SOURCES = 'src/drive/pages';
const TARGET = 'public/embedded';

/** Just what the pages load, out of packages that hold much more. */
const LIBRARIES = {
  human: {
    from: '@vladmandic/human',
    files: ['dist/human.js', 'models/centernet.json', 'models/centernet.bin'],
  },
  face_mesh: {
    from: '@mediapipe/face_mesh',
    files: [
      'face_mesh.js',
      'face_mesh.binarypb',
      'face_mesh_solution_packed_assets.data',
      'face_mesh_solution_packed_assets_loader.js',
      'face_mesh_solution_simd_wasm_bin.js',
      'face_mesh_solution_simd_wasm_bin.wasm',
    ],
  },
  tensors: {
    from: '@tensorflow/tfjs-backend-wasm',
    files: ['dist/tfjs-backend-wasm.wasm', 'dist/tfjs-backend-wasm-simd.wasm'],
  },
  face_api: {
    from: '@vladmandic/face-api',
    files: [
      'dist/face-api.js',
      ...['tiny_face_detector', 'face_landmark_68', 'face_recognition'].flatMap((model) => [
        `model/${model}_model-weights_manifest.json`,
        `model/${model}_model.bin`,
      ]),
    ],
  },
};

const packageFile = (name, file) => path.join(root, 'node_modules', name, file);

/** The licences ask that their text goes with every copy. TensorFlow.js, inside two of the libraries, has Google's too. */
function licences() {
  const apache = readFileSync(packageFile('mpegts.js', 'LICENSE'), 'utf8');
  const own = Object.values(LIBRARIES).map(({ from }) => {
    const { version, license } = JSON.parse(readFileSync(packageFile(from, 'package.json'), 'utf8'));
    const text = existsSync(packageFile(from, 'LICENSE')) ? readFileSync(packageFile(from, 'LICENSE'), 'utf8') : '';
    return `${from} ${version}, ${license}\n\n${text}`;
  });
  const inside = 'TensorFlow.js, Copyright Google LLC, Apache-2.0: in human/human.js and face_api/face-api.js\n';
  const compiled = readFileSync(path.join(root, SOURCES, 'shared/xnnpack.LICENSE.txt'), 'utf8');
  return [...own, inside, `XNNPACK, in the files of tensors\n\n${compiled}`, `The Apache License\n\n${apache}`].join(
    `\n${'-'.repeat(80)}\n\n`,
  );
}

function make(folder) {
  const names = readdirSync(path.join(root, SOURCES)).filter((name) =>
    existsSync(path.join(root, SOURCES, name, `${name}.html`)),
  );
  buildSync({
    entryPoints: names.map((name) => ({ in: `${SOURCES}/${name}/${name}.ts`, out: name })),
    absWorkingDir: root,
    outdir: folder,
    bundle: true,
    format: 'iife',
    target: 'chrome80',
    charset: 'utf8',
    minify: true,
  });
  for (const name of names) cpSync(path.join(root, SOURCES, name, `${name}.html`), path.join(folder, `${name}.html`));
  cpSync(path.join(root, SOURCES, 'shared/page.css'), path.join(folder, 'page.css'));
  for (const [name, { from, files }] of Object.entries(LIBRARIES)) {
    for (const file of files) cpSync(packageFile(from, file), path.join(folder, name, path.basename(file)));
  }
  writeFileSync(path.join(folder, 'licences.txt'), licences());
}

export async function makeEmbeddedPages() {
  const key = digest([SOURCES, 'tools/embedded.mjs', 'package-lock.json']);
  await once('embedded', key, `${TARGET}/licences.txt`, () => {
    // Put in place at once: a build that runs at the same time never finds half of it.
    const fresh = path.join(root, '.cache', `embedded-${process.pid}`);
    mkdirSync(fresh, { recursive: true });
    make(fresh);
    rmSync(path.join(root, TARGET), { recursive: true, force: true });
    renameSync(fresh, path.join(root, TARGET));
  });
}

if (import.meta.filename === process.argv[1]) {
  await makeEmbeddedPages();
  console.log(`The embedded pages are in ${TARGET}.`);
}
