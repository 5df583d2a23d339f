import { colorOfLine, linesOfDevice } from './terminal_lines';
import { DK } from './palette';

const textsOf = (...asked: Parameters<typeof linesOfDevice>) => linesOfDevice(...asked).map(({ text }) => text);

test.each([
  [' 12 |ok', true],
  ['123|ok', false],
  ['12 ok', false],
  ['[DEBUG] [8612] bytes accepted', true],
  ['[DEBUG] [861] bytes accepted', false],
  ['STATUS 12 pending', false],
  ['UCM STATUS 12 pending', true],
  ['UCM STATUS 12', true],
  ['UCM STATUS 123 +OK at 12 km/h', false],
  ['UCMCAP 123 {"a": 12 }', false],
  ['UCM RESULT ENGINE_OFF 12 +OK done', true],
  ['UCM RESULT ENGINE_OFF 123 +OK done', false],
  ['UCM CMD ENGINE_OFF vehicle 12 done', true],
  ['UCM CMD ENGINE_OFF vehicle 123 done', false],
  ['UCM OK 2 commands for 12 queued', true],
  ['UCM ENGINE_OFF 864000000839414 → 12 sent', true],
  ['sent → 12', true],
  ['sent → 120 times', false],
  ['UCM Error: unknown command X', true],
  ['UCM Error: device → 12 is not connected', true],
  ['UCM Error: OUTPUT_SET → 123 n must be 1 to 12 or so', false],
  ['UCM HELP OUTPUT_SET;n=;state= - Switch one digital output', true],
])('"%s" is for the console of vehicle 12: %s', (line, isShown) => {
  expect(textsOf([line], 12, '8612')).toEqual(isShown ? [line] : []);
});

test('the terminal shows the newest sixty lines; a tracker without a serial has no lines by it', () => {
  expect(textsOf(['[] nobody'], 12, '')).toEqual([]);
  const many = Array.from({ length: 70 }, (_, at) => `12|${at}`);
  expect(textsOf(many, 12, '')).toEqual(many.slice(10));
});

test.each([
  ['12|ERROR: bad command', DK.red],
  ['UCM DRIVER_BADGES_PUSH 12 +OK done', DK.green],
  ['UCM STATUS 12 pending', DK.amber],
  ['UCMCAP 12 {"commands":[{"desc":"Clear errors"}]}', colorOfLine('12|here')],
])('%s has the colour of its meaning', (line, color) => {
  expect(colorOfLine(line)).toBe(color);
});
