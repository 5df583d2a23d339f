import { Listeners, type Listener } from '@/core/state/listeners';
import { msSince } from '@/core/time/since';

/** Points that each kind of event costs. */
export const PENALTY_HARSH_ACCEL = 5;
export const PENALTY_HARSH_BRAKING = 5;
export const PENALTY_HARSH_CORNERING = 3;
/** For each full minute above the limit. */
export const PENALTY_SPEEDING_PER_MIN = 10;
export const PENALTY_IMPACT = 25;
/** Points that each whole minute without an event gives back. */
export const BONUS_SMOOTH_PER_MIN = 1;
/** So long an event costs its points. */
export const SCORE_WINDOW_MS = 30 * 60 * 1000;
/** The newest that are held; what came before costs nothing any more. */
export const SCORE_MAX_EVENTS = 64;
export const SPEEDING_PENALTY_INTERVAL_MS = 60_000;

const PENALTIES = {
  HARSH_ACCEL: PENALTY_HARSH_ACCEL,
  HARSH_BRAKING: PENALTY_HARSH_BRAKING,
  HARSH_CORNERING: PENALTY_HARSH_CORNERING,
  SPEEDING: PENALTY_SPEEDING_PER_MIN,
  IMPACT: PENALTY_IMPACT,
};

export type DriveScoreEventType = keyof typeof PENALTIES;

export interface DriveScoreEvent {
  type: DriveScoreEventType;
  penalty: number;
  timestamp: number;
}

export interface DriveScoreSnapshot {
  /** A whole number from 0 to 100. */
  score: number;
  grade: 'A' | 'B' | 'C' | 'D';
  /** Events that still cost points. */
  windowEvents: number;
  totalEvents: number;
  tripKm: number;
  tripSeconds: number;
  speedingSeconds: number;
  speedingPct: number;
}

const TICK = 1000;
/** Below this a limit is no limit, and a speed the drift of a vehicle that stands; both in km/h. */
const LEAST_LIMIT = 10;
const LEAST_SPEED = 1;

const NEW_TRIP = { score: 100, totalEvents: 0, tripKm: 0, tripSeconds: 0, speedingSeconds: 0 };

/** Rates the trip under way, and counts its time and distance. */
export class DriveScoringService {
  /** Oldest first. */
  private events: DriveScoreEvent[] = [];
  private trip = { ...NEW_TRIP };
  /** From when minutes without an event are counted. */
  private bonusFrom = 0;
  private speed = 0;
  private limit = 0;
  private wasSpeeding = false;
  private lastSpeedingPenaltyAt = 0;
  private timer: ReturnType<typeof setInterval> | undefined;
  private lastTickAt = 0;
  private readonly subscribers = new Listeners<[DriveScoreSnapshot]>('Score');
  private readonly eventSubscribers = new Listeners<[DriveScoreEvent]>('Score event');

  start() {
    if (this.timer !== undefined) return;
    this.lastTickAt = Date.now();
    this.bonusFrom ||= this.lastTickAt;
    this.timer = setInterval(() => this.tick(), TICK);
  }

  /** Counters and score stay as they are. */
  stop() {
    clearInterval(this.timer);
    this.timer = undefined;
  }

  /** Goes on counting when it was, under the same speed limit. */
  resetTrip() {
    this.events = [];
    this.trip = { ...NEW_TRIP };
    this.bonusFrom = Date.now();
    this.speed = 0;
    this.wasSpeeding = false;
    this.subscribers.tell(this.getSnapshot());
  }

  addEvent(type: DriveScoreEventType) {
    const event = { type, penalty: PENALTIES[type], timestamp: Date.now() };
    this.events = [...this.events, event].slice(-SCORE_MAX_EVENTS);
    this.trip.totalEvents += 1;
    this.bonusFrom = event.timestamp;
    this.rate(event.timestamp);
    this.eventSubscribers.tell(event);
  }

  /** In km/h. */
  setSpeed(speed: number | undefined) {
    this.speed = Math.max(0, speed || 0);
  }

  /** In km/h; 0 where none is known. */
  setSpeedLimit(limit: number | undefined) {
    this.limit = Math.max(0, limit || 0);
  }

  getSnapshot(): DriveScoreSnapshot {
    const { score, tripSeconds, speedingSeconds } = this.trip;
    return {
      ...this.trip,
      grade: gradeOf(score),
      windowEvents: this.events.length,
      speedingPct: tripSeconds && Math.round((speedingSeconds * 100) / tripSeconds),
    };
  }

  /** Calls at once, and then at each change. Gives what ends it. */
  subscribe(listener: Listener<[DriveScoreSnapshot]>) {
    return this.subscribers.addWith(listener, this.getSnapshot());
  }

  /** Calls with each new event. Gives what ends it. */
  onEvent(listener: Listener<[DriveScoreEvent]>) {
    return this.eventSubscribers.add(listener);
  }

  private tick() {
    const now = Date.now();
    const seconds = Math.max(1, Math.round((now - this.lastTickAt) / 1000));
    this.lastTickAt = now;
    this.trip.tripSeconds += seconds;
    if (this.speed > LEAST_SPEED) this.trip.tripKm += (this.speed * seconds) / 3600;
    if (this.isMinuteOfSpeeding(now, seconds)) this.addEvent('SPEEDING');
    else this.rate(now);
  }

  /** A shorter spell costs no points, but ends the minutes without an event. */
  private isMinuteOfSpeeding(now: number, seconds: number) {
    const isSpeeding = this.limit > LEAST_LIMIT && this.speed > this.limit;
    const hasBegun = isSpeeding && !this.wasSpeeding;
    this.wasSpeeding = isSpeeding;
    if (!isSpeeding) return false;
    this.trip.speedingSeconds += seconds;
    if (hasBegun) this.lastSpeedingPenaltyAt = this.bonusFrom = now;
    if (msSince(this.lastSpeedingPenaltyAt) < SPEEDING_PENALTY_INTERVAL_MS) return false;
    this.lastSpeedingPenaltyAt = now;
    return true;
  }

  private rate(now: number) {
    this.events = this.events.filter(({ timestamp }) => msSince(timestamp) <= SCORE_WINDOW_MS);
    const cost = this.events.reduce((sum, { penalty }) => sum + penalty, 0);
    const calmMinutes = this.bonusFrom ? Math.max(0, Math.floor((now - this.bonusFrom) / 60_000)) : 0;
    this.trip.score = Math.min(100, Math.max(0, 100 - cost + calmMinutes * BONUS_SMOOTH_PER_MIN));
    this.subscribers.tell(this.getSnapshot());
  }
}

function gradeOf(score: number) {
  if (score >= 80) return 'A';
  if (score >= 60) return 'B';
  return score >= 40 ? 'C' : 'D';
}

export const driveScoring = new DriveScoringService();
