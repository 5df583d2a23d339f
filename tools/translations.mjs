/**
 * node tools/translations.mjs                 texts that screens show and the shared keys lack
 * node tools/translations.mjs --add [TEXT …]  adds them, or those named, at the end of the keys
 * node tools/translations.mjs fr              shown texts that a language has no translation for
 * node tools/translations.mjs fr FILE         takes over a JSON record of English texts and their translations
 */
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import ts from 'typescript';
import { giveUp, root } from './lib.mjs';

const tables = path.join(root, 'src/i18n/tables');
/** What a record or a screen block holds under these names is translated where it is shown. */
const TRANSLATED = new Set(['label', 'desc', 'hint', 'header', 'error']);
/** Texts that are the same in every language, and never looked up. */
const FIXED = JSON.parse(readFileSync(path.join(root, 'tools/fixed_texts.json'), 'utf8'));
/** Pages for developers are in English alone. */
const SKIPPED = /\.(test|fake)\.tsx?$|[\\/]shell[\\/]gallery[\\/]|[\\/]i18n[\\/]/;

const readTable = (name) => JSON.parse(readFileSync(path.join(tables, `${name}.json`), 'utf8'));
/** One entry a line, so that a change shows as the lines that changed. */
const writeTable = (name, entries) =>
  writeFileSync(
    path.join(tables, `${name}.json`),
    `[\n${entries.map((entry) => JSON.stringify(entry)).join(',\n')}\n]\n`,
  );

/** The texts that an expression can have: `t(open ? 'Close' : 'Open')` has two. */
function* textsOf(node) {
  if (ts.isStringLiteralLike(node)) yield node.text;
  else if (ts.isConditionalExpression(node)) {
    yield* textsOf(node.whenTrue);
    yield* textsOf(node.whenFalse);
  } else if (ts.isBinaryExpression(node)) {
    yield* textsOf(node.left);
    yield* textsOf(node.right);
  } else if (ts.isParenthesizedExpression(node) || ts.isJsxExpression(node)) {
    if (node.expression) yield* textsOf(node.expression);
  }
}

function shownTexts() {
  const texts = new Set();
  const add = (node) => {
    for (const text of textsOf(node)) if (/\p{L}{2}/u.test(text) && !text.startsWith('#')) texts.add(text);
  };
  const visit = (node) => {
    if (ts.isCallExpression(node) && /^(\w+\.)?(t|small)$/.test(node.expression.getText()) && node.arguments[0]) {
      add(node.arguments[0]);
    } else if (ts.isPropertyAssignment(node) && TRANSLATED.has(node.name.getText())) add(node.initializer);
    else if (ts.isJsxAttribute(node) && TRANSLATED.has(node.name.getText()) && node.initializer) add(node.initializer);
    ts.forEachChild(node, visit);
  };
  for (const name of readdirSync(path.join(root, 'src'), { recursive: true }).sort()) {
    if (!/\.tsx?$/.test(name) || SKIPPED.test(`/${name}`)) continue;
    const file = path.join(root, 'src', name);
    visit(ts.createSourceFile(file, readFileSync(file, 'utf8'), ts.ScriptTarget.Latest, true, ts.ScriptKind.TSX));
  }
  return texts;
}

const [code, file, ...more] = process.argv.slice(2);
const keys = readTable('keys');
const shown = shownTexts();
// A text that differs from a key only in case is answered by that key.
const answered = new Set([...keys, ...FIXED].map((text) => text.toLowerCase()));
const unknown = [...shown].filter((text) => !answered.has(text.toLowerCase()));

if (code === '--add') {
  const added = file ? unknown.filter((text) => [file, ...more].includes(text)) : unknown;
  writeTable('keys', [...keys, ...added]);
  console.log(`${added.length} texts added.`);
} else if (!code) {
  for (const text of unknown) console.log(text);
  console.log(`\n${unknown.length} of ${shown.size} shown texts are no keys yet.`);
} else {
  if (!existsSync(path.join(tables, `${code}.json`))) giveUp(`There is no table "${code}".`);
  const values = readTable(code);
  if (file) {
    const given = JSON.parse(readFileSync(file, 'utf8'));
    const strange = Object.keys(given).filter((key) => !keys.includes(key));
    if (strange.length) giveUp(`No keys, and not taken over; run with --add first:\n${strange.join('\n')}`);
    writeTable(
      code,
      keys.map((key, position) => given[key] ?? values[position] ?? null),
    );
  }
  const now = readTable(code);
  const translated = new Set(keys.filter((_, position) => now[position]).map((key) => key.toLowerCase()));
  const missing = [...shown].filter((text) => !FIXED.includes(text) && !translated.has(text.toLowerCase()));
  for (const text of missing) console.log(text);
  console.log(`\n${missing.length} of ${shown.size} shown texts have no translation in ${code}.`);
}
