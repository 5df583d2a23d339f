import { act, renderHook } from '@testing-library/react-native';

import '@/core/billing/cache_keys';
import { clearAllCaches } from '@/core/state/caches';
import { storage } from '@/platform/storage/index.fake';

import { useBillingPrefs } from './prefs';

const KEY = '@invoices/cache/uiPrefs/v1';

test('a choice keeps those of others, also what nobody here knows, and outlives a change of account', async () => {
  await storage.set(
    KEY,
    '{"tab":"activity","sort":"date","taxModes":[1,0,1],"taxDate1":"2027-02-30","taxFilter":"hidden"}',
  );
  const { result } = renderHook(useBillingPrefs);
  await act(async () => {
    result.current[1]({ expanded: false });
    result.current[1]({ taxFilter: 'all' });
    await clearAllCaches();
  });
  expect(result.current[0]).toEqual({ expanded: false, taxFilter: 'all' });
  expect(JSON.parse((await storage.get(KEY))!)).toEqual({
    tab: 'activity',
    sort: 'date',
    taxModes: [1, 0, 1],
    taxDate1: '2027-02-30',
    expanded: false,
    taxFilter: 'all',
  });
});
