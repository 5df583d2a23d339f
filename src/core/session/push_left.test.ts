import { push } from '@/platform/push/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { tokenStorage } from '../server/credentials';
import { setWire } from '../server/wire';
import { initPushToken, teardownPushToken } from './push_token';

test('a sign-out without network still ends the pushes, at the next start at the latest', async () => {
  jest.useFakeTimers();
  push.reset();
  storage.reset();
  storage.entries.set('fcm_install_fresh_v1', '1');
  const sent: string[] = [];
  setWire({
    async send({ body }) {
      const f = new URLSearchParams(String(body));
      sent.push(`${f.get('task')} ${f.get('acc_id')} ${f.get('acc_sid')} ${f.get('token')}`);
      return { status: 200, headers: {}, body: '{"success":true}' };
    },
    clearCookies() {},
  });
  tokenStorage.updateCache({ token: 'a', accountId: 100, subId: 8 });
  initPushToken();
  await jest.advanceTimersByTimeAsync(1000);
  push.available = false;
  await teardownPushToken();
  push.available = true;
  tokenStorage.updateCache({ token: 'b', accountId: 100, subId: 7 });
  initPushToken();
  await jest.advanceTimersByTimeAsync(1000);
  expect(sent).toEqual(['register 100 8 token-1', 'register 100 7 token-2']);
});
