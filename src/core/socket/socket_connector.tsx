import { useEffect, useEffectEvent } from 'react';

import { config } from '@/config';

import { Alert, requestAlert } from '../dialogs/alert_requests';
import { useT } from '../i18n';
import { openRoute } from '../navigation/waiting_route';
import { loadAlarmSettings } from '../notifications/alarm_settings';
import { setReader, type NotificationData } from '../notifications/notification_presses';
import { notificationService } from '../notifications/notification_service';
import { networkStatus } from '../server/network_status';
import { integer } from '../server/read';
import { useAuth } from '../session/session_context';
import { wsManager } from './socket';
import type { TaskEvent } from './socket_events';

/** Ties the realtime socket and the notifications to the signed-in user. It shows nothing. */
export function WebSocketConnector() {
  const { user, logout } = useAuth();
  const t = useT();
  const accid = user?.accid ?? 0;
  const session = user?.session;

  const connect = useEffectEvent(() => {
    if (!user) return;
    wsManager.connect({
      url: `${config.socketServer}/ws/WebNotifyer`,
      userId: user.accid,
      userLevel: user.subid > 0 ? 1 : 0,
      sessionId: user.session,
      accToken: user.token,
      subId: user.subid,
    });
  });
  const endSession = useEffectEvent(() => {
    logout().catch(() => undefined);
  });
  const announceTask = useEffectEvent((task: TaskEvent) => {
    const sign = /OVERDUE|REACHED/.test(task.notificationType) ? '⚠️' : '🔔';
    const title = `${sign} ${task.taskName || t('Scheduled task')}`;
    void notificationService.showTaskNotification(title, task.message);
    const view = { text: t('View'), style: 'primary', onPress: () => openRoute('Calendar') } as const;
    requestAlert({
      title,
      message: task.message,
      buttons: [{ text: t('Close'), style: 'cancel' }, view],
      passing: true,
    });
  });

  const tellOwner = useEffectEvent((name: string) => {
    const change = { text: t('Switch account'), onPress: () => openRoute('AccountSwitch') };
    Alert.alert(t('For another account'), name, [
      { text: t('Close'), style: 'cancel' },
      ...(user?.partner === 1 ? [change] : []),
    ]);
  });

  useEffect(() => setReader(user, tellOwner), [user]);
  useEffect(() => {
    void notificationService.init(accid);
    notificationService.onNotificationPress(openPressed);
  }, [accid]);

  useEffect(() => {
    if (!accid || !session) return;
    connect();
    networkStatus.start();
    notificationService.reset();
    void loadAlarmSettings();
    const ends = [
      wsManager.onLogout(endSession),
      wsManager.onAlarm((alarm) => void notificationService.showAlarmNotification(alarm)),
      wsManager.onTask(announceTask),
    ];
    return () => {
      ends.forEach((end) => end());
      wsManager.disconnect();
    };
  }, [accid, session]);

  return null;
}

function openPressed({ screen, vindex, alarmType }: NotificationData) {
  if (screen === 'Calendar' || screen === 'ServerMonitoring') openRoute(screen);
  if (screen !== 'Alerts') return;
  openRoute('MainTabs', {
    screen: 'Alerts',
    params: {
      fromNotif: true,
      vindex: vindex ? integer(vindex) : undefined,
      alarmType: alarmType ? integer(alarmType) : undefined,
    },
  });
}
