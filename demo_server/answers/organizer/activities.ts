/** What an account's people have done for its customers, and what they wrote to each other about it. */
import { OWNER } from '../../world/accounts';
import { customersOf } from '../../world/customers';
import { DAY, HOUR, MINUTE } from '../../world/days';
import { perAccount } from '../../world/kept';
import { between, chance, pick } from '../../world/random';
import { REASONS } from './activity_stories';
import { staffOf } from './staff';

export interface ActivityType {
  id: number;
  typename: string;
  category: number;
  /** What one such activity brings to whoever did it, in FCFA. */
  amount: number;
}

export interface Observation {
  id: number;
  author: number;
  at: number;
  content: string;
  attachment: string;
  /** Who has read it, its author aside. */
  readBy: Set<number>;
}

export interface Activity {
  id: number;
  /** 0 when the customer is no longer there. */
  customer: number;
  type: number;
  employee: number;
  /** One of the customer's vehicles, -1 for none. */
  vehicle: number;
  at: number;
  action: string;
  flow: Observation[];
}

export const isUnread = ({ author, readBy }: Observation, reader: number) => author !== reader && !readBy.has(reader);

export const unreadIn = ({ flow }: Activity, reader: number) => flow.filter((one) => isUnread(one, reader)).length;

export const typesOf = perAccount((): ActivityType[] =>
  REASONS.map(({ name, category, amount }, index) => ({ id: index + 1, typename: name, category, amount })),
);

const MANY = 140;
const FEW = 3;
/** What colleagues wrote in these last days may still be unread. */
const FRESH = 4 * DAY;

/** Newest first. */
export const activitiesOf = perAccount((fleet): Activity[] => {
  const customers = customersOf(fleet);
  const staff = staffOf({ fleet });
  const { began } = fleet.world;
  const count = fleet.account.id === OWNER ? MANY : customers.length ? FEW : 0;
  return Array.from({ length: count }, (_, index): Activity => {
    const id = fleet.account.id * 1000 + count - index;
    const type = reasonOf(chance(id, 421) * 100);
    const reason = REASONS[type]!;
    const [action = '', ...texts] = pick(reason.stories, id, 422);
    const able = staff.filter(({ category }) => category === reason.category);
    const employee = pick(able.length ? able : staff, id, 423).id;
    const customer = pick(customers, id, 424);
    // Most are recent; the oldest is from more than a year ago.
    const at = workingTime(began - HOUR - (index / count) ** 1.7 * 420 * DAY, id);
    const flow = texts.map((content, place): Observation => {
      const written = Math.min(began - (texts.length - place) * MINUTE, at + place * between(HOUR, 2 * DAY, id, 425));
      const author = place % 2 ? pick(staff, id, 426, place).id : employee;
      const unread = began - written < FRESH && chance(id, 427, place) < 0.6;
      const readBy = new Set(unread ? [] : staff.map((one) => one.id));
      return { id: id * 10 + place, author, at: written, content, attachment: '', readBy };
    });
    return {
      id,
      type: type + 1,
      employee,
      at,
      action,
      flow,
      customer: index === 11 ? 0 : customer.id,
      vehicle: reason.category === 2 && index !== 11 ? pick(customer.vehicles, id, 428).id : -1,
    };
  }).sort((a, b) => b.at - a.at);
});

function reasonOf(share: number) {
  let left = share;
  return REASONS.findIndex((reason) => (left -= reason.share) < 0);
}

/** The same day between 8 and 17 o'clock, and a Saturday for a Sunday; never later than given. */
function workingTime(latest: number, key: number) {
  const day = new Date(latest);
  if (day.getDay() === 0) day.setDate(day.getDate() - 1);
  day.setHours(8, Math.round(between(0, 540, key, 429)), 0, 0);
  return Math.min(latest, day.getTime());
}
