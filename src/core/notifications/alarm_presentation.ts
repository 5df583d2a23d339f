import { integer } from '../server/read';
import type { AlarmEvent } from '../socket/socket_events';
import { TONES } from '../theme/tones';
import { formatTime, readDate } from '../time/days';
import { getAlarmTypeByCode } from './alarm_types';

/** How an alarm reads as a notification. The texts are French for every user, as are the alarms' names. */
export function presentAlarm(event: AlarmEvent, names: ReadonlyMap<string, string>) {
  const { alarmType, date, speed, maxsp, driver } = event;
  const type = getAlarmTypeByCode(integer(alarmType));
  const limit = maxsp > 0 && speed > maxsp ? ` (max ${maxsp})` : '';
  const parts = [
    type?.name ?? names.get(alarmType) ?? `Alerte #${alarmType}`,
    formatDateLocale(date),
    speed > 0 && `${Math.round(speed)} km/h${limit}`,
    driver && `👤 ${driver}`,
  ];
  return {
    title: event.tag || 'Alerte véhicule',
    subtitle: (event.zone || event.location).slice(0, 60),
    body: parts.filter(Boolean).join(' • '),
    color: type?.color ?? getAlarmColor(alarmType),
    priority: type?.priority,
  };
}

/** The colour of an alarm that the catalogue lacks, by the range of its code. */
export function getAlarmColor(alarmType: string) {
  const code = integer(alarmType);
  if (code >= 400 && code < 500) return TONES.amber;
  if (code >= 1000) return TONES.blue;
  if (code >= 200 && code < 300) return '#6b7280';
  return TONES.red;
}

/** The time of day, as the server wrote it where it can be seen. */
export function formatDateLocale(date: string) {
  const time = /\d\d:\d\d/.exec(date)?.[0];
  if (time) return time;
  const read = readDate(date);
  return read ? formatTime(read) : date;
}
