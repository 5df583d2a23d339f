import { report } from '@/core/report';
import { CREDENTIAL_KEYS, tokenStorage } from '@/core/server/credentials';
import { NothingSent } from '@/core/server/wire';
import { whileCurrent } from '@/core/state/current';
import { isSame } from '@/core/state/likeness';
import { createStore } from '@/core/state/store';

import { ALARMS_AT_ONCE, fetchAlerts, fetchAlertsSummary, type AlarmRow, type AlertsInfoRow } from '../api/alarms';
import { followedBy } from './grouping';
import { alertsStorage } from './stored_alerts';

/** A large fleet raises tens of thousands in a week, more than a cheap phone should hold. */
const MOST = 20_000;

/** What the user wants to see. */
export interface AlertsQuery {
  /** Days, as "YYYY-MM-DD". */
  from: string;
  to: string;
  /** Alarm codes in the order of their choice, as "301,300"; "" for all. */
  codes: string;
}

interface AlertsState {
  /** Newest first. */
  alarms: readonly AlarmRow[];
  /** There are older ones. */
  hasMore: boolean;
  /** Those are on their way, as far as the device can hold them. */
  readingOn: boolean;
  summary: readonly AlertsInfoRow[];
  /** What the alarms answer; undefined before there are any lists. */
  answered: AlertsQuery | undefined;
  /** The server is being asked. */
  loading: boolean;
  /** The user asked for it. */
  refreshing: boolean;
  /** Why the server's last answer is missing; what shows may be old then. */
  failed: unknown;
}

/** The alarms of one account and sub-user: what the device kept at once, then the server's lists. */
export class AlertsStore {
  readonly state = createStore<AlertsState>({
    alarms: [],
    hasMore: false,
    readingOn: false,
    summary: [],
    answered: undefined,
    loading: true,
    refreshing: false,
    failed: undefined,
  });
  private query: AlertsQuery | undefined;
  private resting = false;
  private readonly stored;

  constructor(
    private readonly accountId: number,
    subId: number,
  ) {
    this.stored = alertsStorage(accountId, subId);
  }

  async show(query: AlertsQuery) {
    const current = this.begin(query);
    this.publish({ loading: true });
    const [alarms, summary] = await Promise.all([
      this.stored.loadAlarms(query.from, query.to),
      this.stored.loadSummary(),
    ]);
    if (!current()) return;
    // Only whole lists are kept, so they answer every choice of codes.
    if (alarms) this.publish({ alarms, hasMore: isCut(alarms), answered: { ...query, codes: '' } });
    if (summary) this.publish({ summary });
    await this.load(query, current);
  }

  /** Asks again for what shows, unless that is under way. */
  async reload({ byUser = false } = {}) {
    this.resting = false;
    if (!this.query || this.state.get().loading) return;
    this.publish({ refreshing: byUser });
    await this.load(this.query, this.begin(this.query), !byUser);
  }

  /** Reads no further pages until the next reload: on a slow line the screen before the user comes first. */
  rest() {
    this.resting = true;
  }

  /** Nothing that is still on its way changes anything. */
  stop() {
    this.query = undefined;
  }

  private begin(query: AlertsQuery) {
    this.query = { ...query };
    return whileCurrent(() => this.query);
  }

  /** The newest alarms, and then the older ones; `goingOn` from those that show, and not anew. */
  private async load(query: AlertsQuery, current: () => boolean, goingOn = false) {
    const { from, to, codes } = query;
    this.publish({ loading: true });
    try {
      this.checkCredentials();
      const [summary, newest] = await Promise.all([fetchAlertsSummary(), fetchAlerts(from, to, { aid: codes })]);
      if (!current()) return;
      const list = (goingOn && this.joined(newest, query)) || { alarms: newest, hasMore: isCut(newest) };
      this.publish({ ...list, summary, answered: query, loading: false, refreshing: false, failed: undefined });
      void this.stored.saveSummary(summary);
      if (!codes) void this.stored.saveAlarms(from, to, newest);
      await this.readOn(query, current);
    } catch (failure) {
      report('alerts', failure);
      if (!current()) return;
      // Another day's alarms must not pass for those of the day that could not be had.
      const kept = answers(this.state.get().answered, query) ? {} : { alarms: [], hasMore: false, answered: undefined };
      this.publish({ ...kept, readingOn: false, loading: false, refreshing: false, failed: failure });
    }
  }

  private async readOn(query: AlertsQuery, current: () => boolean) {
    const { alarms, hasMore } = this.state.get();
    const readingOn = hasMore && alarms.length < MOST;
    this.publish({ readingOn });
    if (!readingOn || this.resting) return;
    const older = await fetchAlerts(query.from, query.to, { aid: query.codes, start: alarms.length });
    if (!current()) return;
    const longer = followedBy(alarms, older);
    this.publish(heldOf(longer, isCut(older)));
    // A server that knows no further pages gives the first one for ever.
    if (longer.length > alarms.length) await this.readOn(query, current);
    else this.publish({ readingOn: false });
  }

  /** The newest alarms before those that show, unless some between them are missing. */
  private joined(newest: readonly AlarmRow[], query: AlertsQuery) {
    const { alarms, hasMore, answered } = this.state.get();
    const [last, first] = [newest.at(-1), alarms[0]];
    if (!isCut(newest) || !isSame(answered, query) || !last || !first || first.dat <= last.dat) return undefined;
    return heldOf(followedBy(newest, alarms), hasMore);
  }

  /** During a switch of accounts the credentials already speak for the next one. */
  private checkCredentials() {
    const held = tokenStorage.syncGet(CREDENTIAL_KEYS.ACC_ID);
    if (held && held !== String(this.accountId)) throw new NothingSent();
  }

  private publish(news: Partial<AlertsState>) {
    this.state.set({ ...this.state.get(), ...news });
  }
}

const isCut = (alarms: readonly AlarmRow[]) => alarms.length >= ALARMS_AT_ONCE;

const heldOf = (alarms: readonly AlarmRow[], hasMore: boolean) => ({
  alarms: alarms.slice(0, MOST),
  hasMore: hasMore || alarms.length > MOST,
});

/** Whether lists that were asked for in one way hold all that another way asks for. */
export const answers = (held: AlertsQuery | undefined, query: AlertsQuery) =>
  held !== undefined &&
  held.from === query.from &&
  held.to === query.to &&
  (held.codes === '' || held.codes === query.codes);
