import { storage } from '@/platform/storage';

import { isRecord, number, parseJson, text } from '../server/read';
import { spanText } from '../time/spans';
import { CUSTOMERS, FINANCES } from './cache_keys';

export interface InvoicesCacheEntry {
  /** In milliseconds since 1970. */
  ts: number;
  rows: readonly unknown[];
  /** Given by the writer and returned unchanged. */
  signature: string;
}

export const REFRESH_INTERVAL_MS = 1_800_000;

export const readCustomersCache = () => read(CUSTOMERS);
export const readFinancesCache = () => read(FINANCES);

// The keys name no account: write only what was asked for the account that is still signed in (`whileCurrent`).
/** `ts` is when they were asked for: what changed since then is not in them. */
export const writeCustomersCache = (rows: readonly unknown[], signature: string, ts: number) =>
  write(CUSTOMERS, { ts, signature, rows });
export const writeFinancesCache = (rows: readonly unknown[], signature: string, ts: number) =>
  write(FINANCES, { ts, signature, rows });

export function formatCacheAge(ts: number): string {
  const minutes = Math.floor((Date.now() - ts) / 60_000);
  return minutes < 1 ? "à l'instant" : spanText(minutes, 23);
}

async function read(key: string): Promise<InvoicesCacheEntry | undefined> {
  const entry = parseJson(await storage.get(key).catch(() => null));
  if (!isRecord(entry) || !Array.isArray(entry.rows)) return undefined;
  return { ts: number(entry.ts), rows: entry.rows, signature: text(entry.signature) };
}

async function write(key: string, entry: InvoicesCacheEntry): Promise<void> {
  await storage.set(key, JSON.stringify(entry)).catch(() => undefined);
}
