import { config } from '@/config';

import { isOperator, mayAdminister, mayRunPlatform } from './rights';
import type { SessionUser } from './session_context';

const OPERATOR = config.operatorAccountId;

test.each([
  // account, sub-user, who it is, the rights in the order below
  [OPERATOR, -1, 'the operator', [true, true, true]],
  [OPERATOR, 7, 'the operator’s staff', [true, true, false]],
  [56, 0, 'a customer', [false, true, false]],
  [56, 7, 'a customer’s staff', [false, false, false]],
])('account %d, sub-user %d is %s', (accid, subid, _, rights) => {
  const user = { accid, subid } as SessionUser;
  expect([isOperator(user), mayAdminister(user), mayRunPlatform(user)]).toEqual(rights);
});

test('while the setting names no operator, nobody is one', () => {
  const named = jest.replaceProperty(config, 'operatorAccountId', 0);
  expect([isOperator({ accid: 0 }), isOperator(null), mayAdminister(null), mayRunPlatform(null)]).not.toContain(true);
  named.restore();
});
