import { askAlarmKinds, askAside } from '../server/housekeeping';
import { rows, text } from '../server/read';
import { whileCurrent } from '../state/current';
import { notificationService } from './notification_service';

/** Cell of the display settings row that holds the alarm codes to notify, joined by commas. */
const ALARM_LIST_CELL = 12;

/** Takes over which alarms notify, and their names, from the server. When it can't say, what the device keeps holds. */
export async function loadAlarmSettings() {
  const isCurrent = whileCurrent();
  try {
    const [settings, alarms] = await Promise.all([askAside({ frm: 'DisplaySettings', task: 'load' }), askAlarmKinds()]);
    if (!isCurrent()) return;
    const row = rows(settings)[0];
    if (Array.isArray(row) && row.length > ALARM_LIST_CELL)
      notificationService.setAlarmList(text(row[ALARM_LIST_CELL]));
    const types = rows(alarms);
    if (!types.length) return;
    const named = types.map(({ aid, name }) => [text(aid || ''), text(name || '')] as const);
    notificationService.setAlarmNames(Object.fromEntries(named.filter(([code, name]) => code && name)));
  } catch {
    // What the device keeps holds.
  }
}
