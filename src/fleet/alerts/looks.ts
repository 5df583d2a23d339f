import type { GlyphName } from '@/core/theme/icon';

import { alarmIcon, alarmTypeColor, type AlertsInfoRow } from '../api/alarms';

export interface AlarmLook {
  name: string;
  color: string;
  icon: GlyphName;
}

/** How an alarm code shows, by the account's own names and colour classes. */
export function alarmLook(code: number, summary: readonly AlertsInfoRow[]): AlarmLook {
  const info = summary.find(({ aid }) => aid === code);
  return { name: info?.name || `#${code}`, color: alarmTypeColor(info?.type), icon: alarmIcon(code) };
}

/** Cameras raise the codes 700 to 799. */
export const isCameraAlarm = (code: number) => code >= 700 && code <= 799;
