import { createStore, type Store } from '@/core/state/store';

/** A line came in, one went out, one could not, or the page itself says something. */
export type EntryKind = 'in' | 'out' | 'err' | 'sys';

export interface LogEntry {
  /** Its number since the page was opened. */
  key: number;
  time: string;
  kind: EntryKind;
  text: string;
}

export interface SocketLog extends Pick<Store<readonly LogEntry[]>, 'get' | 'subscribe'> {
  add(kind: EntryKind, text: string): void;
  clear(): void;
}

const MOST = 200;
/** A fleet on the road sends many lines a second: the page is drawn once for all of a moment. */
const TOGETHER = 100;

/** The newest lines, the oldest first. */
export function createLog(): SocketLog {
  const shown = createStore<readonly LogEntry[]>([]);
  let entries: LogEntry[] = [];
  let count = 0;
  let isWaiting = false;

  const show = () => {
    isWaiting = false;
    shown.set(entries);
  };
  const add = (kind: EntryKind, text: string) => {
    entries = [...entries, { key: ++count, time: timeText(new Date()), kind, text }].slice(-MOST);
    if (!isWaiting) setTimeout(show, TOGETHER);
    isWaiting = true;
  };
  return {
    get: shown.get,
    subscribe: shown.subscribe,
    add,
    clear() {
      entries = [];
      add('sys', 'Log effacé');
    },
  };
}

const digits = (value: number, length = 2) => String(value).padStart(length, '0');

const timeText = (now: Date) =>
  `${digits(now.getHours())}:${digits(now.getMinutes())}:${digits(now.getSeconds())}.${digits(now.getMilliseconds(), 3)}`;
