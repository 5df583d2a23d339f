import { ALL_ALARM_TYPES } from '@/core/notifications/alarm_types';
import { ask } from '@/core/server/ask';
import { integer, list, record, text } from '@/core/server/read';
import { accepted, carriedOut } from '@/core/server/replies';
import { RequestFailed } from '@/core/server/wire';

const CATALOGUE = ALL_ALARM_TYPES.map(({ code }) => code);
/** No alarm has this code: a list of it alone lets none through, where an empty list lets every one through. */
const NONE = 0;
/** Cell of the display settings that holds the list. */
const LIST_CELL = 12;

/** Reads which alarm types notify. Codes that this application does not know are kept. */
export function readAlarmList(codes: string): Set<number> {
  if (!codes.trim()) return new Set(CATALOGUE);
  return new Set(
    codes
      .split(',')
      .map((code) => integer(code.trim(), NONE))
      .filter((code) => code !== NONE),
  );
}

export function writeAlarmList(enabled: ReadonlySet<number>): string {
  if (hasEveryType(enabled)) return '';
  return enabled.size ? [...enabled].sort((a, b) => a - b).join(',') : String(NONE);
}

export const hasEveryType = (enabled: ReadonlySet<number>) => CATALOGUE.every((code) => enabled.has(code));

/** The account's list on the server. A reply without rows is none, and must not pass for "every type". */
export async function fetchAlarmList(): Promise<string> {
  const { rows } = record(accepted(await ask({ frm: 'DisplaySettings', task: 'load' })));
  if (!Array.isArray(rows)) throw new RequestFailed('Server returned an error.');
  return text(list(rows[0])[LIST_CELL]);
}

export async function storeAlarmList(alarmlist: string) {
  carriedOut(await ask({ frm: 'DisplaySettings', task: 'store', alarmlist }));
}
