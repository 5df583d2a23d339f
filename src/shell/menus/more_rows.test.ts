import { translator } from '@/i18n/translator';

import { labelFor, parseServerMenu, pluginsFromMenu } from './more_rows';

const plugins = { na: 'Mes Plugins', glyph: 59676, itm: [{ na: 'SMS', typ: 'plg', prg: 'ShortsMessages' }] };

/** The sections as "title: row > route, row > route". */
const outline = (menu: object[]) =>
  parseServerMenu(menu as never).map(
    ({ title, items }) =>
      `${title}: ${items.map(({ label, screen = 'nothing' }) => `${label} > ${screen}`).join(', ')}`,
  );

test.each([
  [
    'the tracking stands first, wherever the server has it',
    ['Aide', '@Suivi@'],
    [': Suivi > Tracking', ': Aide > Help'],
  ],
  [
    'rows of one section come together',
    ['Fuel', 'Tools', 'Drivers'],
    ['Gestion: Fuel > Fuel, Drivers > Drivers', 'Outils & Communication: Tools > Tools'],
  ],
  ['the maintenance opens its calendar', ['Maintenance'], ['Gestion: Maintenance Reminders > Calendar']],
  [
    'the settings bring the invoices with them',
    ['Paramètres'],
    ['Compte: Paramètres > Settings, Mes Factures > InvoicesMenu'],
  ],
  ['an unknown label leads nowhere', ['Loyalty'], ['Loyalty: Loyalty > nothing']],
  ['entries without a label are left out', ['', '@@', null], []],
])('%s', (_, labels, expected) => {
  expect(outline(labels.map((na) => ({ na, glyph: 59671 })))).toEqual(expected);
});

test('plug-ins have a section when there are any', () => {
  expect(outline([{ na: 'Plugins', itm: [] }, plugins])).toEqual(['Apps: Mes Plugins > Plugins']);
  expect([...pluginsFromMenu([plugins, { na: 'Fuel', itm: [{ prg: 'Other' }] }])]).toEqual(['ShortsMessages']);
});

test("the server's label keeps its case where a heading is the same word", () => {
  const t = translator(
    new Map([
      ['CARBURANT', 'CARBURANT'],
      ['Maintenance Reminders', 'Rappels de maintenance'],
      ['Drivers', 'Pilotes'],
      ['Drivers¦in a menu', 'Conducteurs'],
    ]),
  );
  const labels = ['Carburant', 'Maintenance Reminders', 'Drivers', 'Suivi'].map((label) => labelFor(label, t));
  expect(labels).toEqual(['Carburant', 'Rappels de maintenance', 'Conducteurs', 'Suivi']);
});
