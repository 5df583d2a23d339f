/** Everybody who is billed: the accounts that sign in here, and thousands that only stand in the books. */
import { OPERATOR, PARTNER, type Account } from './accounts';
import { dayText } from './clock';
import { COMPANIES } from './companies';
import { DAY } from './days';
import { perWorld } from './kept';
import { firstNames, lastNames, namesBeside } from './people_names';
import { between, chance, pick } from './random';
import type { World } from './world';

export interface Client {
  /** The account's id. */
  id: number;
  /** The account that bills it. */
  partner: number;
  corporate: boolean;
  company: string;
  person: string;
  phone: string;
  email: string;
  /** A code, as "CM". */
  country: string;
  currency: string;
  /** Number at the tax office, "" for a person. */
  taxNumber: string;
  /** VAT that it is billed with, as a ratio. */
  vat: number;
  since: number;
  active: boolean;
  locked: boolean;
  /** Whether it is itself a partner. */
  isPartner: boolean;
  /** Last day of its subscription as "2026-03-11", "" without an end. */
  until: string;
  vehicles: number;
  /** How many of these report no more, where no account stands behind it. */
  silent: number;
  /** Months between its bills, 0 for one that has no subscription. */
  billPeriod: number;
  /** The package that it subscribes to, 0 for none. */
  packageId: number;
  /** What it owed when these books began. */
  opening: number;
}

export const VAT = 0.1925;

export const nameOf = ({ company, id, person }: Pick<Client, 'company' | 'id' | 'person'>) =>
  company || person || `#${id}`;

const FIRST_ID = 20_001;
/** Beside those that sign in. */
const OF_PARTNER = 1090;
const OF_OTHERS = 5600;
/** Partners that only stand in the books; every fifth of the other customers is theirs. */
const FIRST_PARTNER = FIRST_ID + OF_PARTNER;
const PARTNERS = 4;

// prettier-ignore
const TRADES = ['Transports', 'Garage', 'Pharmacie', 'Quincaillerie', 'Établissements', 'Boulangerie', 'Société', 'Groupe', 'Hôtel', 'Clinique', 'Agence', 'Entreprise', 'Messageries', 'Collège', 'Pressing', 'Imprimerie'];
// prettier-ignore
const PLACES = ['du Wouri', 'de Bonabéri', 'd’Akwa', 'du Littoral', 'de Bali', 'de Deïdo', 'du Mungo', 'de Bassa', 'de Logbaba', 'du Centre', 'de Limbé', 'de Kribi', 'et Fils', 'et Frères', 'SARL', 'International', 'de Makepe', 'de Ndokoti', 'de Bonanjo', 'de Kotto', 'de Yassa', 'de l’Estuaire', 'Services', 'Distribution', 'Logistique', 'Afrique'];

export const clientsOf = perWorld(({ accounts, began }): Client[] => {
  const known = accounts.filter(({ id, company }) => id !== OPERATOR && company);
  const others = Array.from({ length: OF_PARTNER + OF_OTHERS }, (_, index) => makeClient(FIRST_ID + index, began));
  return [...known.map((account) => ofAccount(account, began)), ...others];
});

const places = perWorld((): { of?: ReadonlyMap<Client, number> } => ({}));

/** Where each stands in the order of their names. Thousands are put in order once, and again after a change. */
export function placesOf(world: World) {
  const kept = places(world);
  if (!kept.of) {
    const { compare } = new Intl.Collator('fr');
    const sorted = [...clientsOf(world)].sort((a, b) => compare(nameOf(a), nameOf(b)));
    kept.of = new Map(sorted.map((client, place) => [client, place]));
  }
  return kept.of;
}

/** After somebody has come, gone or got another name. */
export const forgetPlaces = (world: World) => void delete places(world).of;

function makeClient(id: number, now: number): Client {
  const isPartner = id >= FIRST_PARTNER && id < FIRST_PARTNER + PARTNERS;
  const theirs = !isPartner && id % 5 === 0;
  const partner = id < FIRST_PARTNER ? PARTNER : theirs ? FIRST_PARTNER + ((id / 5) % PARTNERS) : OPERATOR;
  const corporate = isPartner || chance(id, 601) < 0.38;
  const surname = pick(lastNames, id, 602);
  const first = pick(firstNames, id, 603);
  const second = pick(namesBeside(first), id, 613);
  const person = `${first === second ? first : `${first} ${second}`} ${surname}`;
  const company = corporate ? `${pick(TRADES, id, 604)} ${surname} ${pick(PLACES, id, 605)}` : '';
  const kind = chance(id, 606);
  const active = isPartner || chance(id, 607) > 0.07;
  const monthly = corporate && kind < 0.7;
  const vehicles = Math.floor(corporate ? 2 + between(0, 4.6, id, 611) ** 2 : between(1, 3, id, 611));
  const billPeriod = !active ? 0 : monthly ? (partner === PARTNER ? 1 : 6) : kind < 0.85 ? 12 : kind < 0.95 ? 6 : 0;
  return {
    id,
    partner,
    corporate,
    company,
    person,
    phone: mobileOf(id),
    email: kind < 0.8 ? `client${id}@mail.example` : '',
    country: 'CM',
    currency: 'XAF',
    taxNumber: corporate ? taxNumberOf(id) : '',
    vat: corporate && kind < 0.9 ? VAT : 0,
    since: now - Math.round(between(5, 1900, id, 610)) * DAY,
    active,
    locked: !active && kind < 0.3,
    isPartner,
    until: active && chance(id, 614) < 0.06 ? dayText(now + Math.round(between(-15, 60, id, 615)) * DAY) : '',
    vehicles,
    silent: chance(id, 616) < 0.25 ? 1 : 0,
    billPeriod,
    packageId: packageFor(billPeriod, vehicles),
    opening: !active && kind < 0.2 ? Math.round(between(2, 40, id, 612)) * 4000 : 0,
  };
}

function ofAccount(account: Account, now: number): Client {
  const { company, expire, id, locked, partner, partnerId, phone, vehicles } = account;
  const trade = COMPANIES.find(([name]) => name === company);
  const billPeriod = vehicles ? 1 : 0;
  return {
    ...makeClient(id, now),
    id,
    company,
    locked,
    vehicles,
    phone: `+237${phone}`,
    partner: partnerId || OPERATOR,
    isPartner: partner,
    corporate: true,
    active: true,
    vat: VAT,
    opening: 0,
    taxNumber: taxNumberOf(id),
    email: `contact@${trade ? 'client' : 'fleet'}${id}.example`,
    until: typeof expire === 'string' ? expire : '',
    billPeriod,
    packageId: packageFor(billPeriod, vehicles),
    since: now - Math.round(between(450, 1900, id, 610)) * DAY,
  };
}

const packageFor = (billPeriod: number, vehicles: number) =>
  !billPeriod ? 0 : vehicles > 12 ? 3 : vehicles > 5 ? 2 : 1;

export const mobileOf = (id: number) => `+2376${Math.round(between(50_000_000, 99_999_999, id, 608))}`;

export const taxNumberOf = (id: number) => `M0${Math.round(between(10_000_000, 99_999_999, id, 609))}K`;

/** The first vehicles of a customer, where no account stands behind it. */
export const vehiclesOf = (client: number, count: number) =>
  Array.from({ length: count }, (_, index) => {
    const id = client * 100 + index + 1;
    const letters = pick(['AB', 'BK', 'CE', 'DM', 'EA'], id, 675);
    return { id, tag: `LT ${Math.round(between(100, 999, id, 674))} ${letters}` };
  });
