import { isRecord, list, number, record, text } from '@/core/server/read';
import { storedRecord } from '@/core/state/stored_record';

import { belongsTo, readOwner, type Owner } from './owner';

/** The ids last selected for the reports of each data source, and the zones of each report by its id. */
type Selections = Partial<Record<'V' | 'D' | 'T' | `zones ${string}`, readonly number[]>>;

export interface ReportPrefs {
  date1?: string;
  date2?: string;
  time1?: string;
  time2?: string;
  selectAllByDefault?: boolean;
  sel?: Selections;
}

type StoredPrefs = ReportPrefs & { sel?: Partial<Owner> };

const prefs = storedRecord<StoredPrefs>('torvane_report_prefs', { read: readPrefs, missing: {} });

function readPrefs(stored: unknown): StoredPrefs | undefined {
  if (!isRecord(stored)) return undefined;
  const { accid, subid, ...sel } = record(stored.sel);
  return {
    date1: text(stored.date1, undefined),
    date2: text(stored.date2, undefined),
    time1: text(stored.time1, undefined),
    time2: text(stored.time2, undefined),
    selectAllByDefault: typeof stored.selectAllByDefault === 'boolean' ? stored.selectAllByDefault : undefined,
    sel: {
      ...Object.fromEntries(Object.entries(sel).map(([of, ids]) => [of, readIds(ids)])),
      ...readOwner({ accid, subid }),
    },
  };
}

export const readIds = (stored: unknown) => list(stored).flatMap((id) => number(id, undefined) ?? []);

const selectionsOf = ({ sel }: StoredPrefs, user: Owner) => (sel && belongsTo(sel, user) ? sel : undefined);

/** The period is the device's; the selections are only given to whoever made them. */
export async function getReportPrefs(user: Owner): Promise<ReportPrefs> {
  const stored = await prefs.load();
  return { ...stored, sel: selectionsOf(stored, user) };
}

/** Never fails: the form works without them. */
export async function updateReportPrefs({ sel, ...changed }: ReportPrefs, user: Owner) {
  await prefs.change((stored) => ({
    ...stored,
    ...changed,
    ...(sel && { sel: { ...selectionsOf(stored, user), ...sel, accid: user.accid, subid: user.subid } }),
  }));
}
