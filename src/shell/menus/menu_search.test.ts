/*
 * Checks which entries a search of the menu finds. The cases share one input of sections,
 * favourites, user and translator, change single parts of it, build an index and compare the
 * routes that come back.
 */
import type { SessionUser } from '@/core/session/session_context';
import { translator } from '@/i18n/translator';
import { screenFav } from '@/kit/menu/favourites';

import { buildSearchIndex, searchMenu } from './menu_search';

/**
 * English is the key and French the value, the direction in which `t` looks texts up.
 */
const french = { Invoices: 'Factures', 'Sub-users': 'Sous-utilisateurs', Settings: 'Paramètres' };
const t = translator(new Map(Object.entries(french)));
/**
 * An entry of the menu carries its label already translated.
 */
const settings = { glyph: 1, color: '#007bff', label: 'Paramètres', screen: 'Settings' } as const;
/**
 * A partner who is no sub-user, so both of the restricted pages tested below are found unless a
 * test changes one of these fields.
 */
const user = { accid: 56, subid: 0, partner: 1 } as SessionUser;
const all = { favorites: [], sections: [{ title: 'Compte', items: [settings] }], user, t };

/**
 * `news` replaces whole parts of the shared input, and the result is reduced to route names in the
 * order found.
 */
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

// Leaving `plugins` out is not the same as an empty set: without it the search finds `SmsCompose`,
// as if the plug-in were there, and with an empty set it finds `SendSms`. Favourites are held back
// in the same way.
test('screens of plug-ins that the account lacks are not found', () => {
  expect(found('send sms')).toEqual(['SmsCompose']);
  expect(found('send sms', { plugins: new Set(['ShortsMessages']) })).toEqual(['SmsCompose']);
  expect(found('send sms', { plugins: new Set() })).toEqual(['SendSms']);
  const favorites = [screenFav('InvoicesMenu', { label: 'Bills', glyph: 0, color: '' })];
  expect(found('bills', { favorites })).toEqual(['InvoicesMenu']);
  expect(found('bills', { favorites, plugins: new Set() })).toEqual([]);
});

test('pages that have nothing for the user are not found', () => {
  // Found first for the shared user, so the empty results below come from the changed field and
  // not from a wrong search text.
  for (const search of ['banks', 'smtp']) expect(found(search)).toHaveLength(1);
  expect(found('banks', { user: { ...user, partner: 0 } })).toEqual([]);
  expect(found('smtp', { user: { ...user, subid: 7 } })).toEqual([]);
});

test('a favourite stands for the entry of the same name, with its parameters', () => {
  const favorites = [screenFav('TankGraph', { label: 'Tank graph', glyph: 0, color: '' }, { vindex: 12 })];
  // `others` must stay empty, or the page would be listed a second time beside its favourite.
  const [entry, ...others] = searchMenu(buildSearchIndex({ ...all, favorites }), 'tank graph');
  expect(entry).toMatchObject({ route: 'TankGraph', params: { vindex: 12 } });
  expect(others).toEqual([]);
});
