import { notificationService } from '@/core/notifications/notification_service';
import { report } from '@/core/report';
import { gotNoAnswer, hasSessionEnded } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import type { Known } from '@/core/state/effects';
import { soon } from '@/core/state/soon';
import { createStore } from '@/core/state/store';
import { inTurn } from '@/core/state/turns';
import { storage } from '@/platform/storage';

import { fetchAlarmList, readAlarmList, storeAlarmList, writeAlarmList } from '../alerts/alarm_list';

const SAVE_AFTER = 800;

interface ChoiceState {
  /** Alarm codes that notify; undefined until they are known. */
  enabled: ReadonlySet<number> | undefined;
  saving: boolean;
  /**
   * The last read or save that went wrong, until one goes well. Only the server knows what became of "unanswered" ones;
   * after "ended" ones the user has to sign in again.
   */
  failed: 'read' | 'save' | 'unanswered' | 'ended' | undefined;
}

/** Which alarm types notify one account: on the device at once, on the server a moment after the last change. */
export class AlarmChoice {
  readonly state = createStore<ChoiceState>({ enabled: undefined, saving: false, failed: undefined });
  /** What the user switched and the server does not know yet. It is laid over whatever list the server names. */
  private changes = new Map<number, boolean>();
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** Reads and saves go one after the other: an older list never comes last. */
  private work = Promise.resolve();
  private readonly key;
  private readonly current = whileCurrent();

  constructor(accountId: number) {
    this.key = `torvane_notif_enabled_${accountId}`;
  }

  open() {
    this.publish({ failed: undefined });
    return this.next(() => this.read());
  }

  turn(code: number, on: boolean) {
    this.change([code], on);
  }

  enable(codes: readonly number[]) {
    this.change(codes, true);
  }

  disable(codes: readonly number[], _: Known) {
    this.change(codes, false);
  }

  save() {
    clearTimeout(this.timer);
    if (this.changes.size) this.publish({ saving: true });
    // The form of the display settings sends the list along.
    return this.next(() => inTurn('display settings', () => this.write()));
  }

  /** Whoever switches something and leaves at once has switched it. */
  close() {
    if (this.changes.size) void this.save();
  }

  isSaving() {
    return this.current() && this.state.get().saving;
  }

  private change(codes: readonly number[], on: boolean) {
    for (const code of codes) this.changes.set(code, on);
    this.take(this.state.get().enabled);
    clearTimeout(this.timer);
    this.timer = setTimeout(() => void this.save(), SAVE_AFTER);
  }

  private next(work: () => Promise<void>) {
    this.work = this.work.then(() => (this.current() ? work() : undefined));
    return this.work;
  }

  private async read() {
    const stored = await storage.get(this.key).catch(() => null);
    if (!this.current()) return;
    if (stored !== null) this.take(readAlarmList(stored));
    try {
      const codes = await fetchAlarmList();
      if (!this.current()) return;
      this.take(readAlarmList(codes));
      this.apply(codes);
    } catch (failure) {
      report('alarm types', failure);
      this.publish({ failed: hasSessionEnded(failure) ? 'ended' : 'read' });
    }
  }

  private async write() {
    const { enabled } = this.state.get();
    if (!this.current()) return;
    if (!enabled || !this.changes.size) return this.publish({ saving: false });
    this.publish({ saving: true, failed: undefined });
    this.apply(writeAlarmList(enabled));
    let sent: ReadonlyMap<number, boolean> | undefined;
    try {
      // Everybody of the account shares the list: what others have switched since it was read stays so.
      const listed = await fetchAlarmList();
      if (!this.current()) return;
      this.take(readAlarmList(listed));
      sent = this.changes;
      this.changes = new Map();
      const codes = writeAlarmList(this.state.get().enabled ?? enabled);
      this.apply(codes);
      await storeAlarmList(codes);
    } catch (failure) {
      report('alarm types', failure);
      const unanswered = gotNoAnswer(failure) ? sent : undefined;
      if (!unanswered || !(await isStored(unanswered))) {
        this.changes = new Map([...(sent ?? []), ...this.changes]);
        this.publish({ failed: unanswered ? 'unanswered' : hasSessionEnded(failure) ? 'ended' : 'save' });
      }
    }
    this.publish({ saving: false });
  }

  private apply(codes: string) {
    storage.set(this.key, codes).catch(() => undefined);
    notificationService.setAlarmList(codes);
  }

  private take(listed: ReadonlySet<number> | undefined) {
    if (!listed) return;
    const enabled = new Set(listed);
    for (const [code, on] of this.changes) {
      if (on) enabled.add(code);
      else enabled.delete(code);
    }
    this.publish({ enabled });
  }

  private publish(news: Partial<ChoiceState>) {
    this.state.set({ ...this.state.get(), ...news });
  }
}

let last: AlarmChoice | undefined;

/** That of the last visit for as long as it saves: the server's list lacks what was switched then. */
export function alarmChoiceOf(accountId: number) {
  if (!last?.isSaving()) last = new AlarmChoice(accountId);
  return last;
}

async function isStored(changes: ReadonlyMap<number, boolean>) {
  const listed = await soon(fetchAlarmList());
  const enabled = listed === undefined ? undefined : readAlarmList(listed);
  return enabled !== undefined && [...changes].every(([code, on]) => enabled.has(code) === on);
}
