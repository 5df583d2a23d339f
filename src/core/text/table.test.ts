import { table } from './table';

test('finds nothing for a name that every object has', () => {
  const words = table<string>({ light: 'light vehicle' });
  expect([words.light, words.constructor, words.toString]).toEqual(['light vehicle', undefined, undefined]);
});
