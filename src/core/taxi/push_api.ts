/** The devices that the service may push messages to. Apart from the rest, as the first page needs it. */
import { api } from '../server/http';
import { flag, number, record, text } from '../server/read';

/** What became of a test push; the service's own account of itself is for whoever looks after it. */
export interface PushTest {
  ok: boolean;
  sent: number;
  /** Undefined when the service did not come so far as to look. */
  tokens_found: number | undefined;
  project_id: string;
  credentials_file_ok: boolean;
  access_token_ok: boolean;
  error: string;
}

const push = (task: string) => ({ plug: 'TaxiPush', package: 'taxi', task });

/** True when the server has taken the device's token. */
export async function registerPushToken(
  token: string,
  { app = 'fleet', platform = 'android', deviceInfo }: { app?: string; platform?: string; deviceInfo?: string } = {},
): Promise<boolean> {
  const body = { ...push('register'), token, app, platform, device_info: deviceInfo || undefined };
  return isSuccess((await api.post('', body)).data);
}

export async function unregisterPushToken(token: string): Promise<boolean> {
  return isSuccess((await api.post('', { ...push('unregister'), token })).data);
}

/** Has the server push a message to the user's devices. */
export async function testPushNotification(): Promise<PushTest> {
  const reply = record((await api.post('', push('test'), { once: true })).data);
  return {
    ok: flag(reply.ok),
    sent: number(reply.sent),
    tokens_found: number(reply.tokens_found, undefined),
    project_id: text(reply.project_id),
    credentials_file_ok: flag(reply.credentials_file_ok),
    access_token_ok: flag(reply.access_token_ok),
    error: text(reply.error),
  };
}

const isSuccess = (reply: unknown) => flag(record(reply).success);
