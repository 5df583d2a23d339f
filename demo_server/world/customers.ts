/** The companies and people that an account works for: its organizer and its invoices speak of the same ones. */
import { OPERATOR, OWNER } from './accounts';
import { city } from './city';
import { clientsOf, mobileOf, nameOf, taxNumberOf, vehiclesOf, type Client } from './clients';
import { dayText } from './clock';
import { COMPANIES } from './companies';
import { DAY } from './days';
import { perAccount } from './kept';
import { firstNames, lastNames } from './people_names';
import { between, chance, pick } from './random';

export interface Customer {
  id: number;
  name: string;
  /** Whom to ask for; the customer itself when it is a person. */
  contact: string;
  phone: string;
  email: string;
  address: string;
  city: string;
  /** Number at the tax office, "" for a person. */
  taxNumber: string;
  /** The day it became a customer, as "2026-03-11". */
  since: string;
  /** What it owes, in FCFA; below 0 when it has paid ahead. */
  balance: number;
  vehicles: CustomerVehicle[];
}

export interface CustomerVehicle {
  id: number;
  tag: string;
}

const PEOPLE = 21;
const FEW = 4;
/** Of the hundreds that a partner bills, those that its organizer speaks of. */
const KNOWN = 40;

export const customersOf = perAccount(({ account, world }): Customer[] => {
  if (account.partner || account.id === OPERATOR) {
    const billed = clientsOf(world).filter(({ active, partner }) => active && partner === account.id);
    return billed.slice(0, KNOWN).map((client) => ofClient(client, world.began));
  }
  const isOwner = account.id === OWNER;
  const count = isOwner ? COMPANIES.length + PEOPLE : account.vehicles ? FEW : 0;
  return Array.from({ length: count }, (_, index) => {
    const company = isOwner ? index : (account.id + index * 7) % COMPANIES.length;
    return makeCustomer(account.id * 100 + index + 1, COMPANIES[company]?.[0], world.began);
  });
});

/** A person, unless a company's name is given. */
function makeCustomer(id: number, company: string | undefined, now: number): Customer {
  const contact = `${pick(firstNames, id, 401)} ${pick(lastNames, id, 402)}`;
  const debt = chance(id, 403);
  const vehicles = Math.floor(company ? between(2, 9, id, 410) : between(1, 3, id, 410));
  return {
    id,
    name: company ?? contact,
    contact,
    phone: mobileOf(id),
    email: company ? `contact@${plain(company, '')}.example` : `${plain(contact, '.')}@mail.example`,
    address: `${Math.round(between(1, 180, id, 405))} ${pick(city.streets, id, 406).name}`,
    city: city.name,
    taxNumber: company ? taxNumberOf(id) : '',
    since: dayText(now - Math.round(between(20, 2200, id, 408)) * DAY),
    balance: debt < 0.5 ? 0 : debt < 0.55 ? -25_000 : Math.round(between(3, 260, id, 409)) * 2500,
    vehicles: vehiclesOf(id, vehicles),
  };
}

function ofClient(client: Client, now: number): Customer {
  const { email, id, person, phone, since, taxNumber, vehicles } = client;
  return {
    ...makeCustomer(id, nameOf(client), now),
    contact: person,
    phone,
    email,
    taxNumber,
    since: dayText(since),
    vehicles: vehiclesOf(id, vehicles),
  };
}

const plain = (name: string, blank: string) =>
  name
    .normalize('NFD')
    .replace(/[^ \w]/g, '')
    .toLowerCase()
    .replaceAll(' ', blank);
