import { detectSystemLang } from './detect';
import { SUPPORTED_LANGS } from './languages';
import { DICT_LOADERS } from './loaders';
import { loadDict, pair } from './tables';
import keys from './tables/keys.json';
import { english, translator } from './translator';

test.each([
  ['pt-PT', 'pt_BR'],
  ['fr-CM', 'fr'],
  ['fr_CA', 'fr_CA'],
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
  const t = translator(
    new Map([
      ['Printable version', 'first'],
      ['Printable Version', 'second'],
      ['Ok', ''],
      ['OK', 'fine'],
    ]),
  );
  expect(t('Printable Version')).toBe('second');
  expect(t('PRINTABLE VERSION')).toBe('first');
  expect(t('Ok')).toBe('fine');
  expect(t('Unknown')).toBe('Unknown');
  expect(t('Unknown', 'instead')).toBe('instead');
  expect(t('')).toBe('');
  expect(english('Save')).toBe('Save');
});

test('texts without a translation are left out, and a moved key keeps its own text', () => {
  const table = pair(['a', 'b', '', 'c', 'd'], ['A', null, 'lost', 'C', 'D'], {
    ahead: [['x', 'X']],
    moved: { d: 'a' },
    added: [['y', 'Y']],
  });
  expect([...table]).toEqual([
    ['x', 'X'],
    ['a', 'A'],
    ['d', 'D'],
    ['c', 'C'],
    ['y', 'Y'],
  ]);
});

test('every offered language has a table that fits the keys', async () => {
  const known = keys.filter(Boolean);
  expect(new Set(known).size).toBe(known.length);
  for (const { code } of SUPPORTED_LANGS.slice(1)) {
    const texts = (await DICT_LOADERS[code]?.())?.default as unknown[];
    expect(texts.length).toBeLessThanOrEqual(keys.length);
  }
  expect(translator(await loadDict('fr'))('Password')).toBe('Mot de passe');
});
