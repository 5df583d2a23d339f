import { TONES } from '@/core/theme/tones';

import { ALARM_COLORS } from '../../shared/colors';

/** Short names, since a sheet has little room, and colours by alarm code. */
const LOOKS: Readonly<Record<number, readonly [name: string, color: string] | undefined>> = {
  200: ['Battery', ALARM_COLORS.device],
  208: ['GSM', ALARM_COLORS.device],
  300: ['Impact', TONES.red],
  301: ['Overspeed', ALARM_COLORS.driving],
  302: ['Idling', ALARM_COLORS.driving],
  303: ['Towing', ALARM_COLORS.driving],
  304: ['Braking', ALARM_COLORS.driving],
  305: ['Acceleration', ALARM_COLORS.driving],
  306: ['Cornering', ALARM_COLORS.driving],
  307: ['SOS', TONES.darkRed],
  712: ['Extended driving', ALARM_COLORS.camera],
  714: ['DMS Impact', ALARM_COLORS.camera],
  719: ['Collision', ALARM_COLORS.camera],
  720: ['Lane departure', ALARM_COLORS.camera],
  721: ['Distance', ALARM_COLORS.camera],
};

export function alarmLook(code: number) {
  const [name, color] = LOOKS[code] ?? [`#${code}`, TONES.red];
  return { name, color };
}

/** The codes among the alerts, in ascending order, and how often each is there. */
export function countCodes(alerts: readonly { aid: number }[]): [code: number, count: number][] {
  const counts = new Map<number, number>();
  for (const { aid } of alerts) counts.set(aid, (counts.get(aid) ?? 0) + 1);
  return [...counts].sort(([one], [other]) => one - other);
}
