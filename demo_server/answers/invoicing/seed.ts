import { OPERATOR, PARTNER } from '../../world/accounts';
import { midnight } from '../../world/clock';
import { clientsOf, type Client } from '../../world/clients';
import { DAY, HOUR } from '../../world/days';
import { between, chance, pick } from '../../world/random';
import type { World } from '../../world/world';
import { bankFor, BANKS } from './banks';
import type { BillingDocument, Books, DocumentType, Line, Payment, PaymentStatus } from './records';
import { CATALOGUE, type Product } from './catalogue';
import { dueOf, IS_RATE, paidOf, settle } from './money';

const MONTHS = 14;
const FIRST_NUMBER = 4101;
const FIRST_ID = 310_000;
const FIRST_PAYMENT = 520_000;

/** How customers pay: most within weeks, a few never. */
type Habit = 'prompt' | 'slow' | 'never';
const habitOf = (id: number): Habit => (chance(id, 630) < 0.72 ? 'prompt' : chance(id, 631) < 0.9 ? 'slow' : 'never');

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
      settled: [],
      printed: NOTHING_ELSE,
    };
    documents.push(more ? Object.assign(document, more) : document);
  };
  for (let back = MONTHS; back >= 0; back--) writeMonth(world.began, back, clients, write);
  return { documents, payments: pay(world.began, documents), banks: [...BANKS] };
}

type Write = (client: Client, at: number, lines: Line[], descript: string, more?: Partial<BillingDocument>) => void;

const NOTHING_ELSE = {};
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
function writeMonth(now: number, back: number, clients: readonly Client[], write: Write) {
  const today = new Date(now);
  const first = new Date(today.getFullYear(), today.getMonth() - back, 1, 6).getTime();
  const month = new Date(first).getMonth() + 1;
  if (first > now) return;
  for (const client of clients) {
    const { billPeriod, id, since, vehicles } = client;
    if (!billPeriod || since > first || (month + id) % billPeriod) continue;
    const lines = [line(CATALOGUE.tracking, billPeriod, fleetThen(vehicles, back))];
    const withFuel = fuelVehicles(client);
    if (withFuel) lines.push(line(CATALOGUE.fuelTracking, billPeriod, withFuel));
    const text = billPeriod === 1 ? 'Abonnement mensuel' : `Abonnement ${billPeriod} mois`;
    // Some customers' bills are looked at before they go out.
    write(client, first, lines, text, back > 0 || id % 9 > 0 ? SENT : UNSEEN);
  }
  const last = Math.min(now, midnight(first, 28));
  const buyers = clients.filter(({ id, active }) => active && chance(id, back, 620) < 0.035);
  buyers.forEach((client, index) => {
    const at = first + ((last - first) * (index + 0.5)) / buyers.length + 3 * HOUR;
    if (at < now) sell(client, at, (now - at) / DAY, write);
  });
}

/** Of how many vehicles the fuel is watched as well. */
export const fuelVehicles = ({ id, vehicles }: Client) => (vehicles > 8 && id % 4 === 0 ? vehicles >> 2 : 0);

/** Fleets have grown by a few vehicles in these months. */
const fleetThen = (vehicles: number, back: number) => Math.max(1, Math.round(vehicles * (1 - back * 0.018)));

function sell(client: Client, at: number, age: number, write: Write) {
  const { id } = client;
  const kind = chance(id, 640);
  const count = Math.ceil(between(0, client.corporate ? 5 : 1, id, 641));
  const type: DocumentType = kind < 0.7 ? 1 : kind < 0.88 ? 0 : kind < 0.96 ? 2 : 3;
  const extra = pick([CATALOGUE.cutOff, CATALOGUE.calibration], id, 642);
  const lines = [
    line(CATALOGUE.tracker, count, 0, 'Garantie 12 mois'),
    line(CATALOGUE.sim, count),
    line(CATALOGUE.installation, count),
    ...(kind < 0.3 ? [line(extra, 1, count)] : []),
    // Somebody forgot to say for how many vehicles.
    ...(kind > 0.6 ? [line(CATALOGUE.tracking, 12)] : []),
  ];
  const texts = ['Équipement de nouveaux véhicules', 'Extension de flotte', 'New vehicles', 'Équipement GPS'];
  const discount = count > 3 ? 0.05 : 0;
  write(client, at, lines, pick(texts, id, 643), { type, discount, valid: type !== 0 && age > 4 });
}

const open = (documents: readonly BillingDocument[]) =>
  documents.reduce((sum, document) => sum + dueOf(document) - paidOf(document), 0);

function pay(now: number, documents: readonly BillingDocument[]): Payment[] {
  const payments: { made: Payment; bills: BillingDocument[] }[] = [];
  const waiting = new Map<Client, BillingDocument[]>();
  for (const document of documents) {
    if (document.type !== 1 || !document.valid) continue;
    const { client, id } = document;
    const habit = habitOf(client.id);
    const bills = [...(waiting.get(client) ?? []), document];
    // The slow ones settle a few bills at once.
    const pays = habit === 'prompt' || (habit === 'slow' && (id + client.id) % 3 === 0);
    const at = midnight(document.at, Math.ceil(between(2, habit === 'prompt' ? 30 : 60, id, 650))) + 10 * HOUR;
    waiting.set(client, pays ? [] : bills);
    if (pays && at < now) payments.push({ made: payment(client, at, bills, now), bills });
  }
  payments.sort((a, b) => a.made.at - b.made.at);
  return payments.map(({ made, bills }, index) => {
    made.id = FIRST_PAYMENT + index;
    if (made.status === 1) settle(made, bills);
    for (const bill of bills) bill.declared = bill.vat > 0 && made.status === 1 && now - made.at > 40 * DAY;
    return made;
  });
}

function payment(client: Client, at: number, bills: readonly BillingDocument[], now: number): Payment {
  const id = bills[0]?.id ?? 0;
  const { corporate, partner, vat } = client;
  const method = corporate ? pick([1, 1, 2, 2, 2, 3, 4], id, 651) : pick([3, 3, 4, 4, 4, 5], id, 651);
  // Large companies and offices keep the taxes and pay them to the State themselves.
  const holdVat = vat > 0 && client.id % 7 === 0;
  const holdIs = vat > 0 && client.id % 5 === 0;
  const due = open(bills);
  const cash = due * ((1 + (holdVat ? 0 : vat) - (holdIs ? IS_RATE : 0)) / (1 + vat));
  const part = chance(id, 652) < 0.04 ? 0.5 : 1;
  const recent = now - at < 6 * DAY;
  const fate = chance(id, 653);
  const status: PaymentStatus = recent && fate < 0.6 ? 0 : fate > 0.99 ? 2 : fate > 0.985 ? 3 : 1;
  return {
    id,
    client,
    at,
    amount: Math.round(cash * part),
    method,
    invoices: bills.map(({ number }) => number).join(','),
    bankid: bankFor(partner === PARTNER ? PARTNER : OPERATOR, method, id),
    descript: '',
    type: 1,
    status,
    vat,
    holdVat,
    holdIs,
  };
}
