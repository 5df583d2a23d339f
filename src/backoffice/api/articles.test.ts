import { useDemoServer } from '@/core/testing';

import {
  deleteArticle,
  deletePackage,
  listArticles,
  listPackageItems,
  listPackages,
  saveArticle,
  savePackage,
  setPackageItems,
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
  server.reply('ArticlesPackages/delete', { success: false });
  await expect(deletePackage(4)).rejects.toThrow();
});

test('a new record is sent once, a change until it gets through; neither counts as done unless the server says so', async () => {
  server.reply('ArticleEdit/new', 'Saved?');
  await expect(saveArticle(fields)).rejects.toThrow('Saved?');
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
  expect(await deleteArticle(idOf('MOD_GPS'))).toBe(true);
  expect(await deleteArticle(idOf('RFID'))).toBe(false);
});

test('a package is stored as the list of its lines; a change of its name leaves them alone', async () => {
  await server.signIn('admin');
  const [tracker, , , tracking] = await listPackageItems(1);
  await setPackageItems(1, [
    { ...tracking!, qty: 2, zveh: 3 },
    { ...tracker!, qty: 1, zveh: 0 },
  ]);
  expect(server.asked('Packages/setitems')[0]!.params.productlist).toBe('1,2,3;4,1,0');
  await savePackage({ id: 1, name: 'GPS', descript: '', glyph: 0, productlist: 'other' });
  expect((await listPackages('gps')).map(({ name, productlist }) => [name, productlist])).toContainEqual([
    'GPS',
    '1,2,3;4,1,0',
  ]);
  await setPackageItems(1, []);
  expect(await listPackageItems(1)).toEqual([]);
});
