/*
 * Checks the way from a phone's locale to a language, and from a key to its text, on small tables
 * written out here. The last test ties the table loaders to the registry of languages.
 */
import { detectSystemLang } from './detect';
import { SUPPORTED_LANGS } from './languages';
import { DICT_LOADERS } from './loaders';
import { pair } from './orders';
import { english, translator } from './translator';

// Only the whole place and its first part are looked up: "sv_FI" and "sv" are both unlisted, so
// English answers. "constructor" exists on every plain object, and must not pass for a language.
test.each([
  ['pt-PT', 'pt_BR'],
  ['fr-CM', 'fr'],
  ['fr_CA', 'fr_CA'],
  ['fr_FR_#u-ca-gregory', 'fr'],
  ['fr-CA-u-fw-mon', 'fr_CA'],
  ['sv_SE_#u-fw-mon', 'sv_SE'],
  ['zh_TW_#Hant', 'zh_TW'],
  ['zh-Hant-HK', 'zh_TW'],
  ['zh-Hans-CN', 'zh_CN'],
  ['iw_IL', 'he'],
  ['uk-UA', 'ukr'],
  ['el-CY', 'el_GR'],
  ['sv-SE', 'sv_SE'],
  ['sv-FI', 'en'],
  ['nb-NO', 'en'],
  ['vi-VN', 'en'],
  ['de-AT', 'de'],
  ['constructor', 'en'],
  ['', 'en'],
])('a phone in "%s" starts in %s', (locale, code) => {
  expect(detectSystemLang(locale)).toBe(code);
});

test('a text is found exactly, then by the first entry that differs only in case, then shown in English', () => {
  const t: (text: string, fallback?: string) => string = translator(
    new Map([
      ['Printable version', 'first'],
      ['Printable Version', 'second'],
      ['Ok', ''],
      ['OK', 'fine'],
      ['Apply¦for a job', 'ask'],
    ]),
  );
  expect(t('Printable Version')).toBe('second');
  expect(t('PRINTABLE VERSION')).toBe('first');
  // An empty text counts as missing, so the search goes on, ignoring case, to "OK".
  expect(t('Ok')).toBe('fine');
  expect(t('Unknown')).toBe('Unknown');
  expect(t('Unknown', 'instead')).toBe('instead');
  expect(t('')).toBe('');
  expect(english('Save')).toBe('Save');
  // A word with two senses has a key for each; without one it is the plain word.
  expect(t('Apply¦for a job')).toBe('ask');
  expect(t('OK¦good')).toBe('fine');
  expect(t('Other¦sense')).toBe('Other');
  expect(english('Apply¦for a job')).toBe('Apply');
});

test('a table has its own order first, then the other keys that have a text', () => {
  // Numbers count from 1: 5 puts "e", "b2" borrows the first text, and [1, 2] puts "a" and "b".
  // "d" keeps its early place, but the closing pass replaces "hidden" with "D"; "c" has no text
  // and drops out.
  const order = [['x', 'X'], 5, ['b2', 1], [1, 2], ['d', 'hidden']] as const;
  expect([...pair(['a', 'b', 'c', 'd', 'e', 'f'], ['A', 'B', null, 'D', 'E', 'F'], order)]).toEqual([
    ['x', 'X'],
    ['e', 'E'],
    ['b2', 'A'],
    ['a', 'A'],
    ['b', 'B'],
    ['d', 'D'],
    ['f', 'F'],
  ]);
});

test('every offered language but English has a table', () => {
  // Leaves out English by its place, so it must stay first in the registry; the loaders must
  // follow the same order.
  expect(Object.keys(DICT_LOADERS)).toEqual(SUPPORTED_LANGS.slice(1).map(({ code }) => code));
});
