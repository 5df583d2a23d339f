/** What the refills come to, for one account and for all. */
import { ask } from '@/core/server/ask';
import type { Fields } from '@/core/server/http';
import { readPage, sendForm } from '@/core/server/plug_ins';
import { isRecord, number, numbers, record, rows, text } from '@/core/server/read';
import { accepted } from '@/core/server/replies';

import { PLUG, readRefill, type AirtimeRefill } from './refills';

const NO_STATS = {
  pending_count: 0,
  pending_amount: 0,
  failed_count: 0,
  today_success_count: 0,
  today_success_amount: 0,
  month_success_count: 0,
  month_success_amount: 0,
};

export interface RefillBatchStatus {
  /** The first of each. */
  pending: AirtimeRefill[];
  completed: AirtimeRefill[];
  failed: AirtimeRefill[];
  /** Of all that there are. */
  stats: typeof NO_STATS;
}

export async function getBatchStatus(customerid: number): Promise<RefillBatchStatus> {
  const asked = { task: 'batchstatus', customerid, carrier_code: '', limit_per_section: 50 };
  const reply = await askWhole({ ...PLUG, folder: 'vehicles', ...asked });
  const status = isRecord(reply.data) ? reply.data : reply;
  return {
    pending: rows(status.pending).map(readRefill),
    completed: rows(status.completed).map(readRefill),
    failed: rows(status.failed).map(readRefill),
    stats: numbers(record(status.stats), NO_STATS),
  };
}

export interface CarrierBalance {
  carrier: string;
  balance: number;
  /** What the refills need that wait. */
  pending: number;
}

/** Amounts of all accounts: of refills that wait, and of those carried out today and this month. */
export interface AirtimeWidget {
  pending: number;
  today: number;
  month: number;
  balances: CarrierBalance[];
}

/** Null where the server has no figures. */
export async function getAirtimeWidget(): Promise<AirtimeWidget | null> {
  const reply = await askWhole({ plug: 'Widget', package: 'airtime', task: 'status' });
  const figures = rows(reply)[0] ?? reply;
  if (!Object.keys(figures).length) return null;
  const pendings = rows(figures.pendings);
  return {
    ...numbers(figures, { pending: 0, today: 0, month: 0 }),
    balances: rows(figures.balances).map(({ carrier, carrier_code, balance }) => ({
      carrier: text(carrier) || text(carrier_code),
      balance: number(balance),
      pending: number(pendings.find((row) => text(row.carrier_code) === text(carrier_code))?.pending),
    })),
  };
}

export async function updateCarrierBalance(carrier_code: string, balance: number) {
  accepted(await sendForm(PLUG, { folder: 'balance', task: 'update', carrier_code, balance }, true));
}

/** A reply that is more than a list. */
async function askWhole(params: Fields) {
  const reply = await ask(params);
  // It may be a refusal, or a text.
  readPage(reply);
  return record(reply);
}
