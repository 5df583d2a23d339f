import { parseJson } from '@/core/server/read';
import { storage } from '@/platform/storage';

import { readAlarms, readAlertsInfos, type AlarmRow, type AlertsInfoRow } from '../api/alarms';

/**
 * What the device keeps of the alarms that one account, or one of its sub-users, last saw: the summary and the rows of
 * one range of days. A day can hold a megabyte of rows, so another range replaces the one before. Nothing here fails:
 * what can't be read counts as missing.
 */
export function alertsStorage(accountId: number, subId: number) {
  const own = `${accountId}${subId > 0 ? `_${subId}` : ''}`;
  const summaryKey = `torvane_alerts_summary_${own}`;
  const heldKey = `torvane_alerts_range_${own}`;
  const rangeKey = (range: string) => `torvane_alerts_${own}_${range}`;
  const rangeOf = (from: string, to: string) => `${from}_${to}`;

  const read = (key: string) => storage.get(key).catch(() => null);
  const write = (key: string, value: unknown) => storage.set(key, JSON.stringify(value)).catch(() => undefined);
  const readList = async (key: string) => {
    const stored = parseJson(await read(key));
    return Array.isArray(stored) ? stored : undefined;
  };

  let writing = Promise.resolve();

  async function replaceRange(range: string, alarms: readonly AlarmRow[]) {
    const held = await read(heldKey);
    if (held && held !== range) await storage.remove(rangeKey(held)).catch(() => undefined);
    await storage.set(heldKey, range).catch(() => undefined);
    await write(rangeKey(range), alarms);
  }

  return {
    async loadAlarms(from: string, to: string): Promise<AlarmRow[] | undefined> {
      const stored = await readList(rangeKey(rangeOf(from, to)));
      return stored && readAlarms(stored);
    },
    async loadSummary(): Promise<AlertsInfoRow[] | undefined> {
      const stored = await readList(summaryKey);
      return stored && readAlertsInfos(stored);
    },
    /** One after the other, so that no range stays behind unnoticed. */
    saveAlarms(from: string, to: string, alarms: readonly AlarmRow[]) {
      writing = writing.then(() => replaceRange(rangeOf(from, to), alarms));
      return writing;
    },
    saveSummary: (summary: readonly AlertsInfoRow[]) => write(summaryKey, summary),
  };
}
