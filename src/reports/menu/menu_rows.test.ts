import { menuRows } from './menu_rows';

const favorite = (name: string, reportId: string) => ({ id: name, createdAt: 0, reportId, name, params: {} });
const MARKED = {
  starred: ['Impacts', 'Gone', 'MaxSpeed'],
  favorites: [favorite('Max of mine', 'MaxSpeed'), favorite('Old', 'Gone')],
};
const t = (text: string) => (text === 'Max Speeds' ? 'Vitesses maximales' : text);

const shown = (search: string) =>
  menuRows(search, MARKED, t).map((row) => ('title' in row ? `[${row.title}]` : (row.favorite ?? row.report).id));

test('favourites and stars stand above the categories, without the reports that are gone', () => {
  const first = ['[My favorite reports]', 'Max of mine', '[Starred]', 'Impacts', 'MaxSpeed', '[Trips section]'];
  expect(shown('').slice(0, 6)).toEqual(first);
});

test.each([
  [' VITESSES ', ['[Starred]', 'MaxSpeed', '[Speeds]', 'MaxSpeed']],
  ['deactivatedveh', ['[Information]', 'DeactivatedVeh']],
  ['of mine', []],
])('"%s" is looked for in translated names and in ids, and hides the favourites', (search, rows) => {
  expect(shown(search)).toEqual(rows);
});
