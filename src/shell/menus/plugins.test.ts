import { readPlugins } from './plugins';

const glyphOf = (item: object) => readPlugins([{ na: 'Plugins', itm: [item] }])[0]?.glyph;

test.each([
  [
    'the one of its key, whatever its call says',
    { prg: 'Invoices', url: "loadPlugin('Invoices',59000,'x')" },
    'bankingbudgetbusinesscalccalculatecalculation',
  ],
  ['the one of its call', { prg: 'Other', url: "loadPlugin('Other',59000,'x')" }, 59000],
  ['the one of the last number of its call', { prg: 'Other', url: "loadPlugin('Other',12,34,'x')" }, 34],
  ['none when its call names none', { prg: 'Other', url: "loadPlugin('Other', 59000,'x');f(1,2,3)" }, 0],
])("a plug-in's glyph is %s", (_, item, glyph) => {
  expect(glyphOf(item)).toBe(glyph);
});

test('only the entry of that very name lists plug-ins', () => {
  expect(readPlugins([{ na: '@Plugins@', itm: [{ prg: 'Invoices' }] }])).toEqual([]);
});
