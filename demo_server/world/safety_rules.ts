import type { Trip } from './history';

interface SafetyRule {
  id: number;
  name: string;
  /** The moment at which a trip broke it. */
  broken(trip: Trip): number | undefined;
}

const alarmed = (code: number) => (trip: Trip) => trip.alarms.find((alarm) => alarm.code === code)?.at;

function atNight({ from, to }: Trip) {
  const hour = new Date(from.at).getHours();
  const nightfall = new Date(from.at).setHours(22, 0, 0, 0);
  return hour < 5 || hour >= 22 ? from.at : nightfall <= to.at ? nightfall : undefined;
}

/** What every account has forbidden its drivers. */
export const SAFETY_RULES: readonly SafetyRule[] = [
  { id: 1, name: 'No driving from 22:00 to 05:00', broken: atNight },
  { id: 2, name: 'Never above 90 km/h', broken: ({ top }) => (top.speed > 90 ? top.at : undefined) },
  { id: 3, name: 'No calls in restricted zones', broken: alarmed(1004) },
  { id: 4, name: 'No phone at the wheel', broken: alarmed(707) },
  { id: 5, name: 'No harsh braking', broken: alarmed(304) },
];
