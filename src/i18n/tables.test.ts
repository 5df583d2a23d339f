/*
 * Checks the real translation tables, first as raw lists whose positions must match keys.json,
 * then through the loading and lookup that screens use. A text may not be blank, lose a
 * placeholder, tag or line break, or stand in a foreign script. Between them, the list of keys is
 * compared with the type that code is checked against.
 */
import { readFileSync } from 'node:fs';
import path from 'node:path';

import { DICT_LOADERS } from './loaders';
import { loadDict } from './tables';
import keys from './tables/keys.json';
import { translator } from './translator';

const codes = Object.keys(DICT_LOADERS);

/**
 * One letter of the script is enough to pass. A language that isn't listed here gets no script
 * check.
 */
const SCRIPTS: Record<string, RegExp | undefined> = {
  bg: /\p{Script=Cyrillic}/u,
  mk: /\p{Script=Cyrillic}/u,
  ru: /\p{Script=Cyrillic}/u,
  ru_tesk: /\p{Script=Cyrillic}/u,
  sr: /\p{Script=Cyrillic}/u,
  sr_RS: /\p{Script=Cyrillic}/u,
  ukr: /\p{Script=Cyrillic}/u,
  el_GR: /\p{Script=Greek}/u,
  gr: /\p{Script=Greek}/u,
  he: /\p{Script=Hebrew}/u,
  fa: /\p{Script=Arabic}/u,
  th: /\p{Script=Thai}/u,
  ko: /\p{Script=Hangul}/u,
  ja: /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u,
  zh_CN: /\p{Script=Han}/u,
  zh_TW: /\p{Script=Han}/u,
};

/** What a translation carries over from its English text, in no order. */
const carried = (text: string) => (text.match(/\{\w+\}|<\/?\w+\/?>|\n/g) ?? []).sort().join(' ');
/**
 * Drops spaces, signs and digits, so that a word still matches where the key splits it
 * differently.
 */
const squeezed = (text: string) => text.toLowerCase().replace(/[^a-z]/g, '');
/**
 * For the key "Fuel level" the text "LEVEL fuel" counts as English, since "fuellevel" holds both
 * words. A text without any Latin letters passes too, as `every` is true for an empty list.
 */
const isEnglish = (text: string, key: string) =>
  (text.match(/[a-z]+/gi) ?? []).every((word) => squeezed(key).includes(word.toLowerCase()));

test.each(codes)('the texts of %s fit their keys', async (code) => {
  // A key listed twice would have two texts, of which a table can keep just one.
  expect(new Set(keys).size).toBe(keys.length);
  const texts = (await DICT_LOADERS[code]?.())?.default as (string | null)[];
  // The ride service's two languages have rows of their own alone, in their orders.
  if (!/^(dua|ewo)$/.test(code)) expect(texts).toHaveLength(keys.length);
  const script = SCRIPTS[code];
  const faults = texts.flatMap((text, position) => {
    const key = keys[position] ?? '';
    if (!text?.trim()) return [`${key} has no text`];
    // A text in another script is an abbreviation or the English one, however it is spaced and ordered.
    const foreign = script && !script.test(text) && /\p{L}{5}/u.test(text) && !isEnglish(text, key);
    // Marks are compared sorted, so a translation may swap {0} and {1} but not drop or repeat one.
    return carried(text) === carried(key) && !foreign ? [] : [`${key} -> ${text}`];
  });
  expect(faults).toEqual([]);
});

test('the type of texts lists every key', () => {
  const type = readFileSync(path.join(__dirname, 'tables/text_key.ts'), 'utf8');
  // Searches the type's source as text, so each key needs its own line there, indented by two
  // spaces and in double quotes. A surplus key in the type goes unnoticed.
  expect(keys.filter((key) => !type.includes(`  | ${JSON.stringify(key)}`))).toEqual([]);
});

test.each([
  // French is read in its own order, so that "drivers" stands before "Drivers".
  ['fr', 'DRIVERS', 'conducteurs'],
  ['fr', 'IDLING SUMMARY', 'Synthèse du ralenti excessif'],
  ['fr', 'Change password', 'Changer le mot de passe'],
  ['fr_CA', 'Few vehicles', 'Quelques Véhicules'],
  ['fr_CA', 'Drivers list', 'Liste des Chauffeurs'],
  ['fr_CA', 'HOURS', 'heures'],
  ['hr', 'delivery', 'ISPORUKA'],
  ['hu', 'from1', '1-től'],
  ['es', 'DRIVERS', 'Drivers'],
  ['af', 'SELECTED', 'Gekoos'],
  ['af', 'fuel dashboard', 'Brandstof Dashboard'],
  ['en_UK', 'THEF', 'the'],
  ['en_UK', 'Infos1', 'Infos'],
  ['nl', 'Few vehicules', 'Weinig vehicules'],
  ['pcm', 'Hors ligne', 'Off'],
  ['ru_tesk', 'Confirm delete?', 'Подтвердить удаление?'],
  ['zh_CN', 'Active in', '活跃\u200b\u200b在'],
  ['dua', 'online', 'Mwende'],
  ['ewo', 'Help', 'Help'],
])('in %s, "%s" reads "%s"', async (code, asked, text) => {
  // `loadDict` turns a failed read into an empty table, so a broken import shows up here as the
  // key itself instead of an error.
  expect(translator(await loadDict(code))(asked)).toBe(text);
});
