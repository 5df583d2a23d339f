import { readable } from '../look/ink';
import { fmtAmount } from './amounts';
import { elapsedLabel, fmtDateTime, rateColor } from './format';
import { htmlToText } from './html_text';
import { AMOUNT, numberText, readChanged, readNumber, understoodText } from './number_text';

test.each([
  ['7,5', 7.5],
  ['15 000', 15000],
  ['1\u202f250\u00a0000,25', 1250000.25],
  ['2.', 2],
  [',5', 0.5],
  ['-4,05', -4.05],
  ['  12 ', 12],
  ['', undefined],
])('"%s" is read as %s', (text, value) => {
  expect(readNumber(text)).toEqual(value === undefined ? { error: '' } : { value, error: '' });
});

test.each(['7,5 L', '1,25.5', '1.250,5.5', '1 5', '12 34', '.', '-', '1e5', '0x10', '4°05'])(
  '"%s" is refused whole',
  (text) => {
    expect(readNumber(text)).toEqual({ error: 'Enter a number' });
  },
);

test.each([
  ['15,000', {}, undefined],
  ['-1,250', { min: -2000 }, undefined],
  ['0,125', {}, 0.125],
  ['15,0000', {}, 15],
  ['4,051', { min: -90, max: 90 }, 4.051],
  ['15,000', { min: 100 }, 15000],
  ['15,000', { whole: true }, 15000],
  ['30.000', { thousands: true }, 30000],
  ['1,250,000', { thousands: true }, 1250000],
  ['12500,50', { thousands: true }, 12500.5],
  ['12,500.50', { thousands: true }, 12500.5],
  ['-1.250.000,5', {}, -1250000.5],
  ['1,250.000', {}, 1250],
  ['12.500,00', { whole: true }, 12500],
])('"%s" within %j is %s', (text, limits, value) => {
  const error = value === undefined ? expect.stringContaining('Unclear') : '';
  expect(readNumber(text, limits)).toEqual({ value, error });
});

test.each([
  ['12.500', AMOUNT, '12500'],
  ['12,500.50', AMOUNT, '12500.5'],
  ['12,3450', AMOUNT, '12.3450'],
  ['15,000', { min: 100 }, '15000'],
  ['15,000', {}, '15,000'],
  ['15,000', { max: 5 }, '15,000'],
  ['1 250,50', AMOUNT, '1 250,50'],
  ['0042', {}, '0042'],
  ['0,00000012', {}, '0,00000012'],
])('"%s" within %j shows "%s" once its field is left', (typed, limits, shown) => {
  expect(understoodText(typed, limits)).toBe(shown);
});

test.each([
  [1234567.5, { language: 'fr-FR', unit: 'XAF' }, '1 234 568 XAF'],
  [1234.5, { language: 'en-US', decimals: 2 }, '1,234.50'],
  [12, { language: 'en-US', decimals: [0, 2] }, '12'],
  [0.3 - 0.1 - 0.2, { language: 'en-US', decimals: 2 }, '0.00'],
  [Number.NaN, { unit: 'XAF' }, '—'],
] as const)('%s as %j reads "%s"', (value, form, shown) => {
  expect(fmtAmount(value, form).replace(/\s/g, ' ')).toBe(shown);
});

test('numbers out of their limits are refused, the limits themselves are not', () => {
  const latitude = { min: -90, max: 90 };
  expect(readNumber('90', latitude).value).toBe(90);
  expect(readNumber('90,1', latitude)).toEqual({ error: 'The number is too large' });
  expect(readNumber('-91', latitude)).toEqual({ error: 'The number is too small' });
  expect(readNumber('2,5', { whole: true })).toEqual({ error: 'Enter a whole number' });
  expect(readNumber(' ', { required: true })).toEqual({ error: 'This field is required' });
  expect(readNumber(numberText(0.1)).value).toBe(0.1);
});

test.each([
  ['-5', -5, -5],
  ['-6', -5, 'The number is too small'],
  ['12.3450', 12.345, 12.345],
  ['50.000', 50, 50_000],
  ['', 50, 0],
])('"%s" where %s was stored is %s', (typed, stored, read) => {
  const { value, error } = readChanged(typed, stored, { min: 0, thousands: true });
  expect(error || value).toBe(read);
});

test.each([
  ['2024-05-01 10:59:59', '59 min'],
  ['2024-05-01 11:00:00', '1 h'],
  ['2024-05-03 09:59:00', '47 h'],
  ['2024-05-03 10:00:00', '2 j'],
  ['2024-05-01 09:00:00', '0 min'],
])('at %s the time since ten o’clock is %s', (now, label) => {
  jest.useFakeTimers({ now: new Date(now.replace(' ', 'T')) });
  expect(elapsedLabel('2024-05-01 10:00:00')).toBe(label);
  jest.useRealTimers();
});

test('what is no date is shown as it came', () => {
  expect([elapsedLabel(''), elapsedLabel('soon'), fmtDateTime(''), fmtDateTime('soon')]).toEqual([
    '—',
    '—',
    '—',
    'soon',
  ]);
  expect(fmtDateTime('2024-05-01 10:00:00')).toMatch(/2024.* 10:00/);
});

test('rates change colour at their thresholds', () => {
  expect([75, 74.9, 49.9, 24.9, Number.NaN].map(rateColor)).toEqual([
    '#22c55e',
    '#eab308',
    '#f97316',
    '#ef4444',
    '#ef4444',
  ]);
});

test('a colour changes only as far as it must to be read', () => {
  expect(readable('#1d5df1', '#ffffff')).toBe('#1d5df1');
  expect(readable('#f59e0b', '#111827')).toBe('#f59e0b');
  expect(readable('#f59e0b', '#ffffff')).not.toBe('#f59e0b');
  expect(readable('red', '#ffffff')).toBe('red');
});

test.each([
  ['R&eacute;paration de l&#39;alternateur', "Réparation de l'alternateur"],
  ['pression <5 bar, temp >80', 'pression <5 bar, temp >80'],
  ['<p>Called.</p><p>No&nbsp;answer<br />yet</p>', 'Called.\nNo answer\nyet'],
  ['a</div></div></DIV></div>b<BR /><br>c', 'a\nb\n\nc'],
  ['a &lt;b&gt; &amp;amp; <i>c</i><img src="x"> ', 'a <b> &amp; c'],
])('the web text "%s" reads as written', (html, text) => expect(htmlToText(html)).toBe(text));
