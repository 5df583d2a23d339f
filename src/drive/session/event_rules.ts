/*
 * Turns each event that isn't a position into a journal line and, depending on the event, a score
 * event, a sound and a hazard report. The handlers are arrow functions in fields, because the
 * session hands some of them to the socket and the accelerometer without their object. They read
 * the drive, the record and the translation from the session at the moment of the event. What
 * repeats is held back here, by the last bump, the last kind of road and the time of each danger,
 * before anything is written.
 */
import { getAlarmTypeByCode } from '@/core/notifications/alarm_types';
import type { AlarmEvent } from '@/core/socket/socket_events';
import { table } from '@/core/text/table';
import { msSince } from '@/core/time/since';

import { DRIVE_CLASSES, shouldAlert, type DriveDetection } from '../detector/drive_classes';
import { sendReport, type DriveReport } from '../hazards/reports';
import type { MotionEvents, RoadType } from '../motion/motion_reader';
import { roadQuality } from '../road/road_quality';
import { driveScoring } from '../score/driving_score';
import { warn } from '../sound/warnings';
import type { DriveSession } from './drive_session';
import { AMBER, BLUE, GREEN, RED } from './journal';
import { shownSpeed } from './readings';

/**
 * An alarm with a code that isn't listed is shown in blue.
 */
const ALARM_COLORS: Record<number, string | undefined> = { 300: RED, 321: RED, 301: AMBER, 1014: AMBER };

/**
 * Codes that are missing here, such as 301, are still told and heard, but don't touch the score.
 */
const ALARM_SCORES = {
  300: 'IMPACT',
  304: 'HARSH_BRAKING',
  305: 'HARSH_ACCEL',
  306: 'HARSH_CORNERING',
  321: 'IMPACT',
} as const;

const BUMPS = {
  pothole: { label: 'Nid de poule', color: RED, score: 'IMPACT' },
  bump: { label: "Dos d'âne", color: AMBER, score: 'HARSH_CORNERING' },
} as const;
/**
 * In ms, for bumps of the same kind; one that comes exactly this long after the last counts again.
 */
const SAME_BUMP = 10_000;

const ROADS: Record<RoadType, { label: string; color: string }> = {
  smooth: { label: 'Route bitumée', color: GREEN },
  rough: { label: 'Route dégradée', color: AMBER },
  offroad: { label: 'Piste / Offroad', color: RED },
};

/**
 * In ms, for classes that bring no `cooldownMs` of their own.
 */
const DETECTION_PAUSE = 15_000;

const LIGHTS = table<{ label: string; color: string }>({
  red: { label: 'Feu rouge', color: RED },
  orange: { label: 'Feu orange', color: AMBER },
  green: { label: 'Feu vert', color: GREEN },
});

const REPORTS: Record<DriveReport['type'], string> = {
  police: '👮 Police',
  accident: '💥 Accident',
  danger: '⚠️ Danger',
  radar: '📷 Radar',
  pothole: '🕳️ Nid de poule',
  works: '🚧 Travaux',
};

type Bump = Parameters<MotionEvents['onBump']>[0];
type RoadFeel = Parameters<MotionEvents['onRoadType']>[0];

const bare = (tag: string) => tag.replace(/\s+/g, '');

/**
 * What happens besides positions: the tracker's alarms, the phone's movements, what the camera sees on the road and the
 * hazards that the driver reports. It all stands in the journal.
 */
export class EventRules {
  /**
   * Only the last bump that counted. Without a kind at first, it lets the first bump pass whatever
   * the clock says.
   */
  private lastBump: { kind?: keyof typeof BUMPS; at: number } = { at: 0 };
  private roadType: RoadType = 'smooth';
  /** By class of detected object, in ms. */
  private readonly alertedAt = new Map<string, number>();

  /**
   * The session creates the rules among its own fields, before its `t` is set: keep the reference
   * here, but read nothing from it yet.
   */
  constructor(private readonly session: DriveSession) {}

