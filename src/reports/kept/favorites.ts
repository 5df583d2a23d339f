import { isRecord, number, text, type Row } from '@/core/server/read';
import { Refused } from '@/core/server/replies';
import type { SessionUser } from '@/core/session/session_context';
import { storedRecord, type StoredRecord } from '@/core/state/stored_record';
import { oneAtATime } from '@/core/state/turns';

import { belongsTo, readOwner, type Owner } from './owner';

export interface ReportFavorite extends Partial<Owner> {
  id: string;
  createdAt: number;
  reportId: string;
  name: string;
  /** The form's values as they were stored; only its report says what they mean. */
  params: Row;
}

const favorites = storedRecord<readonly ReportFavorite[]>('torvane_report_favorites', {
  read: (stored) => (Array.isArray(stored) ? stored.flatMap(readFavorite) : undefined),
  missing: [],
});

const stars = storedRecord<readonly string[]>('torvane_report_starred', {
  read: (stored) => (Array.isArray(stored) ? [...new Set(stored.filter((id) => typeof id === 'string'))] : undefined),
  missing: [],
});

function readFavorite(stored: unknown): ReportFavorite[] {
  if (!isRecord(stored) || !text(stored.id) || !isRecord(stored.params)) return [];
  const { id, createdAt, reportId, name, params } = stored;
  const names = { id: text(id), reportId: text(reportId), name: text(name) };
  return [{ ...names, createdAt: number(createdAt), params, ...readOwner(stored) }];
}

/** Newest first, whoever saved them. */
export const getReportFavorites = favorites.load;

/** A name may tell of a customer or a driver: only who saved it is shown it. Partners take theirs from client to client. */
export async function favoritesOf(user: Owner & Pick<SessionUser, 'originalPartnerId'>) {
  const saved = await favorites.load();
  return saved.filter((one) => user.originalPartnerId > 0 || belongsTo(one, user));
}

export async function saveReportFavorite(form: Pick<ReportFavorite, 'reportId' | 'name' | 'params'>, owner: Owner) {
  const createdAt = Date.now();
  const id = `${createdAt}_${Math.random().toString(36).slice(2, 8)}`;
  const favorite: ReportFavorite = { id, createdAt, ...form, accid: owner.accid, subid: owner.subid };
  await keep(favorites, (stored) => [favorite, ...stored]);
  return favorite;
}

/** The last one starred first. */
export const getStarredReportIds = stars.load;

export const toggleStarredReport = (reportId: string) =>
  keep(stars, (ids) => (ids.includes(reportId) ? ids.filter((id) => id !== reportId) : [reportId, ...ids]));

const queue = oneAtATime();

/** Stores a change, or fails and leaves no trace of it. One at a time, so that taking one back takes no other along. */
function keep<T>(record: StoredRecord<T>, next: (value: T) => T): Promise<T> {
  return queue(async () => {
    // A record that could not be read would hold the change back and make it later, when the user thinks it failed.
    if (await record.change((same) => same)) {
      const before = record.get();
      if (await record.change(next)) return record.get();
      await record.change(() => before);
    }
    throw new Refused('Could not save');
  });
}
