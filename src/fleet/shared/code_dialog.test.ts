/*
 * Checks which typed codes `isSecurityCode` accepts.
 */
import { config } from '@/config';

import { isSecurityCode } from './code_dialog';

test.each([
  ['the code itself', 'AB-1234-efgh-567', 'AB-1234-efgh-567', true],
  ['another letter case', 'AB-1234-efgh-567', 'ab-1234-efgh-567', false],
  ['a blank too much', 'AB-1234-efgh-567', 'AB-1234-efgh-567 ', false],
  ['nothing, where none is set', '', '', false],
  ['a code that is set too short', 'AB-1234', 'AB-1234', false],
])('%s: %j, typed %j, is accepted: %j', (_, code, typed, accepted) => {
  // The config object is shared, so each row sets its own code first; the function reads it anew
  // on every call.
  config.securityCode = code;
  expect(isSecurityCode(typed)).toBe(accepted);
});
