import { Alert } from '@/core/dialogs/alerts';
import type { Translate } from '@/core/i18n';

/** For what the server must do at once: says so when there was no connection. Gives back whether it went out. */
export function sayIfUnsent(sent: boolean, t: Translate): boolean {
  if (!sent) Alert.alert(t('Error'), t('Cannot contact server.'));
  return sent;
}
