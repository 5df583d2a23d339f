import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';

import { adminSocket } from './admin_socket';

/**
 * What is sent without a connection is lost, and nobody would know. So whatever the user has sent goes through the
 * function that this gives: it calls `send` while there is a connection, and says otherwise that there is none.
 */
export function useLink() {
  const t = useT();
  return (send: () => void) => {
    if (adminSocket.isConnected) return send();
    Alert.alert(
      t('Diagnostic link'),
      t(
        'Not connected to the diagnostic server: the command would be dropped without a trace. Wait for the link, or check your session.',
      ),
    );
  };
}
