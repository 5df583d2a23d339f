import { colorOfLine, linesOfDevice } from './device_lines';
import { DK } from './palette';

const textsOf = (...asked: Parameters<typeof linesOfDevice>) => linesOfDevice(...asked).map(({ text }) => text);

test('the terminal shows the lines about this tracker alone, the newest sixty', () => {
  const about = [
    ' 12 |ok',
    '[DEBUG] [8612] bytes accepted',
    'UCM STATUS 12 pending',
    'device → 12 is not connected',
    'UCM Error: unknown command X',
    'UCM HELP OUTPUT_SET;n=;state= - Switch one digital output',
  ];
  const others = [
    ...['123|ok', '12 ok', '[861] bytes', 'UCM STATUS 123 pending', 'sent → 120 times', 'STATUS 12 pending'],
    ...[
      'UCM STATUS 123 +OK at 12 km/h',
      'UCM Error: OUTPUT_SET → 123 n must be 1 to 12 or so',
      'UCMCAP 123 {"a": 12 }',
    ],
  ];
  expect(textsOf([...about, ...others], 12, '8612')).toEqual(about);
  expect(linesOfDevice(['[] nobody'], 12, '')).toEqual([]);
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
