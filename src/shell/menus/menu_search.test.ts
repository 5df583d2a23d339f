import { screenFav } from '@/kit/menu/favourites';

import { buildSearchIndex, searchMenu } from './menu_search';

const french: Record<string, string> = {
  Invoices: 'Factures',
  'Sub-users': 'Sous-utilisateurs',
  Settings: 'Paramètres',
};
const t = (key?: string | null) => french[key ?? ''] ?? key ?? '';
const settings = { glyph: 1, color: '#007bff', label: 'Paramètres', screen: 'Settings' } as const;
const all = { favorites: [], sections: [{ title: 'Compte', items: [settings] }], t };

const found = (search: string, news: Partial<Parameters<typeof buildSearchIndex>[0]> = {}) =>
  searchMenu(buildSearchIndex({ ...all, ...news }), search).map(({ route }) => route);

test.each([
  ['without its accent', ' parametres ', ['Settings']],
  ['in capitals', 'PARAMÈTRES', ['Settings']],
  ['by the English label', 'sub-us', ['SubUsers']],
  ['by the translated label', 'sous-ut', ['SubUsers']],
  ['not at all', 'xyz', []],
])('an entry is found %s', (_, search, expected) => {
  expect(found(search)).toEqual(expected);
});

test('screens of plug-ins that the account lacks are not found', () => {
  expect(found('send sms')).toEqual(['SmsCompose']);
  expect(found('send sms', { plugins: new Set(['ShortsMessages']) })).toEqual(['SmsCompose']);
  expect(found('send sms', { plugins: new Set() })).toEqual(['SendSms']);
  const favorites = [screenFav('InvoicesMenu', { label: 'Bills', glyph: 0, color: '' })];
  expect(found('bills', { favorites })).toEqual(['InvoicesMenu']);
  expect(found('bills', { favorites, plugins: new Set() })).toEqual([]);
});

test('a favourite stands for the entry of the same name, with its parameters', () => {
  const favorites = [screenFav('TankGraph', { label: 'Tank graph', glyph: 0, color: '' }, { vindex: 12 })];
  const [entry, ...others] = searchMenu(buildSearchIndex({ ...all, favorites }), 'tank graph');
  expect(entry).toMatchObject({ route: 'TankGraph', params: { vindex: 12 } });
  expect(others).toEqual([]);
});
