import { renderHook } from '@testing-library/react-native';

import { config } from '@/config';

import { signedIn } from '../testing';
import { useBillingAccess, useBillingRefresh } from './billing';
import { emitBilling } from './changes';

const operator = config.operatorAccountId;

test.each([
  // account, sub-user, partner, the rights in the order below
  [operator, 0, 0, [true, false, false, true, true]],
  [operator, 7, 0, [true, true, false, true, true]],
  [56, -1, 1, [true, false, false, true, true]],
  [56, 7, 1, [false, true, false, false, true]],
  [56, 0, 0, [true, false, true, false, false]],
  [56, 7, 0, [false, true, true, false, false]],
])('account %d, sub-user %d, partner %d', (accid, subid, partner, rights) => {
  const { result } = renderHook(useBillingAccess, { wrapper: signedIn({ accid, subid, partner }) });
  const { isMainUser, isSubUser, isReadOnly, canWrite, canManageUnattributed, ownAccountId } = result.current;
  expect([isMainUser, isSubUser, isReadOnly, canWrite, canManageUnattributed]).toEqual(rights);
  expect(ownAccountId).toBe(accid);
});

test('nobody signed in has no rights', () => {
  const { result } = renderHook(useBillingAccess, { wrapper: signedIn({}, { user: null }) });
  expect(Object.values(result.current)).toEqual([false, false, false, false, false, 0]);
});

test('any number of changes in a row refresh a screen once, with what it wants by then', () => {
  jest.useFakeTimers();
  const [before, after] = [jest.fn(), jest.fn()];
  const { rerender, unmount } = renderHook(
    ({ refresh }: { refresh: () => void }) => useBillingRefresh(['invoice', 'payment'], refresh),
    { initialProps: { refresh: before } },
  );
  emitBilling('invoice', 'payment');
  emitBilling('payment');
  emitBilling('bank');
  rerender({ refresh: after });
  jest.runAllTimers();
  expect([before.mock.calls.length, after.mock.calls.length]).toEqual([0, 1]);
  emitBilling('invoice');
  unmount();
  jest.runAllTimers();
  expect(after).toHaveBeenCalledTimes(1);
});
