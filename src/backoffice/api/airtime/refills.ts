/** The prepaid SIM cards' refills: their codes are dialled at the operator's desk, and here it is told what came of it. */
import { ask } from '@/core/server/ask';
import type { Fields } from '@/core/server/http';
import { askPage, sendForm } from '@/core/server/plug_ins';
import { fields, isOne, number, text, type Row } from '@/core/server/read';
import { accepted, carriedOut } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { firstRead } from '@/core/state/soon';
import { isLinked } from '@/devices/api/hotline/gprs';

export const REFILL_STATUS = { DONE: 0, PENDING: 1, FAILED: 2 } as const;

export type AirtimeRefill = ReturnType<typeof readRefill>;
export const readRefill = (row: Row) => ({
  ...readRefillFields(row),
  carrier: text(row.carrier_name) || text(row.carrier) || text(row.carrier_code),
});
const readRefillFields = fields({
  id: number,
  vindex: number,
  tag: text,
  /** The SIM card's number. */
  smsno: text,
  amount: number,
  /** One of `REFILL_STATUS`; anything else counts as done. */
  status: number,
  /** Tries made so far. */
  retry: number,
  script_name: text,
  /** The code to dial. */
  ussd: text,
  /** The carrier's last reply. */
  sms: text,
  /** When it was queued. */
  date: text,
  last_prepaid: text,
  last_prepaid_amount: number,
  /** Whether the tracker with the card is. */
  connected: isLinked,
  last_connect: text,
  loc: text,
  /** Volts; 0 when it is not told. */
  battv: number,
});

/** An account that has refills. */
export type AirtimeCustomer = ReturnType<typeof readCustomer>;
const readCustomer = (row: Row) => ({
  id: number(row.id),
  isCompany: isOne(row.acctype),
  name: text(row.name),
  /** Of all its refills. */
  amount: number(row.amount),
  /** How many they are. */
  total: number(row.total),
});

export const PLUG = { plug: 'Airtime', package: 'airtime' };
const FOLDER = 'vehicles';

export const listAirtimeCustomers = (query = ''): Promise<AirtimeCustomer[]> =>
  askAll({ ...PLUG, folder: 'customers', task: 'list', query, sort: 'name', dir: 'ASC' }, 300, readCustomer);

/** The queue of one account, whatever became of its refills. */
export const listRefills = (customerid: number): Promise<AirtimeRefill[]> =>
  askAll(
    { ...PLUG, folder: FOLDER, task: 'list', customerid, carrier_code: '', query: '', sort: 'tag', dir: 'ASC' },
    500,
    readRefill,
  );

/** All rows, however many pages they fill: what lay beyond the first could be neither counted nor worked on. */
async function askAll<Item extends { id: number }>(asked: Fields, size: number, read: (row: Row) => Item) {
  const pageFrom = (start: number) => askPage({ ...asked, start, limit: size }, read);
  const first = await pageFrom(0);
  const further = first.rows.length < size ? 0 : Math.ceil((first.total ?? 0) / size) - 1;
  const pages = await Promise.all(Array.from({ length: further }, (_, position) => pageFrom((position + 1) * size)));
  // One that is queued meanwhile pushes another onto the next page as well.
  return [...new Map([first, ...pages].flatMap(({ rows }) => rows).map((item) => [item.id, item])).values()];
}

export interface RefillResult {
  success: boolean;
  /** What the carrier answered, or why it failed. */
  msg: string;
  sms: string;
  doemail: boolean;
}

/** A success is taken from the carrier's balance each time that it is told: screens use `recordResult`. */
export async function commitRefills(ids: readonly number[], { success, msg, sms, doemail }: RefillResult) {
  const result = { success: String(success), msg, sms, doemail: doemail ? 1 : 0 };
  carriedOut(await sendForm(PLUG, { folder: FOLDER, task: 'commit', selids: ids.join(), ...result }, true));
}

/** Takes refills out of the queue. Gives the ids of those that left it, which only the queue itself tells. */
export async function deleteRefills(ids: readonly number[], customerid: number): Promise<number[]> {
  const current = whileCurrent();
  const queued = async () => new Set((await listRefills(customerid)).map(({ id }) => id));
  const before = await firstRead(queued());
  // The next account may be allowed to remove them, but has not asked for it.
  if (!current()) return [];
  const asked = ask({ ...PLUG, folder: FOLDER, task: 'delete', selids: ids.join() });
  const [reply] = await Promise.allSettled([asked.then(accepted)]);
  const after = await queued();
  const removed = ids.filter((id) => before.has(id) && !after.has(id));
  if (!removed.length && reply.status === 'rejected') throw reply.reason;
  return removed;
}
