import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';

import { adminSocket } from './admin_socket';

/**
 * What is sent without a connection is lost, and nobody would know. So whatever the user has sent goes through the
 * function that this gives: it calls `send` while there is a connection. Otherwise it looks for one, and says so.
 */
export function useLink() {
  const t = useT();
  return (send: () => void) => {
    if (adminSocket.isConnected) return send();
    adminSocket.retry();
    Alert.alert(
      t('Diagnostic link'),
      t(
        'Not connected to the diagnostic server: the command would be dropped without a trace. Wait for the link, or check your session.',
      ),
    );
  };
}

/** Asks before something is sent. */
export function useConfirm() {
  const t = useT();
  const whenLinked = useLink();
  return (title: string, text: string, send: () => void, accept = t('Confirm')) =>
    Alert.alert(title, text, [
      { text: t('Cancel'), style: 'cancel' },
      // The connection may have gone while the question stood.
      { text: accept, style: 'destructive', onPress: () => whenLinked(send) },
    ]);
}
