/** The prepaid SIM cards' refills: their codes are dialled at the operator's desk, and here it is told what came of it. */
import { ask } from '@/core/server/ask';
import { askPage, sendForm } from '@/core/server/plug_ins';
import { fields, isOne, number, text, type Row } from '@/core/server/read';
import { accepted, carriedOut } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import type { Known } from '@/core/state/effects';
import { readPages, type PageAsked } from '@/core/state/pages';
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

const idOf = ({ id }: { id: number }) => id;

export function listAirtimeCustomers(query = ''): Promise<readonly AirtimeCustomer[]> {
  const asked = { ...PLUG, folder: 'customers', task: 'list', query, sort: 'name', dir: 'ASC' };
  const read = ({ start, limit }: PageAsked) => askPage({ ...asked, start, limit }, readCustomer);
  return readPages(read, { size: 300, keyOf: idOf });
}

/** What lay beyond the first page could be neither counted nor worked on. */
export const REFILL_PAGES = { size: 500, keyOf: idOf, whole: true };

/** Of the queue of one account, whatever became of its refills. */
export function pageOfRefills(customerid: number, { start, limit }: PageAsked) {
  const asked = { ...PLUG, folder: FOLDER, task: 'list', customerid, carrier_code: '', query: '' };
  return askPage({ ...asked, start, limit, sort: 'tag', dir: 'ASC' }, readRefill);
}

export const listRefills = (customerid: number) => readPages((asked) => pageOfRefills(customerid, asked), REFILL_PAGES);

export interface RefillResult {
  success: boolean;
  /** What the carrier answered, or why it failed. */
  msg: string;
  sms: string;
  doemail: boolean;
}

/**
 * A success is taken from the carrier's balance each time that it is told: screens use `recordResult`. A refill that was
 * paid for and is told to have failed is dialled, and paid for, again.
 */
export async function commitRefills(ids: readonly number[], { success, msg, sms, doemail }: RefillResult, _: Known) {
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
