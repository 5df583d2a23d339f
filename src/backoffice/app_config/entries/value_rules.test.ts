import { decodeBoolean, encodeBoolean, isValidConfigKey, valueError, valueToSave } from './value_rules';

test.each([
  ['integer', ['-12', ' 7 ', ''], ['+7', '1.5', '1e3', '0x10']],
  ['number', ['-.5', '3.', '1e-3', ' '], ['1,5', '12 km', '0x10', 'Infinity']],
  ['json', ['7', '"a"', 'null', ' {"a":[1]} '], ["{'a':1}", '[1,]', 'on']],
  ['ip', ['anything'], []],
  ['duration', ['anything'], []],
])('values of the type %s', (data_type, good, bad) => {
  const refused = (config_value: string) => valueError({ data_type, config_value }) !== '';
  expect([good.filter(refused), bad.filter(refused)]).toEqual([[], bad]);
});

test('a number is sent without the blanks around it, a text with them', () => {
  const sent = (data_type: string) => valueToSave({ data_type, config_value: ' 12 ' });
  expect(['integer', 'number', 'string', 'json'].map(sent)).toEqual(['12', '12', ' 12 ', ' 12 ']);
});

test('keys have letters, digits and underscores', () => {
  expect(['smtp_port', '2fa', 'É', 'a.b', 'a-b', 'a b', ''].filter(isValidConfigKey)).toEqual(['smtp_port', '2fa']);
});

test.each([
  ['1', true, ['1', '0']],
  [' 0 ', false, ['1', '0']],
  [' Yes ', true, ['true', 'false']],
  ['ON', true, ['true', 'false']],
  ['y', false, ['true', 'false']],
  ['', false, ['true', 'false']],
])('a switch that was stored as "%s"', (opened, isOn, written) => {
  expect(decodeBoolean(opened)).toBe(isOn);
  expect([encodeBoolean(true, opened), encodeBoolean(false, opened)]).toEqual(written);
});
