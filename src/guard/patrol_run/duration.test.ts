/*
 * Checks that a start in the future counts as 0, minutes round down and hours begin at 60.
 */
import { durationLabel } from './duration';

test.each([
  [-5, '0 min'],
  [59.9, '59 min'],
  [60, '1 h 00'],
  [125, '2 h 05'],
])('%s minutes after its start a patrol has taken %s', (minutes, label) => {
  const started_at = new Date(Date.now() - minutes * 60_000).toISOString();
  expect(durationLabel({ started_at, completed_at: null })).toBe(label);
});
