import { colorOfLine, consoleLines, fillOf } from './console_lines';
import { findDevices } from './devices';

const device = (vindex: number, tag: string, linked: boolean, username = '') =>
  ({ vindex, tag, serial: `86${vindex}`, username, linked }) as never;

test('linked devices come first, and a search finds plates, serials and owners', () => {
  const devices = [device(1, 'LT 1', false), device(2, 'LT 2', true, 'ANNE'), device(3, 'LT 3', false, 'Joanne')];
  const found = (search: string, onlyLinked = false) =>
    findDevices(devices, search, onlyLinked).map(({ vindex }) => vindex);
  expect(found('')).toEqual([2, 1, 3]);
  expect(found(' anne ')).toEqual([2, 3]);
  expect(found('lt', true)).toEqual([2]);
  expect(found('861')).toEqual([1]);
});

test('a device is shown its own lines, not those of one whose number begins alike', () => {
  const lines = ['12|ok', ' 12 |ok', '123|ok', '12', 'text 12|', '12 a|', 'free text'];
  expect(consoleLines(lines, 12).map(({ key }) => key)).toEqual([0, 1, 3]);
  expect(consoleLines(lines)).toHaveLength(7);
});

test.each([
  ['57|+OK, but an ALARM', '#f87171'],
  ['Command EXECUTED', '#4ade80'],
  ['command pending', '#fbbf24'],
  ['unknown Command', '#c084fc'],
  ['Setup', '#60affd'],
  ['57|12 km/h', '#cbd5e1'],
])('%s', (line, color) => {
  expect(colorOfLine(line)).toBe(color);
});

test('a console that fills up says how far', () => {
  expect(fillOf(460 * 1024, 524_288)).toEqual({ percent: 90, text: '460/512 Ko · 90%' });
});
