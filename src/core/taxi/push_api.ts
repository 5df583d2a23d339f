import { api } from '../server/http';
import { fields, flag, number, optionalNumber, record, text } from '../server/read';
import { push } from './push_registration';

/** What became of a test push; the service's own account of itself is for whoever looks after it. */
export type PushTest = ReturnType<typeof readPushTest>;
const readPushTest = fields({
  ok: flag,
  sent: number,
  /** Undefined when the service did not come so far as to look. */
  tokens_found: optionalNumber,
  project_id: text,
  credentials_file_ok: flag,
  access_token_ok: flag,
  error: text,
});

/** Has the server push a message to the user's devices. */
export async function testPushNotification(): Promise<PushTest> {
  return readPushTest((await api.post('', push('test'), { once: true })).data);
}

export async function unregisterPushToken(token: string): Promise<boolean> {
  return flag(record((await api.post('', { ...push('unregister'), token })).data).success);
}
