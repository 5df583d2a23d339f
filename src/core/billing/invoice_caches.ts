import { storage } from '@/platform/storage';

import { isRecord, number, parseJson, text } from '../server/read';
import { registerCache } from '../state/caches';

export interface InvoicesCacheEntry {
  /** When it was written, in milliseconds since 1970. */
  ts: number;
  rows: readonly unknown[];
  /** Given by the writer and returned unchanged. */
  signature?: string;
}

export const CACHE_TTL_MS = 1_800_000;
export const REFRESH_INTERVAL_MS = 1_800_000;

const CUSTOMERS = '@invoices/cache/customers/v1';
const PAYMENTS = '@invoices/cache/payments/v1';
const FINANCES = '@invoices/cache/finances/v1';

export const readCustomersCache = () => readEntry(CUSTOMERS);
export const readPaymentsCache = () => readEntry(PAYMENTS);
export const readFinancesCache = () => readEntry(FINANCES);

// The keys name no account: write only what was asked for the account that is still signed in (`whileCurrent`).
/** `ts` is when they were asked for: what changed since then is not in them. */
export const writeCustomersCache = (rows: readonly unknown[], signature: string, ts: number) =>
  write(CUSTOMERS, { ts, signature, rows });
export const writePaymentsCache = (rows: readonly unknown[]) => write(PAYMENTS, { ts: Date.now(), rows });
export const writeFinancesCache = (rows: readonly unknown[], signature: string) =>
  write(FINANCES, { ts: Date.now(), signature, rows });

export async function clearInvoicesCache(): Promise<void> {
  await storage.remove(CUSTOMERS, PAYMENTS, FINANCES).catch(() => undefined);
}

registerCache(clearInvoicesCache);

export function isCacheStale(ts: number): boolean {
  return Date.now() - ts > CACHE_TTL_MS;
}

export function formatCacheAge(ts: number): string {
  const minutes = Math.floor((Date.now() - ts) / 60_000);
  if (minutes < 1) return "à l'instant";
  if (minutes < 60) return `${minutes} min`;
  return minutes < 1440 ? `${Math.floor(minutes / 60)} h` : `${Math.floor(minutes / 1440)} j`;
}

async function readEntry(key: string): Promise<InvoicesCacheEntry | undefined> {
  const entry = await read(key);
  if (!isRecord(entry) || !Array.isArray(entry.rows)) return undefined;
  const signature = text(entry.signature, undefined);
  return { ts: number(entry.ts), rows: entry.rows, ...(signature !== undefined && { signature }) };
}

async function read(key: string): Promise<unknown> {
  return parseJson(await storage.get(key).catch(() => null));
}

async function write(key: string, value: object): Promise<void> {
  await storage.set(key, JSON.stringify(value)).catch(() => undefined);
}
