import { routeTables } from './routes';

test('every route has one owner', () => {
  const names = routeTables.flatMap((table) => Object.keys(table));
  expect(names.filter((name, place) => names.indexOf(name) !== place)).toEqual([]);
  // With MainTabs, and without the developers' page of controls, the stack offers 169.
  expect(names.filter((name) => name !== 'Kit')).toHaveLength(168);
});
