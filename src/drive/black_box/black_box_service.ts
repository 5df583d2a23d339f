import { fields, isRecord, number, optionalNumber, optionalText, text } from '@/core/server/read';
import { Listeners, type Listener } from '@/core/state/listeners';
import { storedRecord } from '@/core/state/stored_record';
import { msSince } from '@/core/time/since';

import { fatigue } from '../fatigue/fatigue_service';
import { driveScoring, type DriveScoreEvent } from '../score/driving_score';

export type BlackboxClip = ReturnType<typeof readClip>;
const readClip = fields({
  id: text,
  reason: text,
  ts: number,
  /** Where the film lies in the phone's gallery, or only its name. */
  filename: text,
  sizeBytes: number,
  preSec: number,
  postSec: number,
  notes: optionalText,
  lat: optionalNumber,
  lng: optionalNumber,
  speed: optionalNumber,
  score: optionalNumber,
});

/** Where and how an incident happened, as far as its caller knows. */
type IncidentFacts = Pick<BlackboxClip, 'notes' | 'lat' | 'lng' | 'speed' | 'score'>;

/** An incident whose clip is wanted. */
export interface BlackboxTrigger {
  id: string;
  reason: string;
  meta: IncidentFacts & {
    /** When, in ms. */
    ts: number;
    /** Seconds of film before and after it. */
    preSec: number;
    postSec: number;
  };
}

/** For one reason. */
const TRIGGER_COOLDOWN_MS = 15_000;
const MOST_CLIPS = 100;

const stored = storedRecord<readonly BlackboxClip[]>('blackbox_clips', {
  read: (clips) => (Array.isArray(clips) ? clips.filter(isRecord).map(readClip) : undefined),
  missing: [],
  keepsUnreadable: true,
});

/** Tells what films the road which incidents to keep, and lists the clips that came of them. */
export class BlackboxService {
  readonly preSec = 10;
  readonly postSec = 10;
  private readonly triggers = new Listeners<[BlackboxTrigger]>('Incident');
  private readonly lastAt = new Map<string, number>();
  private subscriptions: (() => void)[] = [];

  /** From now on the driving score and the driver's tiredness raise incidents. */
  enable() {
    if (this.subscriptions.length) return;
    this.subscriptions = [
      driveScoring.onEvent((event) => {
        const notes = notesOn(event);
        if (notes) this.triggerManual(event.type, { notes });
      }),
      fatigue.subscribeAlert((level) => {
        if (level >= 3) this.triggerManual('FATIGUE_CRITICAL', { notes: 'PERCLOS critique' });
      }),
    ];
  }

  disable() {
    for (const end of this.subscriptions.splice(0)) end();
  }

  triggerManual(reason: string, facts: IncidentFacts = {}) {
    const ts = Date.now();
    if (msSince(this.lastAt.get(reason) ?? -Infinity) < TRIGGER_COOLDOWN_MS) return;
    this.lastAt.set(reason, ts);
    const id = `bb_${ts}_${Math.random().toString(36).slice(2, 8)}`;
    this.triggers.tell({ id, reason, meta: { ...facts, ts, preSec: this.preSec, postSec: this.postSec } });
  }

  /** Gives what ends it. */
  onTrigger(listener: Listener<[BlackboxTrigger]>) {
    return this.triggers.add(listener);
  }

  saveClipMeta(clip: BlackboxClip) {
    return stored.change((clips) => [clip, ...clips].slice(0, MOST_CLIPS));
  }

  /** Newest first. */
  listClips() {
    return stored.load();
  }

  removeClip(id: string) {
    return stored.change((clips) => clips.filter((clip) => clip.id !== id));
  }

  /** The films stay in the gallery. */
  clearAll() {
    return stored.change(() => []);
  }
}

/** Undefined for what is no incident, such as speeding. */
function notesOn({ type, penalty }: DriveScoreEvent) {
  if (type === 'IMPACT') return `Impact (penalty ${penalty})`;
  if (type === 'HARSH_ACCEL') return 'Accélération brutale';
  if (type === 'HARSH_BRAKING') return 'Freinage brutal';
  return type === 'HARSH_CORNERING' ? 'Virage brutal' : undefined;
}

export const blackbox = new BlackboxService();
