import { Alert } from '@/core/dialogs/alerts';
import type { Translate } from '@/core/i18n';
import { report } from '@/core/report';
import { hasSessionEnded, LOG_IN_AGAIN } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { getConnectionStatus } from '@/fleet/api/history';

/** For what the server must do at once: says so when there was no connection. Gives back whether it went out. */
export function sayIfUnsent(sent: boolean, t: Translate): boolean {
  if (!sent) {
    Alert.alert(t('Error'), t('Cannot contact server.'));
    void sayIfEnded(t);
  }
  return sent;
}

/** The socket doesn't tell that the session has ended. Any request does, and then that takes the place of the dialog. */
async function sayIfEnded(t: Translate) {
  const current = whileCurrent();
  try {
    await getConnectionStatus();
  } catch (failure) {
    report('chat session', failure);
    if (current() && hasSessionEnded(failure)) Alert.alert(t('Error'), t(LOG_IN_AGAIN));
  }
}