  readonly alarm = ({ alarmType, tag, location }: AlarmEvent) => {
    if (!tag || bare(tag) !== bare(this.session.drive.get()?.tag ?? '')) return;
    // A type that isn't a number, such as "SOS", becomes NaN, which finds neither colour nor
    // score; the line then shows the type itself.
    const code = Number(alarmType);
    // `||` and not `??`, as the translation of a missing name may be an empty string.
    const name = this.session.t(getAlarmTypeByCode(code)?.name) || alarmType;
    this.session.journal.add('ALARM', `${name} ${location}`, ALARM_COLORS[code] ?? BLUE);
    const score = ALARM_SCORES[code as keyof typeof ALARM_SCORES];
    if (score) driveScoring.addEvent(score);
    warn('trackerAlarm');
  };

  readonly bump = ({ magnitude, severe }: Bump) => {
    const kind = severe ? 'pothole' : 'bump';
    const now = Date.now();
    // A bump of the other kind passes at once and takes the place of the last one, so pothole,
    // bump, pothole within ten seconds count as three.
    if (kind === this.lastBump.kind && msSince(this.lastBump.at) < SAME_BUMP) return;
    this.lastBump = { kind, at: now };
    const { label, color, score } = BUMPS[kind];
    this.session.journal.add('BUMP', `${label} (${magnitude.toFixed(1)}G)`, color);
    driveScoring.addEvent(score);
    warn(kind);
    const here = this.whereabouts();
    // A coordinate of 0 stands for an unknown position, which isn't sent. Both kinds go out as
    // "pothole"; a magnitude of 1.5 gives a confidence of 0.15, and from 10 on it stays at 1.
    if (here.lat && here.lng)
      void sendReport({ ...here, type: 'pothole', confidence: Math.min(1, magnitude / 10), timestamp: now });
  };

  readonly road = ({ type, roughness }: RoadFeel) => {
    const before = this.roadType;
    this.roadType = type;
    // Comes before the check for a change, so that the road quality gets new readings while the
    // kind of road stays the same.
    if (roughness > 0) roadQuality.setExternalVariance(roughness);
    if (type === before) return;
    const { label, color } = ROADS[type];
    this.session.journal.add('ROAD', `${label} (var: ${roughness.toFixed(1)})`, color);
    if (type === 'offroad') driveScoring.addEvent('HARSH_CORNERING');
  };

  readonly detections = (seen: readonly DriveDetection[]) => {
    // Only the first critical object in the list is considered: while it is in its pause or the
    // speed rules it out, those after it stay untold.
    const danger = seen.find((one) => DRIVE_CLASSES[one.class]?.critical)?.class;
    if (!danger || !shouldAlert(danger, this.speed())) return;
    const { label, cooldownMs } = DRIVE_CLASSES[danger] ?? {};
    // Each class has its own pause, counted from when it was last told, not last seen: a danger
    // that stays in view is told again once the pause is over.
    if (msSince(this.alertedAt.get(danger) ?? 0) <= (cooldownMs ?? DETECTION_PAUSE)) return;
    this.alertedAt.set(danger, Date.now());
    this.session.journal.add('AI', `⚠️ ${label || danger}`, RED);
    warn('dangerAhead');
  };

  readonly speedSign = (limit: number) => {
    this.session.journal.add('SIGN', `🚸 Panneau ${limit} km/h détecté`, AMBER);
  };

  readonly trafficLight = (light: string) => {
    // A light that isn't in the table is shown under its own name, in blue.
    const { label, color } = LIGHTS[light] ?? { label: light, color: BLUE };
    this.session.journal.add('FEU', `🚦 ${label}`, color);
  };

  readonly report = (type: DriveReport['type']) => {
    this.session.journal.add('RPT', REPORTS[type], AMBER);
    // Unlike a bump, a press is sent without a position too, with zeros in its place. Nothing
    // waits for the sending.
    void sendReport({ ...this.whereabouts(), type, confidence: 1, timestamp: Date.now() });
    warn('hazardReported');
  };

  /**
   * On a phone that feels no movement, 4 km/h counts as 0, while 5 km/h stays 5.
   */
  private speed() {
    return shownSpeed(this.session.record.get(), this.session.isStatic.get());
  }

  private whereabouts() {
    const { lt = 0, lg = 0, spe = 0, dir = 0 } = this.session.record.get() ?? {};
    return { lat: lt, lng: lg, speed: spe, heading: dir };
  }
}
