/*
 * Drives the articles list and its editor against the demo server, and judges by the requests that
 * were sent as well as by what is on screen. open signs in and shows one category; saved gives the
 * parameters of the saves so far, in which numbers are texts. The cases cover the editor's checks,
 * system articles, an edit that meets a colleague's, prices below 0, deletions and a user without
 * rights.
 */
import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { asRoute, press, show, type, wait } from '@/kit/testing';

import { listArticles, saveArticle } from '../../api/articles';
import { ArticlesListScreen } from './articles_list_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const [DEVICES, MODULES] = [3, 6];
const isShown = (name: string | RegExp) => screen.queryAllByRole('button', { name }).length > 0;
const saved = (task: string) => server.asked(`ArticleEdit/${task}`).map(({ params }) => params);

async function open(category: number, user = 'admin') {
  await server.signIn(user);
  await show(asRoute(ArticlesListScreen, { category, categoryName: 'Boîtiers' }));
  await wait(500);
}

test('a new article needs a name, a code of its own and a price that can be read', async () => {
  await open(DEVICES);
  await press('Add');
  // OK closes the message, so that the editor can be used again for the next step.
  const lacks = async (text: string) => {
    await press('Save');
    expect(screen.getByText(text)).toBeTruthy();
    await press('OK');
  };
  await lacks('Name is required.');
  type('Product name', ' Antenne ');
  await lacks('Product code is required.');
  type('Product code', ' ANT ');
  type('Price', '1.2.3');
  await lacks('Price must be a number.');
  type('Price', '12,5');
  await press('Save');
  // The array must match in length too: there is one request, so the refused attempts before it
  // sent nothing.
  expect(saved('new')).toMatchObject([{ name: 'Antenne', code: 'ANT', price: '12.5', mode: 'P', category: '3' }]);
  expect(screen.getByText('Antenne')).toBeTruthy();

  await press('Add');
  type('Product name', 'Module');
  type('Product code', 'mod_x');
  await lacks('A MOD_ code is reserved to system articles.');
  type('Product code', 'model_x');
  await press('Save');
  expect(saved('new').at(-1)).toMatchObject({ name: 'Module', code: 'model_x' });
});

test('of a system article the price changes, and all else is sent as it was', async () => {
  await open(MODULES);
  await press('Actions: Gestion du carburant');
  expect(isShown(/^Delete/)).toBe(false);
  await press('Edit: Gestion du carburant');
  expect(screen.queryByLabelText('Product name')).toBeNull();
  type('Price', '2 000');
  await press('Save');
  // Name, code, mode, usage and category were not on screen; they come from the stored article.
  expect(saved('update')).toMatchObject([
    { id: '32', name: 'Gestion du carburant', code: 'MOD_FUEL', price: '2000', mode: 'M', usage: 'M', category: '6' },
  ]);
});

test('a price that a colleague has set meanwhile stays, though the search no longer finds the article', async () => {
  await open(DEVICES);
  type('Search a name or a code...', 'carte sim');
  await wait(500);
  await press(/^Carte SIM M2M/);
  type('Product code', 'SIM-M2M');
  const [sim] = (await listArticles({ query: 'carte sim', limit: 1 })).rows;
  // The new name no longer matches "carte sim", but the code is unchanged, so the article can
  // still be found by that.
  await saveArticle({ ...sim!, name: 'Puce M2M', price: 99_999 });
  await press('Save');
  // Name and price are the colleague's, the code is the one typed here.
  expect(saved('update').at(-1)).toMatchObject({ name: 'Puce M2M', code: 'SIM-M2M', price: '99999' });
});

test('a discount keeps its price below 0, be it changed or not', async () => {
  server.reply('Articles/list', { rows: [{ id: 9, name: 'Remise', code: 'REM', price: '-5000' }] });
  await open(DEVICES);
  await press(/^Remise/);
  type('Product name', 'Remise fidélité');
  await press('Save', /^Remise/);
  type('Price', '-6000');
  await press('Save');
  // The first save changed the name alone and must not lift the price to 0; the second shows that
  // another price below 0 is accepted.
  expect(saved('update').map(({ price }) => price)).toEqual(['-5000', '-6000']);
});

test('a deletion names the packages that it makes cheaper; an article that the server keeps stays', async () => {
  await open(DEVICES);
  server.reply('Articles/delete', { rows: [{ id: '7' }] });
  await press('Actions: Carte SIM M2M', 'Delete: Carte SIM M2M', 'Delete');
  expect(screen.getByText(/^Carte SIM M2M Packages .*: Flotte Pro, Suivi GPS, Suivi GPS et carburant$/)).toBeTruthy();
  // The first Delete answered the plain question. Until the named packages are agreed to as well,
  // nothing is sent.
  expect(server.asked('Articles/delete')).toEqual([]);
  await press('Delete');
  expect(screen.getByText('This system article cannot be deleted.')).toBeTruthy();
  await press('OK');
  expect(screen.getByText('Carte SIM M2M')).toBeTruthy();
});

test('who has no right to change articles reads them', async () => {
  await open(DEVICES, 'comptable');
  expect(screen.getByText('Carte SIM M2M')).toBeTruthy();
  // The card is there as text but not as a button, since it gets no press handler.
  expect(isShown('Add') || isShown(/^Actions/) || isShown(/^Carte SIM/)).toBe(false);
});
