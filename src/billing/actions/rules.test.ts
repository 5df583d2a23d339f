import { english } from '@/i18n/translator';
import { TONES } from '@/kit';

import { ageColor, ageLabel, kindColor } from './rules';

test('the first stem that a kind holds gives its colour, in any case', () => {
  const kinds = ['RECOUVREMENT', 'Relance facture', 'Facturation après visite', 'Facturation', 'Autre', ''];
  const { blue, darkGreen, darkRed, gray, orange } = TONES;
  expect(kinds.map(kindColor)).toEqual([darkRed, orange, darkGreen, blue, gray, gray]);
});

test('an action grows old after a week, and older after a month', () => {
  const { darkGreen, darkRed, orange } = TONES;
  expect([0, 7, 8, 30, 31].map(ageColor)).toEqual([darkGreen, darkGreen, orange, orange, darkRed]);
  expect([0, 1, 2].map((days) => ageLabel(days, english))).toEqual(['Today', 'Yesterday', '2 days']);
});
