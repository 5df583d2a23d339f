import { OWNER } from '../../world/accounts';
import { midnight } from '../../world/clock';
import { clientsOf, type Client } from '../../world/clients';
import { DAY, HOUR } from '../../world/days';
import { between, chance, pick } from '../../world/random';
import type { World } from '../../world/world';
import { BANKS } from './banks';
import { CATALOGUE, type Product } from './catalogue';
import type { BillingDocument, Books, DocumentType, Line, Settlement } from './records';
import { seedPayments } from './seed_payments';

const MONTHS = 14;
const FIRST_NUMBER = 4101;
const FIRST_ID = 310_000;

/**
 * What the account that everybody tries was sold, by months ago, as the chance that decides it for others: one document
 * of each kind, with a line of each kind.
 */
const OWN_SALES = new Map([0.78, 0.1, 0.65, 0.9, 0.97, 0.2].map((kind, back) => [back, kind]));

export function seedBooks(world: World): Books {
  const clients = clientsOf(world);
  const documents: BillingDocument[] = [];
  const write: Write = (client, at, lines, descript, more) => {
    const date = new Date(at);
    const index = documents.length;
    // Some twenty thousand of these: a plain literal is several times cheaper than parts that are joined.
    const document: BillingDocument = {
      id: FIRST_ID + index,
      number: FIRST_NUMBER + index,
      type: 1,
      client,
      at,
      descript,
      lines,
      vat: client.vat,
      discount: 0,
      discountKind: 0,
      month: date.getMonth() + 1,
      year: date.getFullYear(),
      valid: true,
      autogen: false,
      declared: false,
      settled: NONE,
      printed: NOTHING_ELSE,
    };
    documents.push(more ? Object.assign(document, more) : document);
  };
  // Everybody buys something new once in a few years.
  const buysIn = new Map(clients.map(({ id }) => [id, Math.floor(between(0, 28, id, 620))]));
  for (let back = MONTHS; back >= 0; back--) writeMonth(world.began, back, clients, buysIn, write);
  return { documents, payments: seedPayments(world.began, clients, documents), banks: [...BANKS] };
}

type Write = (client: Client, at: number, lines: Line[], descript: string, more?: Partial<BillingDocument>) => void;

const NOTHING_ELSE = {};
const NONE: readonly Settlement[] = [];
const SENT = { autogen: true };
const UNSEEN = { autogen: true, valid: false };

const line = ({ code, mode, name, price }: Product, qty: number, vehicles = 0, details = ''): Line => ({
  qty,
  name,
  details,
  vehicles,
  price,
  mode,
  usage: mode,
  code,
});

/** The subscriptions on the first, then what was sold in the days after it. */
function writeMonth(
  now: number,
  back: number,
  clients: readonly Client[],
  buysIn: ReadonlyMap<number, number>,
  write: Write,
) {
  const today = new Date(now);
  const first = new Date(today.getFullYear(), today.getMonth() - back, 1, 6).getTime();
  const month = new Date(first).getMonth() + 1;
  if (first > now) return;
  for (const client of clients) {
    const { billPeriod, id, since, vehicles } = client;
    if (!billPeriod || since > first || (month + id) % billPeriod) continue;
    const lines = subscription(billPeriod, fleetThen(vehicles, back), fuelVehicles(client));
    const text = billPeriod === 1 ? 'Abonnement mensuel' : `Abonnement ${billPeriod} mois`;
    // Some customers' bills are looked at before they go out.
    write(client, first, lines, text, back === 0 && (id % 9 === 0 || id === OWNER) ? UNSEEN : SENT);
  }
  const last = Math.min(now, midnight(first, 28));
  const buyers = clients.filter(({ id, active }) =>
    id === OWNER ? OWN_SALES.has(back) : active && buysIn.get(id) === back,
  );
  // From the middle on, or the accounts that sign in, which stand first, would always buy on the first.
  const half = buyers.length >> 1;
  [...buyers.slice(half), ...buyers.slice(0, half)].forEach((client, index) => {
    const at = first + ((last - first) * (index + 0.5)) / buyers.length + 3 * HOUR;
    if (at < now) sell(client, at, back, now - at > 4 * DAY, write);
  });
}

/** Thousands of bills are for one vehicle and a year: they share their lines, which are only ever replaced as a whole. */
const subscriptions = new Map<string, Line[]>();

function subscription(months: number, vehicles: number, withFuel: number): Line[] {
  const name = `${months} ${vehicles} ${withFuel}`;
  let lines = subscriptions.get(name);
  if (!lines) {
    lines = [line(CATALOGUE.tracking, months, vehicles)];
    if (withFuel) lines.push(line(CATALOGUE.fuelTracking, months, withFuel));
    subscriptions.set(name, lines);
  }
  return lines;
}

/** Of how many vehicles the fuel is watched as well. */
export const fuelVehicles = ({ id, vehicles }: Client) => (vehicles > 8 && id % 4 === 0 ? vehicles >> 2 : 0);

/** Fleets have grown by a few vehicles in these months. */
const fleetThen = (vehicles: number, back: number) => Math.max(1, Math.round(vehicles * (1 - back * 0.018)));

function sell(client: Client, at: number, back: number, seen: boolean, write: Write) {
  const { id } = client;
  const kind = (id === OWNER && OWN_SALES.get(back)) || chance(id, back, 640);
  const count = Math.ceil(between(0, client.corporate ? 5 : 1, id, back, 641));
  const type: DocumentType = kind < 0.7 ? 1 : kind < 0.88 ? 0 : kind < 0.96 ? 2 : 3;
  const extra = pick([CATALOGUE.cutOff, CATALOGUE.calibration], id, back, 642);
  const lines = [
    line(CATALOGUE.tracker, count, 0, 'Garantie 12 mois'),
    line(CATALOGUE.sim, count),
    line(CATALOGUE.installation, count),
    ...(kind < 0.3 ? [line(extra, 1, count)] : []),
    // Somebody forgot to say for how many vehicles.
    ...(kind > 0.6 ? [line(CATALOGUE.tracking, 12)] : []),
  ];
  const texts = ['Équipement de nouveaux véhicules', 'Extension de flotte', 'New vehicles', 'Équipement GPS'];
  const discount = count > 3 ? 0.1 : 0;
  write(client, at, lines, pick(texts, id, back, 643), { type, discount, valid: type !== 0 && seen });
}
