/**
 * Makes the pages that play video inside the application: the sources of src/fleet/shared/video/page and the player library in
 * one file each, as a web view takes them. Run it after a change of either; --check only says whether that was forgotten.
 */
import { buildSync } from 'esbuild';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';

import { giveUp, root } from './lib.mjs';

const source = path.join(root, 'src/fleet/shared/video/page');
const target = path.join(root, 'src/assets/player');
const library = path.join(root, 'node_modules/mpegts.js');
const check = process.argv.includes('--check');

/** The library's licences ask that their notices go with every copy. */
function playerLibrary() {
  const { version, license, author } = JSON.parse(readFileSync(`${library}/package.json`, 'utf8'));
  const notice = `/*! mpegts.js ${version}, Copyright ${author}, ${license}: http://www.apache.org/licenses/LICENSE-2.0 */\n`;
  const inner = readFileSync(`${library}/dist/mpegts.js.LICENSE.txt`, 'utf8');
  const code = readFileSync(`${library}/dist/mpegts.js`, 'utf8');
  return notice + inner + code.replace(/^\/\*! For license.*\n/, '').replace(/\n\/\/# sourceMappingURL.*\s*$/, '\n');
}

function script(name) {
  if (name === 'mpegts.js') return playerLibrary();
  const built = buildSync({
    entryPoints: [path.join(source, name)],
    absWorkingDir: root,
    bundle: true,
    write: false,
    format: 'iife',
    target: 'chrome61',
    charset: 'utf8',
    minifySyntax: true,
  });
  return built.outputFiles[0].text.replace(/^\s*\/\/ src\/.*\n/gm, '');
}

mkdirSync(target, { recursive: true });
for (const name of ['flv', 'direct']) {
  const html = readFileSync(path.join(source, `${name}.html`), 'utf8')
    .replace(/\n\s+/g, '\n')
    // The end of a script element inside a text of the script would end the script.
    .replace(/<script src="(.*?)">/g, (_, file) => `<script>\n${script(file).replace(/<\/(?=script)/gi, '<\\/')}`);
  const file = path.join(target, `${name}_page.json`);
  // In short lines, so that whoever searches the sources is not shown the whole library.
  const made = `${JSON.stringify({ html: html.match(/[^]{1,160}/g) }, null, 1)}\n`;
  if (!check) writeFileSync(file, made);
  else if (readFileSync(file, 'utf8') !== made) {
    giveUp(`${path.relative(root, file)} is older than its sources: run "node tools/player_page.mjs".`);
  }
}
const licence = path.join(target, 'mpegts.LICENSE.txt');
if (!check) writeFileSync(licence, readFileSync(`${library}/LICENSE`));
