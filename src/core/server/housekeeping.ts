import { sharedAnswer } from '../state/shared_answer';
import { api, type Fields } from './http';
import { serverLanguageTold } from './server_menu';

/**
 * As `ask`, for what the application wants to know by itself while no screen waits for it: it leaves the connections to
 * the screens, and comes in the user's language.
 */
export async function askAside(params: Fields): Promise<unknown> {
  await serverLanguageTold();
  return (await api.get('', { params, canWait: true })).data;
}

/** The kinds of alarms with their names and how many there are: for the notifications, and for the tabs. */
export const askAlarmKinds = sharedAnswer(() => askAside({ sys: 'GetAlertsInfos' }));
