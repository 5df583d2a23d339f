import { notificationService } from '@/core/notifications/notification_service';
import { whileCurrent } from '@/core/state/current';
import { appState } from '@/platform/app_state';

import { getConnectionStatus, type ConnectionStatus } from '../api/history';

const CHECK_EVERY = 30 * 60 * 1000;
const ALARMING_BELOW = 50;

interface Handlers {
  onStatus: (status: ConnectionStatus) => void;
  /** The rate has fallen while the user looks at the application. */
  onFall: () => void;
}

/** Watches over the share of the fleet that is connected; one notification for each fall below half. */
export function watchConnectivity({ onStatus, onFall }: Handlers): () => void {
  const isCurrent = whileCurrent();
  let stopped = false;
  let notified = false;

  const check = async () => {
    const status = await getConnectionStatus().catch(() => null);
    if (!status || stopped || !isCurrent()) return;
    onStatus(status);
    const rate = status.fleet > 0 ? (status.online / status.fleet) * 100 : 100;
    if (rate >= ALARMING_BELOW) {
      notified = false;
    } else if (!notified) {
      notified = true;
      notificationService.showServiceAlertNotification(rate, status.online, status.fleet).catch(() => undefined);
      if (appState.current() === 'active') onFall();
    }
  };

  void check();
  const timer = setInterval(() => void check(), CHECK_EVERY);
  return () => {
    stopped = true;
    clearInterval(timer);
  };
}
