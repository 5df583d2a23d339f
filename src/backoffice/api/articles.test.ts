import type { Known } from '@/core/state/effects';
import { useDemoServer } from '@/core/testing';

import {
  changePackageItems,
  deleteArticle,
  deletePackage,
  listArticles,
  listPackageItems,
  listPackages,
  saveArticle,
  savePackage,
} from './articles';

const server = useDemoServer();

const fields = { name: 'Probe', price: 12.5, mode: 'P', usage: 'P', code: 'PROBE', category: 4 };

test.each([
  [
    { id: '7', price: '12.5', mode: '' },
    { id: 7, price: 12.5, mode: 'P' },
  ],
  [
    { id: 7, price: 'free', name: null, glyph: '59008', usage: 'X', code: 0 },
    { glyph: 59_008, usage: 'X', code: '0' },
  ],
  [{ id: 7, price: 0, category: null }, {}],
])('an article is read whole from %j', async (row, read) => {
  server.reply('Articles/list', { rows: [row], total: 12 });
  const plain = { id: 7, name: '', price: 0, mode: 'P', usage: 'P', code: '', category: 0, glyph: 0 };
  expect(await listArticles({ limit: 5 })).toEqual({ rows: [{ ...plain, ...read }], total: 12 });
});

test('a list that is refused is no empty list', async () => {
  server.reply('ArticlesPackages/list', { success: false, msg: 'Closed for today' });
  await expect(listPackages()).rejects.toThrow('Closed for today');
  server.reply('ArticlesPackages/list', '{"success":true,"rows":[{"id":4,"na');
  await expect(listPackages()).rejects.toMatchObject({ message: '' });
  server.reply('ArticlesPackages/delete', { success: false });
  await expect(deletePackage(4)).rejects.toThrow();
});

test('a new record is sent once, a change until it gets through; neither counts as done unless the server says so', async () => {
  server.reply('ArticleEdit/new', 'Saved?');
  await expect(saveArticle(fields)).rejects.toThrow();
  server.reply('ArticleEdit/update', { success: '1' });
  await saveArticle({ ...fields, id: 12 });
  expect(server.asked(({ params }) => params.plug === 'ArticleEdit').map(({ params }) => params)).toMatchObject([
    { task: 'new', id: '0', price: '12.5', package: 'articles' },
    { task: 'update', id: '12', category: '4' },
  ]);
});

test('what stays listed after its deletion was kept', async () => {
  await server.signIn('admin');
  const { rows } = await listArticles({ limit: 100 });
  const idOf = (code: string) => rows.find((article) => article.code === code)!.id;
  const known = {} as Known;
  expect(await deleteArticle(idOf('MOD_GPS'), undefined, known)).toBe(true);
  expect(await deleteArticle(idOf('RFID'), undefined, known)).toBe(false);
});

test('a package is stored as the list of its lines; a change of its name leaves them alone', async () => {
  await server.signIn('admin');
  await changePackageItems(1, ([tracker, , , tracking]) => [
    { ...tracking!, qty: 2, zveh: 3 },
    { ...tracker!, qty: 1, zveh: 0 },
  ]);
  expect(server.asked('Packages/setitems')[0]!.params.productlist).toBe('1,2,3;4,1,0');
  await savePackage({ id: 1, name: 'GPS', descript: '', glyph: 0 });
  expect((await listPackages('gps')).map(({ name, productlist }) => [name, productlist])).toContainEqual([
    'GPS',
    '1,2,3;4,1,0',
  ]);
  await changePackageItems(1, () => []);
  expect(await listPackageItems(1)).toEqual([]);
});

test.each([
  ['no answer', ''],
  ['an answer without lines', {}],
  ['a part of the lines', { rows: [{ id: 4 }], totalCount: '2' }],
  ['a line that is none', { rows: [{ id: 4 }, null] }],
  ['a line without its article', { rows: [{ id: 4 }, { name: 'Badge' }] }],
])('%s is no package, and is never stored as one', async (_, reply) => {
  server.reply('Packages/list', reply);
  server.reply('Packages/list', reply);
  await expect(listPackageItems(1)).rejects.toThrow();
  await expect(changePackageItems(1, (items) => items)).rejects.toMatchObject({ name: 'Refused' });
  expect(server.asked('Packages/setitems')).toEqual([]);
});

test('a package without lines may come without rows', async () => {
  server.reply('Packages/list', { success: true });
  expect(await listPackageItems(1)).toEqual([]);
});

test('two changes that are under way at once both count', async () => {
  await server.signIn('admin');
  const answered = server.hold('Packages/setitems');
  const without = (gone: number) => changePackageItems(1, (items) => items.filter(({ id }) => id !== gone));
  const both = Promise.all([without(4), without(7)]);
  await new Promise((done) => setTimeout(done, 50));
  answered();
  await both;
  expect((await listPackageItems(1)).map(({ id }) => id)).toEqual([8, 1]);
});
