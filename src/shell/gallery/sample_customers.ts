/** Stands where an area has its `api/`: the sample list's records, kept in memory and answered as a server would. */
import { Refused } from '@/core/server/replies';
import type { Page, PageAsked } from '@/core/state/pages';
import { finder } from '@/core/text/finder';

export interface Customer {
  /** 0 for a new one. */
  id: number;
  name: string;
  credit: number;
  towns: readonly string[];
  active: boolean;
}

export const TOWNS = ['Douala', 'Yaoundé', 'Bafoussam', 'Garoua', 'Kribi', 'Limbé', 'Bertoua', 'Maroua', 'Edéa'];
const FAMILIES = ['Abena', 'Bello', 'Eto', 'Fotso', 'Kamga', 'Manga', 'Ngono', 'Njoya', 'Owona', 'Tchami', 'Wandji'];
const TRADES = ['Transports', 'Logistique', 'Voyages', 'Bois', 'Cacao', 'Distribution', 'Sécurité'];

let customers: Customer[] = FAMILIES.flatMap((family) => TRADES.map((trade) => `${family} ${trade}`)).map(
  (name, position) => ({
    id: position + 1,
    name,
    credit: (((position * 37) % 60) + 2) * 25_000,
    towns: TOWNS.filter((_, town) => (position + town) % 7 === 0),
    active: position % 6 !== 4,
  }),
);
let lastId = customers.length;

const network = () => new Promise((done) => setTimeout(done, 300));

export async function listCustomers(search: string, onlyActive: boolean, asked: PageAsked): Promise<Page<Customer>> {
  await network();
  const isFound = finder(search);
  const found = customers.filter(({ name, active }) => isFound(name) && (active || !onlyActive));
  return { rows: found.slice(asked.start, asked.start + asked.limit), total: found.length };
}

/** Nothing for one that is gone. */
export async function getCustomer(wanted: number): Promise<Customer | undefined> {
  await network();
  return customers.find(({ id }) => id === wanted);
}

export async function storeCustomer(customer: Customer) {
  await network();
  if (customers.some(({ id, name }) => name === customer.name && id !== customer.id)) throw new Refused('_REC_EXISTS_');
  customers = customer.id
    ? customers.map((known) => (known.id === customer.id ? customer : known))
    : [{ ...customer, id: ++lastId }, ...customers];
}

export async function deleteCustomer(id: number) {
  await network();
  customers = customers.filter((known) => known.id !== id);
}
