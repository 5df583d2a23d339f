import { locale } from '@/platform/locale/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { useDemoServer } from '../testing';
import { fetchMenu, getCachedMenu } from './menu_entries';
import { getEffectiveLang, preloadMenu } from './server_menu';

const server = useDemoServer();

test.each([
  ['fr-FR', 'fr'],
  ['fr_CA', 'fr_CA'],
  ['fr-FR-u-ca-gregory', 'fr'],
  ['pt-PT', 'pt_BR'],
  ['zh-Hant-MO', 'zh_TW'],
  ['zh-CN', 'zh_CN'],
  ['iw-IL', 'iw'],
  ['', 'en'],
])('a phone in %s', async (phone, lang) => {
  locale.phone = phone;
  expect(await getEffectiveLang()).toBe(lang);
  storage.entries.set('torvane_lang', 'auto');
  expect(await getEffectiveLang()).toBe(lang);
  storage.entries.set('torvane_lang', 'xx');
  expect(await getEffectiveLang()).toBe('xx');
});

test('the menu is kept for each account, sub-user and language, an empty one never', async () => {
  await server.signIn();
  server.reply('GetMenu', { menu: [{ na: '@Tracking@', itm: [] }] });
  await preloadMenu(100, 'fr');
  server.reply('GetMenu', {});
  await preloadMenu(100, 'fr');
  expect(await getCachedMenu(100, 'fr')).toEqual([{ na: '@Tracking@', itm: [] }]);
  expect([await getCachedMenu(100, 'en'), await getCachedMenu(101, 'fr'), await getCachedMenu(0)]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
  await server.signIn('assistant');
  expect(await getCachedMenu(100, 'fr')).toBeUndefined();
});

test('a page that a network puts in the way is no menu', async () => {
  await server.signIn();
  server.reply('GetMenu', '<html>Accept the terms to go online</html>');
  await expect(fetchMenu('en')).rejects.toThrow();
});

test('the menu is asked for in the language told before, told or not', async () => {
  await server.signIn();
  server.reply('SwitchJsLanguage', 'out of order', 500);
  server.reply('GetMenu', { menu: [{ na: 'Tools' }] });
  expect(await fetchMenu('de')).toEqual([{ na: 'Tools' }]);
  expect(server.requests.slice(-2).map(({ params }) => params.sys)).toEqual(['SwitchJsLanguage', 'GetMenu']);
});
