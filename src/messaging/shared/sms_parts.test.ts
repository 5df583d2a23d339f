import { partsOf } from './sms_parts';

test.each([
  ['', 1],
  ['é'.repeat(160), 1],
  ['x'.repeat(161), 2],
  ['x'.repeat(307), 3],
  ['€'.repeat(80), 1],
  ['€'.repeat(81), 2],
  // The last place of each of the first two stays empty.
  ['€'.repeat(153), 3],
  [`L’${'x'.repeat(68)}`, 1],
  [`L’${'x'.repeat(69)}`, 2],
  ['ç'.repeat(135), 3],
  ['🚚'.repeat(35), 1],
  ['🚚'.repeat(67), 3],
])('%j takes %i SMS', (message, parts) => expect(partsOf(message)).toBe(parts));
