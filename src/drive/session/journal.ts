import { createStore } from '@/core/state/store';
import { TONES } from '@/core/theme/tones';
import { msSince } from '@/core/time/since';

export type JournalType =
  | 'START'
  | 'SYNC'
  | 'DATA'
  | 'ZONE'
  | 'SPEED'
  | 'SIGN'
  | 'ALARM'
  | 'BUMP'
  | 'ROAD'
  | 'AI'
  | 'FEU'
  | 'RPT'
  | 'CAM'
  | 'DVR';

/** One line of what happened on a drive. */
export interface DriveJournalEntry {
  id: number;
  /** "hh:mm:ss". */
  time: string;
  type: JournalType;
  msg: string;
  /** How serious it is. */
  color: string;
}

export const { red: RED, amber: AMBER, blue: BLUE, green: GREEN, gray: GRAY } = TONES;

const LENGTH = 200;
const AGAIN_AFTER = 30_000;

export class Journal {
  private last = 0;
  /** When each thing that lasts was told last. */
  private readonly told = new Map<string, number>();
  /** Newest first. */
  readonly entries = createStore<readonly DriveJournalEntry[]>([]);

  readonly add = (type: JournalType, msg: string, color: string) => {
    const entry = { id: ++this.last, time: new Date().toTimeString().slice(0, 8), type, msg, color };
    this.entries.set([entry, ...this.entries.get().slice(0, LENGTH - 1)]);
  };

  /** For what every position finds again: told once in 30 seconds, it leaves room for the rest. */
  readonly addOnceInAWhile = (thing: string, ...entry: Parameters<Journal['add']>) => {
    if (msSince(this.told.get(thing) ?? 0) < AGAIN_AFTER) return;
    this.told.set(thing, Date.now());
    this.add(...entry);
  };

  clear() {
    this.told.clear();
    this.entries.set([]);
  }
}
