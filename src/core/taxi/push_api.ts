/** The devices that the service may push messages to. Apart from the rest, as the first page needs it. */
import { api } from '../server/http';
import { fields, flag, number, optionalNumber, record, text } from '../server/read';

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

const push = (task: string) => ({ plug: 'TaxiPush', package: 'taxi', task });

/** True when the server has taken the device's token. */
export async function registerPushToken(
  token: string,
  { app = 'fleet', platform = 'android', deviceInfo }: { app?: string; platform?: string; deviceInfo?: string } = {},
): Promise<boolean> {
  const body = { ...push('register'), token, app, platform, device_info: deviceInfo || undefined };
  return isSuccess((await api.post('', body, { canWait: true })).data);
}

export async function unregisterPushToken(token: string): Promise<boolean> {
  return isSuccess((await api.post('', { ...push('unregister'), token })).data);
}

/** Has the server push a message to the user's devices. */
export async function testPushNotification(): Promise<PushTest> {
  return readPushTest((await api.post('', push('test'), { once: true })).data);
}

const isSuccess = (reply: unknown) => flag(record(reply).success);
