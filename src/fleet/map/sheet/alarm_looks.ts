import { TONES } from '@/core/theme/tones';

/** Short names, since a sheet has little room, and colours by alarm code. */
const LOOKS: Readonly<Record<number, readonly [name: string, color: string] | undefined>> = {
  200: ['Battery', '#ffc700'],
  208: ['GSM', '#ffc700'],
  300: ['Impact', TONES.red],
  301: ['Overspeed', '#eb2c00'],
  302: ['Idling', '#eb2c00'],
  303: ['Towing', '#eb2c00'],
  304: ['Braking', '#eb2c00'],
  305: ['Acceleration', '#eb2c00'],
  306: ['Cornering', '#eb2c00'],
  307: ['SOS', TONES.darkRed],
  712: ['Extended driving', '#CC00CC'],
  714: ['DMS Impact', '#CC00CC'],
  719: ['Collision', '#CC00CC'],
  720: ['Lane departure', '#CC00CC'],
  721: ['Distance', '#CC00CC'],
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
