/*
 * Runs readParams over hand-made parameters and compares the whole result, so a value landing in
 * the wrong one of values, missing and malformed fails too.
 */
import type { AffordanceParam } from '../../api/accessories';
import { readParams } from './param_values';

const param = (id: string, data_type: string, more: Partial<AffordanceParam> = {}): AffordanceParam => ({
  id,
  label: id.toUpperCase(),
  descript: '',
  data_type,
  required: false,
  allowed: [],
  min_value: '',
  max_value: '',
  default_value: '',
  ...more,
});

// Digits stay as typed where they already match the number read: "1 234,50" keeps its last 0.
// "1.234,50" matches neither as "1.234.50" nor as "1.23450", so the number itself is written out:
// "1234.5".
test.each([
  ['float', '2,5', '2.5'],
  ['int', '5,000', '5000'],
  ['float', '-3', '-3'],
  ['int(11)', '0420', '0420'],
  ['bigint', '123456789012345678', '123456789012345678'],
  ['double precision', '1 234,50', '1234.50'],
  ['float', '1.234,50', '1234.5'],
  ['float', '', ''],
  ['string', ' 2,5 ', ' 2,5 '],
  // It only begins like a number's type.
  ['interval', '2,5', '2,5'],
])('for a %s "%s" is sent as "%s"', (type, typed, sent) => {
  expect(readParams([param('a', type)], { a: typed })).toEqual({ values: { a: sent }, missing: [], malformed: [] });
});

test('what is missing, and what is no number, is named and not sent', () => {
  const params = [param('a', 'string', { required: true }), param('b', 'int'), param('c', 'float')];
  const read = readParams(params, { a: '  ', b: '2.5', c: '12km' });
  expect(read).toEqual({ values: {}, missing: ['A'], malformed: ['B', 'C'] });
});
