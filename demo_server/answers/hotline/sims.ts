/** What a tracker's SIM card has used of its data, and how it is paid. */
import { dateText } from '../../world/clock';
import { DAY, lastHeard } from '../../world/days';
import { between, chance, pick } from '../../world/random';
import type { Tracker } from '../trackers/managed';

const MONTH = 30 * DAY;
/** Megabytes a month; some contracts have no limit. */
const ALLOWANCES = { cameras: [2048, 3072], position: [20, 30, 50] };
const REFILLS = { LAG: 'Lagune *155#', BAO: 'Baobab *880#', FLV: 'Fleuve SMS' };

export function simOf({ vehicle, carrier }: Tracker, now: number) {
  const { vindex, cameras } = vehicle;
  const allowance = pick(cameras ? ALLOWANCES.cameras : ALLOWANCES.position, vindex, 101);
  // Each card's month begins on a day of its own, and a silent tracker uses nothing.
  const renewed = now - ((now + Math.floor(chance(vindex, 102) * 30) * DAY) % MONTH);
  const used = Math.max(0, Math.min(now, lastHeard(vehicle, now)) - renewed) / MONTH;
  const prepaid = chance(vindex, 103) < 0.2;
  const refilled = prepaid && chance(vindex, 104) < 0.85;
  return {
    gprs_vol: Math.round(allowance * used * between(0.45, 1.35, vindex, 105) * 10) / 10,
    gprs_limit: chance(vindex, 106) < 0.08 ? 0 : allowance,
    imsi: `62402${String(1_000_000_000 + ((vindex * 7_368_787) % 8_999_999_999)).slice(0, 10)}`,
    prepaid: Number(prepaid),
    has_prepaid: Number(refilled),
    script_name: refilled ? REFILLS[carrier] : '',
    last_prepaid: refilled ? dateText(renewed) : '',
    last_prepaid_amount: refilled ? `${pick([1000, 2000, 5000], vindex, 107)} XAF` : '',
    airtime_retry: refilled ? pick([0, 0, 0, 1, 3], vindex, 108) : 0,
  };
}
