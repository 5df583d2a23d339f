/** What a tracker's SIM card has used of its data, and how it is paid. */
import { dateText } from '../../world/clock';
import { DAY, lastHeard } from '../../world/days';
import { between, chance, pick } from '../../world/random';
import { cardsOf, lastRefill, monthOf } from '../airtime/cards';
import { scriptBy } from '../airtime/scripts';
import type { Tracker } from '../trackers/managed';

/**
 * A fixed length by which the time since renewal is divided to get the share of the month used.
 */
const MONTH = 30 * DAY;
/** Megabytes a month; some contracts have no limit. */
const ALLOWANCES = { cameras: [2048, 3072], position: [20, 30, 50] };

export function simOf({ fleet, vehicle }: Tracker, now: number) {
  const { vindex, cameras } = vehicle;
  const allowance = pick(cameras ? ALLOWANCES.cameras : ALLOWANCES.position, vindex, 101);
  // Use counts from here to the last sign of life. With 15 days between them, 30 MB allowed and a
  // factor of 0.9, that is 0.5 × 30 × 0.9 = 13.5 MB. A tracker silent since before the renewal
  // gets 0.
  const renewed = monthOf(vindex, now);
  // A silent tracker uses nothing.
  const used = Math.max(0, Math.min(now, lastHeard(vehicle, now)) - renewed) / MONTH;
  const card = cardsOf(fleet).get(vindex);
  const refill = card && lastRefill(card);
  // A limit of 0 means none, though the volume is still worked out from the allowance. Without a
  // card the prepaid fields fall back to 0 or ''; a refill that has not ended shows its amount but
  // no date.
  return {
    gprs_vol: Math.round(allowance * used * between(0.45, 1.35, vindex, 105) * 10) / 10,
    gprs_limit: chance(vindex, 106) < 0.08 ? 0 : allowance,
    imsi: `62402${String(1_000_000_000 + ((vindex * 7_368_787) % 8_999_999_999)).slice(0, 10)}`,
    prepaid: Number(card !== undefined),
    has_prepaid: Number(Boolean(card?.script)),
    script_name: card?.script ? (scriptBy(fleet.world, card.script)?.script_name ?? '') : '',
    last_prepaid: refill?.ended ? dateText(refill.ended) : '',
    last_prepaid_amount: refill ? `${refill.amount} XAF` : '',
    airtime_retry: card?.refills.at(-1)?.retry ?? 0,
  };
}
