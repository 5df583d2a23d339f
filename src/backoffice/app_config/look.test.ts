import { translator } from '@/i18n/translator';

import { categoryTitle } from './look';

test("the platform's categories are translated, one that somebody typed is not", () => {
  const french = translator(new Map(Object.entries({ Network: 'Réseau', Orange: 'Orangé' })));
  expect(['network', 'orange'].map((category) => categoryTitle(category, french))).toEqual(['Réseau', 'Orange']);
});
