/*
 * Checks the plain functions behind the settings list and form: grouping into lines, the hint
 * under a value, reading what was typed, and moving a draft to another setting. They need no
 * screen or server, so each case is just input and expected output.
 */
import { english, translator } from '@/i18n/translator';

import type { CatalogSetting } from '../api/trackers/catalog';
import { linesOf, readValue, valueHint, withKind } from './settings';

/**
 * A number setting without unit or limits, given its id and usual value. `more` is spread last, so
 * a test can override any field.
 */
const kind = (settingid: string, default_value: string, more: Partial<CatalogSetting> = {}): CatalogSetting => ({
  id: 1,
  name: settingid,
  settingid,
  category: 'tracking',
  unit: '',
  value_type: 'number',
  value_options: '',
  min_value: null,
  max_value: null,
  default_value,
  is_readonly: false,
  description: '',
  ...more,
});

// Each row gives the value in the draft, the setting chosen before, and the value expected after a
// change to one whose usual value is 60.
test.each([
  ['an empty value takes the usual one', '', undefined, '60'],
  ['a typed value stays', '45', undefined, '45'],
  ['the usual value of the kind before goes', '5', kind('PARKED', '5'), '60'],
  ['one that was typed over it stays', '45', kind('PARKED', '5'), '45'],
])('%s', (_, settingvalue, before, expected) => {
  // The draft says general and the result says tracking, so the category is seen to come from the
  // new setting.
  const draft = { settingid: before?.settingid ?? '', settingvalue, category: 'general' };
  expect(withKind(draft, before, kind('MOVING', '60'))).toEqual({
    settingid: 'MOVING',
    settingvalue: expected,
    category: 'tracking',
  });
  // A setting without a category must not empty the one that the draft has.
  expect(withKind(draft, before, kind('MOVING', '60', { category: '' })).category).toBe('general');
});

test('settings stand by category, those without one as general, each in its order', () => {
  const item = (id: number, category: string, sort_order: number) => ({
    id,
    profile_id: 1,
    settingid: '',
    settingvalue: '',
    description: '',
    is_required: false,
    category,
    sort_order,
  });
  // Given out of order on purpose. Item 2 has no category and joins item 3 under general, which
  // makes a count of 2; there 3 stands before 2, as its sort order is 2 against 5.
  const lines = linesOf([item(1, 'system', 0), item(2, '', 5), item(3, 'general', 2), item(4, 'alerts', 0)]);
  // Settings are cut down to their ids and headings kept whole, so one list shows both the
  // grouping and the order.
  expect(lines.map((line) => line.item?.id ?? line)).toEqual([
    { category: 'alerts', count: 1 },
    4,
    { category: 'general', count: 2 },
    3,
    2,
    { category: 'system', count: 1 },
    1,
  ]);
});

test('the hint leaves out what the catalogue does not say', () => {
  expect(valueHint(kind('A', '60', { unit: 's', min_value: 0, max_value: 3600 }), english)).toBe(
    'number (s) min 0 max 3600 — default 60',
  );
  // No unit, limits or usual value are known, so the type stands alone, with no empty brackets or
  // dash left behind.
  expect(valueHint(kind('A', '', { value_type: 'text' }), english)).toBe('text');
});

// The plain word for a number is in the map as well, so the test would catch a hint that took it
// instead of the one with the remark. An empty type gives an empty hint.
test('the hint calls a number by its word for values, not for telephones', () => {
  const senses = { Number: 'Numéro', 'Number¦a type of value': 'Numérique', Text: 'Texte' };
  const french = translator(new Map(Object.entries(senses)));
  const hints = ['number', 'text', ''].map((value_type) => valueHint(kind('A', '', { value_type }), french));
  expect(hints).toEqual(['Numérique', 'Texte', '']);
});

// In "8O" the second character is a letter. Spaces are taken out before checking, so " 1 200 " is
// 1200 and within the limits, while leading zeros stay as typed.
test.each([
  ['99999x', 'Enter a number'],
  ['8O', 'Enter a number'],
  ['99999', 'The number is too large'],
  [' 1 200 ', '1200'],
  ['', ''],
  ['0042', '0042'],
  // The usual value, and the one before, though the catalogue contradicts itself.
  ['0', '0'],
  ['60 s', '60 s'],
])('"%s" for a number from 1 to 3600: "%s"', (typed, expected) => {
  // "60 s" is passed as the value before and 0 is the usual one, which is why neither is refused,
  // though one is no number and the other lies below 1.
  const { value, error } = readValue(typed, kind('MOVING', '0', { min_value: 1, max_value: 3600 }), '60 s');
  expect(error || value).toBe(expected);
});

// Two zeros are read as no limits at all; taken literally they would allow nothing but 0. "0x1F"
// passes because its type is text, so the number check doesn't apply.
test('a catalogue that says 0 for limits that it does not know refuses no number, and a text is no number', () => {
  expect(readValue('-60', kind('OFFSET', '', { min_value: 0, max_value: 0 }))).toEqual({ value: '-60', error: '' });
  expect(readValue('0x1F', kind('MASK', '', { value_type: 'text' }))).toEqual({ value: '0x1F', error: '' });
});
