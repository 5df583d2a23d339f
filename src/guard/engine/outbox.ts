import { fields, givenText, isRecord, list, number, oneOf, record, text, type Row } from '@/core/server/read';
import type { StoredRecord } from '@/core/state/stored_record';
import { table } from '@/core/text/table';

/** An action that waits to reach the server. */
export type OutboxItem = ReturnType<typeof readItem>;
const readItem = fields({
  /** By which the server knows a repeat, or made from that. */
  id: text,
  kind: text,
  payload: record,
  createdAt: number,
  /** Failed attempts since it was queued or last taken up again. */
  attempts: number,
  nextAttemptAt: number,
  /** "DEAD" ones were refused, hold nothing back, and are sent again only when the guard says so. */
  state: oneOf(['PENDING', 'DEAD'], 'PENDING'),
  lastError: givenText,
  lastCode: givenText,
});

export type DeliveryResult =
  { ok: true; data: unknown } | { ok: false; transient: boolean; code: string; message: string };

export const failed = (code: string, message: string, transient = true): DeliveryResult => ({
  ok: false,
  transient,
  code,
  message,
});

export function readOutbox(stored: unknown): OutboxItem[] | undefined {
  if (!Array.isArray(stored)) return undefined;
  return list(stored)
    .filter(isRecord)
    .filter((row) => text(row.id) && isRecord(row.payload))
    .map(readItem);
}

const LONGEST_BACKOFF = 300_000;
/** Whoever calls for help does not wait for minutes once the server is back. */
const LONGEST_SOS_BACKOFF = 30_000;
const longestBackoff = (kind: string) => (kind === 'sos' ? LONGEST_SOS_BACKOFF : LONGEST_BACKOFF);
const backoffMs = (attempts: number, kind: string) => Math.min(5000 * 2 ** (attempts - 1), longestBackoff(kind));

/** A run that the server never hears of would hold back the guard's work for ever. */
export const MAX_TRANSIENT_ATTEMPTS_BEFORE_DEAD = table<number>({ RUN_NOT_FOUND: 20 });

const MOST_BATCHES = 500;

/** But for the start, whose id it is, they name their patrol in `run`. */
const OF_PATROLS = ['patrol_start', 'patrol_visit', 'patrol_complete'];

interface OutboxOptions {
  stored: StoredRecord<readonly OutboxItem[]>;
  /** Gives one result for each item, in their order. */
  sender: (batch: readonly OutboxItem[]) => Promise<readonly DeliveryResult[]>;
  /** The item has left the queue. What it gives is done once the phone has stored that. */
  onDelivered?: (item: OutboxItem, data: unknown) => (() => void) | void;
  /** Whether the phone could store it; if not, it is sent as long as the application is open. */
  onQueued?: (isKept: boolean) => void;
  onDead?: (item: OutboxItem) => void;
  now?: () => number;
  /** Of visits; everything else goes alone. */
  maxBatch?: number;
}

/**
 * Actions on their way to the server: kept on the phone, sent in their order, and again until they arrive. Only an SOS
 * waits for nothing.
 */
export class Outbox {
  private pass: Promise<void> | undefined;
  /** Those whose request is under way. */
  private readonly sending = new Set<string>();
  private ended = false;

  constructor(private readonly options: OutboxOptions) {}

  readonly load = () => this.options.stored.load();
  readonly subscribe = (listener: () => void) => this.options.stored.subscribe(listener);
  readonly snapshot = () => this.options.stored.get();

  has(id: string) {
    return this.snapshot().some((item) => item.id === id);
  }

  /** Completes once it is stored. What is in the queue already, refused or not, is not queued again. */
  async enqueue(kind: string, id: string, payload: Row): Promise<void> {
    await this.load();
    if (this.has(id)) return;
    const item: OutboxItem = {
      id,
      kind,
      payload,
      createdAt: this.now(),
      attempts: 0,
      nextAttemptAt: 0,
      state: 'PENDING',
    };
    const isKept = await this.options.stored.change((items) =>
      items.some((one) => one.id === id) ? items : [...items, item],
    );
    this.options.onQueued?.(isKept);
  }

  /** Sends them again at the next pass, from their old places in the queue. */
  async retry(...ids: string[]): Promise<void> {
    await this.change((item) =>
      ids.includes(item.id) ? { ...item, state: 'PENDING', attempts: 0, nextAttemptAt: 0 } : item,
    );
  }

  /** Lets nothing wait for its time any longer. */
  async wake(): Promise<void> {
    await this.load();
    const waits = ({ state, nextAttemptAt }: OutboxItem) => state === 'PENDING' && nextAttemptAt > 0;
    if (this.snapshot().some(waits)) await this.change((item) => (waits(item) ? { ...item, nextAttemptAt: 0 } : item));
  }

