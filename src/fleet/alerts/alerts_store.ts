import { report } from '@/core/report';
import { CREDENTIAL_KEYS, tokenStorage } from '@/core/server/credentials';
import { NothingSent } from '@/core/server/wire';
import { whileCurrent } from '@/core/state/current';
import { createStore } from '@/core/state/store';

import { fetchAlerts, fetchAlertsSummary, type AlarmRow, type AlertsInfoRow } from '../api/alarms';
import { alertsStorage } from './stored_alerts';

/** What the user wants to see. */
export interface AlertsQuery {
  /** Days, as "YYYY-MM-DD". */
  from: string;
  to: string;
  /** Alarm codes in the order of their choice, as "301,300"; "" for all. */
  codes: string;
}

interface AlertsState {
  alarms: readonly AlarmRow[];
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
    summary: [],
    answered: undefined,
    loading: true,
    refreshing: false,
    failed: undefined,
  });
  private query: AlertsQuery | undefined;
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
    if (alarms) this.publish({ alarms, answered: { ...query, codes: '' } });
    if (summary) this.publish({ summary });
    await this.load(query, current);
  }

  /** Asks again for what shows, unless that is under way. */
  async reload({ byUser = false } = {}) {
    if (!this.query || this.state.get().loading) return;
    this.publish({ refreshing: byUser });
    await this.load(this.query, this.begin(this.query));
  }

  /** Nothing that is still on its way changes anything. */
  stop() {
    this.query = undefined;
  }

  private begin(query: AlertsQuery) {
    this.query = { ...query };
    return whileCurrent(() => this.query);
  }

  private async load(query: AlertsQuery, current: () => boolean) {
    const { from, to, codes } = query;
    this.publish({ loading: true });
    try {
      this.checkCredentials();
      const [summary, alarms] = await Promise.all([fetchAlertsSummary(), fetchAlerts(from, to, codes)]);
      if (!current()) return;
      this.publish({ summary, alarms, answered: query, loading: false, refreshing: false, failed: undefined });
      void this.stored.saveSummary(summary);
      if (!codes) void this.stored.saveAlarms(from, to, alarms);
    } catch (failure) {
      report('alerts', failure);
      if (!current()) return;
      // Another day's alarms must not pass for those of the day that could not be had.
      const kept = answers(this.state.get().answered, query) ? {} : { alarms: [], answered: undefined };
      this.publish({ ...kept, loading: false, refreshing: false, failed: failure });
    }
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

/** Whether lists that were asked for in one way hold all that another way asks for. */
export const answers = (held: AlertsQuery | undefined, query: AlertsQuery) =>
  held !== undefined &&
  held.from === query.from &&
  held.to === query.to &&
  (held.codes === '' || held.codes === query.codes);
