import { finder, finderAsTyped } from './finder';

test.each([
  [' HELENE ', ['Hélène Mballa'], true],
  ['hélène', ['HELENE'], true],
  // An accent that stands as a letter of its own, as some phones write it.
  ['se\u0301ne\u0301gal', ['Sénégal'], true],
  ['istanbul', ['İSTANBUL'], true],
  ['ışık', ['IŞIK'], true],
  ['lodz', ['Łódź'], true],
  ['da nang', ['Đà Nẵng'], true],
  ['МОСК', ['Москва'], true],
  ['αθηνα', ['Αθήνα'], true],
  ['أحمد', ['السيد أحمد'], true],
  ['서울', ['서울특별시'], true],
  ['москва', ['Минск'], false],
  ['12', [undefined, 4120], true],
  ['undefined', [undefined], false],
  // Not where one value ends and the next begins.
  ['ab', ['a', 'b'], false],
  ['   ', [undefined], true],
])('%j among %j: %s', (search, values, expected) => {
  expect(finder(search)(...values)).toBe(expected);
});

test('blanks count where a name may end with a number', () => {
  const found = (search: string) => ['LT 1 AA', 'LT 12 AA'].filter((tag) => finderAsTyped(search)(tag));
  expect([found('lt 1 '), found('  ')]).toEqual([['LT 1 AA'], ['LT 1 AA', 'LT 12 AA']]);
});
