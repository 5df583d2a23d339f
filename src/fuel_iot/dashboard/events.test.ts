/*
 * Pins how fuel events are worded and added up: signs, rounding and what counts as a loss.
 */
import { changeText, eventName, levelsText, litresText } from '../shared/labels';
import { totalsOf } from './fuel_totals';

// The kind decides the sign for refills, losses and thefts, whatever sign was sent: a refill of
// -30.6 still reads +31.
test.each([
  ['refill', 30.6, '+31 L'],
  ['refill', -30.6, '+31 L'],
  ['loss', -12.4, '−12 L'],
  ['theft', 40, '−40 L'],
  ['calibration', 12, '+12 L'],
  ['low_level', 0, ''],
])('a %s of %s litres reads "%s"', (event_type, volume_delta, shown) => {
  // Turns whatever space the formatter puts before the unit into a plain one.
  expect(litresText({ event_type, volume_delta }).replace(/\s/g, ' ')).toBe(shown);
});

test('a change reads as it was measured', () => {
  // Halves round away from zero, where Math.round would make -12.5 into -12, and -0.4 loses its
  // sign.
  const texts = [-30.6, -12.5, -0.4, 12.5].map((litres) => changeText(litres).replace(/\s/g, ' '));
  expect(texts).toEqual(['−31 L', '−13 L', '0 L', '+13 L']);
});

test('a theft is a loss too, and a refill that took something away adds nothing', () => {
  const event = (event_type: string, volume_delta: number) => ({ event_type, volume_delta });
  const events = [
    event('refill', 40),
    event('refill', -5),
    event('loss', -10),
    event('theft', -30),
    event('low_level', 0),
  ];
  // The refill of -5 is counted but adds 0 litres; the losses are 10 + 30.
  expect(totalsOf([{ total_consumption: 12.5 }, { total_consumption: 0 }], events)).toEqual({
    used: 12.5,
    refills: { count: 2, litres: 40 },
    losses: { count: 2, litres: 40 },
  });
});

test('kinds of events and levels are written out', () => {
  expect(eventName('sensor_fault')).toBe('Sensor fault');
  expect(levelsText({ level_before: 20.4, level_after: 91.6 })).toBe('20% → 92%');
  // Both levels round to 10, so one number is enough.
  expect(levelsText({ level_before: 9.6, level_after: 9.8 })).toBe('10%');
});
