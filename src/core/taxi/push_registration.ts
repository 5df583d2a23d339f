import { api } from '../server/http';
import { flag, record } from '../server/read';

/** A call about the devices that the service may push messages to. */
export const push = (task: string) => ({ plug: 'TaxiPush', package: 'taxi', task });

/** True when the server has taken the device's token. Apart from the other calls, as every start needs it. */
export async function registerPushToken(
  token: string,
  { app = 'fleet', platform = 'android', deviceInfo }: { app?: string; platform?: string; deviceInfo?: string } = {},
): Promise<boolean> {
  const body = { ...push('register'), token, app, platform, device_info: deviceInfo || undefined };
  return flag(record((await api.post('', body, { canWait: true })).data).success);
}
