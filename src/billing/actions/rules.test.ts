import { TONES } from '@/kit';

import { ageOf, kindColor } from './rules';

test('the first stem that a kind holds gives its colour, in any case', () => {
  const kinds = ['RECOUVREMENT', 'Relance facture', 'Facturation après visite', 'Facturation', 'Autre', ''];
  const { blue, darkGreen, darkRed, gray, orange } = TONES;
  expect(kinds.map(kindColor)).toEqual([darkRed, orange, darkGreen, blue, gray, gray]);
});

test('an action grows old after a week, and older after a month', () => {
  const { darkGreen, darkRed, orange } = TONES;
  expect(ageOf(0)).toEqual({ label: 'Today', color: darkGreen });
  expect([-2, 1, 7, 8, 30, 31].map((days) => ageOf(days).color)).toEqual([
    ...[darkGreen, darkGreen, darkGreen],
    ...[orange, orange, darkRed],
  ]);
});
