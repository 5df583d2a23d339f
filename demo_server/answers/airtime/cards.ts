/** The trackers' prepaid SIM cards and the refills that they were given, or wait for. */
import { DAY, HOUR } from '../../world/days';
import { perAccount } from '../../world/kept';
import { between, chance, pick } from '../../world/random';
import type { Fleet } from '../../world/world';
import { trackerOf, type Tracker } from '../trackers/managed';
import { firstScript, scriptBy } from './scripts';

export const [DONE_STATE, WAITING, FAILED] = [0, 1, 2];

export interface Refill {
  id: number;
  card: Card;
  amount: number;
  status: number;
  retry: number;
  queued: number;
  /** When it was carried out, be it in vain. */
  ended?: number;
  /** What the carrier answered. */
  reply: string;
}

export interface Card {
  tracker: Tracker;
  /** The script that tops it up, 0 for none. */
  script: number;
  refills: Refill[];
}

const MONTH = 30 * DAY;
/** A refill is queued so long before the card's month ends. */
const AHEAD = 14 * DAY;

/** Each card's month begins on a day of its own, with a refill. */
export const monthOf = (vindex: number, now: number) =>
  now - ((now + Math.floor(chance(vindex, 102) * 30) * DAY) % MONTH);

const SUCCESS = ['Recharge de {0} F effectuée. Merci.', 'Transaction réussie : {0} F crédités.'];
const FAILURE = ['Solde insuffisant, recharge non aboutie.', 'Échec : réseau occupé, veuillez réessayer.'];

export const cardsOf = perAccount((fleet): Map<number, Card> => {
  const cards = fleet.vehicles
    .filter(({ vindex }) => chance(vindex, 103) < 0.2)
    .flatMap((vehicle) => trackerOf(fleet, vehicle) ?? [])
    .map((tracker) => makeCard(fleet, tracker));
  return new Map(cards.map((card) => [card.tracker.vehicle.vindex, card]));
});

function makeCard({ world }: Fleet, tracker: Tracker): Card {
  const { vindex } = tracker.vehicle;
  const card: Card = { tracker, script: chance(vindex, 104) < 0.85 ? firstScript(tracker) : 0, refills: [] };
  const amount = scriptBy(world, card.script)?.amount;
  if (!amount) return card;
  const began = monthOf(vindex, world.began);
  const ended = Math.min(world.began, began + between(1, 9, vindex, 107) * HOUR);
  const done = {
    card,
    amount,
    status: DONE_STATE,
    retry: pick([0, 0, 0, 1], vindex, 108),
    queued: began - AHEAD + between(5, 18, vindex, 106) * HOUR,
    ended,
  };
  card.refills.push({ ...done, id: vindex * 10, reply: pick(SUCCESS, vindex, 109).replace('{0}', String(amount)) });
  const next = began + MONTH - AHEAD + between(5, 18, vindex, 105) * HOUR;
  if (next > world.began) return card;
  const isFailed = chance(vindex, 110) < 0.25;
  card.refills.push({
    id: vindex * 10 + 1,
    card,
    amount,
    queued: next,
    status: isFailed ? FAILED : WAITING,
    retry: isFailed ? pick([1, 2, 3], vindex, 111) : 0,
    reply: isFailed ? pick(FAILURE, vindex, 112) : '',
    ended: isFailed ? between(next, world.began, vindex, 114) : undefined,
  });
  return card;
}

/** The refill that a card lives on. */
export const lastRefill = ({ refills }: Card) =>
  refills
    .filter(({ status, ended }) => status === DONE_STATE && ended !== undefined)
    .reduce<Refill | undefined>((last, one) => ((one.ended ?? 0) > (last?.ended ?? 0) ? one : last), undefined);
