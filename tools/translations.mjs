/**
 * node tools/translations.mjs --add TEXT …  new texts of screens: keys at the end, and names in the type `TextKey`
 * node tools/translations.mjs --remove TEXT  takes out a text that was added by mistake, in all languages
 * node tools/translations.mjs FILE          takes over translations: a JSON record { "fr": { "Text": "Texte" }, … }
 * node tools/translations.mjs --english     gives the English text to every language that lacks a translation
 * node tools/translations.mjs fr            texts that a language has no translation for
 * node tools/translations.mjs --read fr     all texts of a language beside the English ones, for a native speaker: a CSV
 *                                           table for a spreadsheet, as in "… --read fr > fr.csv"
 * node tools/translations.mjs fr.csv        takes that table back, once it has been corrected
 *
 * The type check names each text in the code that is no key yet.
 */
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { giveUp, root } from './lib.mjs';

const tables = path.join(root, 'src/i18n/tables');
/** Texts without a key: they are the same in every language, or a key that differs in case answers them. */
const FIXED = JSON.parse(readFileSync(path.join(root, 'tools/fixed_texts.json'), 'utf8'));

const readTable = (name) => JSON.parse(readFileSync(path.join(tables, `${name}.json`), 'utf8'));
/** One entry a line, so that a change shows as the lines that changed. */
const writeTable = (name, entries) =>
  writeFileSync(
    path.join(tables, `${name}.json`),
    `[\n${entries.map((entry) => JSON.stringify(entry)).join(',\n')}\n]\n`,
  );

function writeType(keys) {
  const members = [...keys, ...FIXED].map((text) => `  | ${JSON.stringify(text)}`).join('\n');
  const head = "/** Every text that screens show in the user's language. Written by tools/translations.mjs. */";
  writeFileSync(path.join(tables, 'text_key.ts'), `${head}\nexport type TextKey =\n${members};\n`);
}

/** The ride service's two languages have a few rows of their own, in no order of the keys. */
const OWN_ROWS = /^(dua|ewo)$/;

const [first, ...texts] = process.argv.slice(2);
const keys = readTable('keys');
const languages = readdirSync(tables)
  .filter((file) => file.endsWith('.json') && file !== 'keys.json')
  .map((file) => path.basename(file, '.json'))
  .filter((code) => !OWN_ROWS.test(code));

function takeOver(code, translations) {
  if (!languages.includes(code)) giveUp(`"${code}" takes no translations.`);
  const strange = Object.keys(translations).filter((key) => !keys.includes(key));
  if (strange.length) giveUp(`No keys, and not taken over; run with --add first:\n${strange.join('\n')}`);
  const values = readTable(code);
  writeTable(
    code,
    keys.map((key, position) => translations[key] ?? values[position] ?? null),
  );
}

/** The tables in "orders" name keys by their numbers: those up to the highest one stay where they are. */
function takeOut(wrong) {
  const orders = readdirSync(path.join(tables, 'orders')).map((file) =>
    readTable(`orders/${path.basename(file, '.json')}`),
  );
  const numbered = Math.max(...orders.flat(2).filter(Number.isInteger));
  const staying = wrong.filter((text) => keys.indexOf(text) < numbered);
  if (staying.length) giveUp(`No keys, or older ones that have to stay:\n${staying.join('\n')}`);
  const without = (entries) => entries.filter((_, position) => !wrong.includes(keys[position]));
  for (const code of languages) writeTable(code, without(readTable(code)));
  writeTable('keys', without(keys));
  writeType(without(keys));
}

/** The rows of a table as a spreadsheet saves it: quoted where needed, and parted by ";" where "," is a decimal sign. */
function cellsOf(table) {
  const mark = /^"?English"?(.)/.exec(table)?.[1] ?? ',';
  const cell = new RegExp(`(?:"((?:[^"]|"")*)"|([^"${mark}\r\n]*))(${mark}|\r?\n|$)`, 'gy');
  const rows = [[]];
  for (const [all, quoted, plain, end] of table.matchAll(cell)) {
    if (!all) break;
    rows.at(-1).push(quoted?.replaceAll('""', '"') ?? plain);
    if (end !== mark) rows.push([]);
  }
  return rows;
}

function takeBack(table) {
  if (table.includes('\ufffd')) giveUp('Some letters are lost: save the table again, as "CSV UTF-8".');
  const [[, , code], ...rows] = cellsOf(table.replace(/^\ufeff/, ''));
  if (!languages.includes(code)) giveUp('The first row must stay as it was: English, Meant as, and the language.');
  const values = readTable(code);
  const places = new Map(keys.map((key, position) => [key, position]));
  const given = rows
    .filter(([, , text]) => text?.trim())
    .map(([english, sense, text]) => [sense ? `${english}¦${sense}` : english, text]);
  const unknown = given.filter(([key]) => !places.has(key));
  const corrected = given.filter(([key, text]) => places.has(key) && values[places.get(key)] !== text);
  takeOver(code, Object.fromEntries(corrected));
  console.log(`${corrected.length} texts changed in ${code}.`);
  if (unknown.length) console.log(`Left out, as no text is called so:\n${unknown.map(([key]) => key).join('\n')}`);
}

if (!first) giveUp('Say what to do: the first lines of tools/translations.mjs list it.');
if (first === '--add') {
  const added = texts.filter((text) => !keys.includes(text) && !FIXED.includes(text));
  writeTable('keys', [...keys, ...added]);
  writeType([...keys, ...added]);
  console.log(`${added.length} texts added.`);
} else if (first === '--remove') {
  takeOut(texts);
  console.log(`${texts.length} texts taken out.`);
} else if (first === '--english') {
  for (const code of languages) {
    const values = readTable(code);
    // What stands behind the sign "¦" only tells translators the sense.
    const english = keys.filter((_, position) => !values[position]).map((key) => [key, key.replace(/¦.*/, '')]);
    if (english.length) takeOver(code, Object.fromEntries(english));
  }
} else if (first === '--read') {
  const [code] = texts;
  if (!languages.includes(code)) giveUp('Say which language: --read fr');
  const values = readTable(code);
  const cell = (text) => `"${text.replaceAll('"', '""')}"`;
  const rows = keys.map((key, position) => {
    const [english, sense = ''] = key.split('¦');
    return [english, sense, values[position] ?? ''];
  });
  // The mark at the beginning tells a spreadsheet that the letters are UTF-8.
  const table = [['English', 'Meant as', code], ...rows].map((row) => row.map(cell).join(',')).join('\r\n');
  process.stdout.write(`\ufeff${table}\r\n`);
} else if (first.endsWith('.csv')) {
  takeBack(readFileSync(first, 'utf8'));
} else if (first.endsWith('.json')) {
  const given = Object.entries(JSON.parse(readFileSync(first, 'utf8')));
  for (const [code, translations] of given) takeOver(code, translations);
  console.log(`${given.length} languages changed.`);
} else {
  const values = existsSync(path.join(tables, `${first}.json`)) ? readTable(first) : giveUp(`No table "${first}".`);
  const missing = keys.filter((_, position) => !values[position]);
  for (const text of missing) console.log(text);
  console.log(`\n${missing.length} of ${keys.length} texts have no translation in ${first}.`);
}