  /** What still comes back of it reaches nobody: the next start sends it again, and the server knows repeats. */
  end() {
    this.ended = true;
  }

  /** Sends all that is due. A second call joins the pass that runs. */
  flush(): Promise<void> {
    this.pass ??= this.doFlush().finally(() => {
      this.pass = undefined;
    });
    return this.pass;
  }

  /** Sends the SOS that are due, each in a request of its own, also while a pass waits for something slow. */
  async flushUrgent(): Promise<void> {
    await this.load();
    for (let sos = this.dueSos(); sos && !this.ended; sos = this.dueSos()) await this.deliver([sos]);
  }

  nextBatch(): readonly OutboxItem[] {
    const sos = this.dueSos();
    if (sos) return [sos];
    const ready = this.ready();
    const end = ready.findIndex(({ kind }) => kind !== 'patrol_visit');
    return ready.slice(0, Math.min(end < 0 ? Infinity : end || 1, this.options.maxBatch ?? 100));
  }

  /**
   * All that may go now. What can't go holds back only what needs it: a report its photos, a start the reports of its
   * patrol, and a patrol the next one, unless the server doesn't know it. Where nobody answers, everything waits.
   */
  private ready() {
    const held = new Set<unknown>();
    return this.snapshot().filter((item) => {
      const { id, kind, payload, state, lastCode } = item;
      const patrol = OF_PATROLS.includes(kind) && `patrol ${text(payload.run) || id}`;
      if (kind === 'sos') return false;
      if (state === 'DEAD') {
        if (kind === 'patrol_start') held.add(patrol);
        return false;
      }
      if (this.isDue(item)) {
        const needs = ['all', patrol, patrol && 'patrols', payload.run, payload.incident];
        if (!needs.some((name) => held.has(name))) return true;
      } else if (lastCode === 'NETWORK') held.add('all');
      else if (patrol) held.add(lastCode === 'RUN_NOT_FOUND' ? patrol : 'patrols');
      held.add(id);
      return false;
    });
  }

  private async doFlush() {
    await this.load();
    // One failure can lie in what was sent; after a second one the server is left alone for a while.
    let failures = 0;
    for (let count = 0; count < MOST_BATCHES && failures < 2 && !this.ended; count++) {
      const batch = this.nextBatch();
      if (batch.length === 0) return;
      if (!(await this.deliver(batch))) failures++;
    }
  }

  /** Gives whether the server has taken or refused them all. */
  private async deliver(batch: readonly OutboxItem[]): Promise<boolean> {
    for (const { id } of batch) this.sending.add(id);
    const results = await this.options
      .sender(batch)
      .catch((failure: unknown) => batch.map(() => failed('NETWORK', String(failure))));
    for (const { id } of batch) this.sending.delete(id);
    if (this.ended) return false;

    const now = this.now();
    const resultOf = new Map(batch.map(({ id }, at) => [id, results[at] ?? failed('NO_RESULT', 'No result')]));
    const stored = this.options.stored.change((items) =>
      items.flatMap((item) => {
        const result = resultOf.get(item.id);
        if (!result) return [item];
        return result.ok ? [] : [afterFailure(item, result, now)];
      }),
    );
    const afterwards = batch.flatMap((item) => {
      const result = resultOf.get(item.id);
      return (result?.ok && this.options.onDelivered?.(item, result.data)) || [];
    });
    const left = this.snapshot().filter(({ id }) => resultOf.has(id));
    for (const item of left) if (item.state === 'DEAD') this.options.onDead?.(item);
    if (await stored) for (const act of afterwards) act();
    return left.every((item) => item.state === 'DEAD' || item.kind === 'sos');
  }

  private dueSos() {
    return this.snapshot().find(
      (item) => item.kind === 'sos' && item.state === 'PENDING' && !this.sending.has(item.id) && this.isDue(item),
    );
  }

  private isDue({ nextAttemptAt, kind }: OutboxItem) {
    const wait = nextAttemptAt - this.now();
    // A longer wait is none of ours: the phone's clock was ahead and has been set right.
    return wait <= 0 || wait > longestBackoff(kind);
  }

  private now() {
    return (this.options.now ?? Date.now)();
  }

  private async change(next: (item: OutboxItem) => OutboxItem) {
    await this.load();
    await this.options.stored.change((items) => items.map(next));
  }
}

function afterFailure(item: OutboxItem, result: DeliveryResult & { ok: false }, now: number): OutboxItem {
  const { transient, code, message } = result;
  const attempts = item.attempts + 1;
  const again = transient && attempts < (MAX_TRANSIENT_ATTEMPTS_BEFORE_DEAD[code] ?? Infinity);
  const failure = { ...item, attempts, lastError: message, lastCode: code };
  return again ? { ...failure, nextAttemptAt: now + backoffMs(attempts, item.kind) } : { ...failure, state: 'DEAD' };
}
