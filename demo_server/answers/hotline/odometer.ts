/** Odometers that differ from the way that the positions show, as a check each night finds them. */
import { refused, type Answers, type Context } from '../../context';
import { dateText, midnight } from '../../world/clock';
import { DAY, HOUR, setOdometer, stateAt } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import { perAccount } from '../../world/kept';
import { between, chance, pick } from '../../world/random';
import { DONE, managing } from '../messaging/records';
import { managedTrackers, type Tracker } from '../trackers/managed';

/**
 * A kind of fault. `examine` picks one for a vehicle and works out the distances from the way that
 * it drove.
 */
interface Finding {
  name: string;
  text: string;
  /** 2 for critical, 1 for a warning. */
  level: number;
  /** What the tracker counted, by what the vehicle drove. */
  counted: (km: number, vindex: number) => number;
  /** The part of the way that the positions show; default all of it. */
  seen?: number;
  /** Why it may not be rebuilt without a person; "" where nobody says. */
  bars?: string;
  /**
   * Leaves the start date empty in the rows. `fix` still rebuilds such a finding, but `fixAll`
   * counts it as failed.
   */
  undated?: boolean;
}

/**
 * Leaving `bars` out makes a finding eligible for a rebuild; an empty text bars it just as a
 * reason does. "Slight difference" is therefore refused, with the general "Not eligible".
 */
const FINDINGS: readonly Finding[] = [
  {
    name: 'Odometer stopped',
    text: 'The tracker counted next to nothing while the vehicle drove. The ignition wire may be loose.',
    level: 2,
    // Of 100 km driven the tracker counts 1, a ratio of 0.01.
    counted: (km) => km * 0.01,
  },
  {
    name: 'Odometer drifts',
    text: 'The tracker counts less than the vehicle drives.',
    level: 1,
    counted: (km, vindex) => km * between(0.82, 0.91, vindex, 96),
  },
  {
    name: 'Odometer jumped',
    text: 'The odometer went up by thousands of kilometres within a minute.',
    level: 2,
    // The jump does not depend on the way driven, so a short way gives a high ratio: 100 km and a
    // jump of 1500 make 1600 / 100 = 16.
    counted: (km, vindex) => km + between(1500, 3900, vindex, 96),
  },
  {
    name: 'Positions missing',
    text: 'The vehicle was out of reach of the satellites for a part of its way.',
    level: 1,
    // Here the tracker counts rightly and the positions fall short: 100 km against 64 give a ratio
    // of about 1.56.
    counted: (km) => km,
    seen: 0.64,
    bars: 'Too few positions to rebuild from',
  },
  { name: 'Slight difference', text: '', level: 0, counted: (km) => km * 0.965, bars: '' },
  {
    name: 'Tracker exchanged',
    text: 'Another tracker counts on from its own figure. Nobody noted the day of the exchange.',
    level: 1,
    counted: (km) => km * 0.4,
    undated: true,
  },
];

/** No fleet is searched for longer than it takes to find these. */
const MOST = 40;

type Anomaly = NonNullable<ReturnType<typeof examine>>;

/**
 * The open anomalies of a fleet by `vindex`, examined as of the start of the world. `rebuild`
 * deletes from this map, which is what keeps a mended vehicle out of later answers. The limit cuts
 * the candidates before they are examined, so fewer than 40 may remain.
 */
const anomaliesOf = perAccount((fleet) => {
  const odd = fleet.vehicles.filter(({ vindex }) => chance(vindex, 95) < 0.16).slice(0, MOST);
  const found = odd.map((vehicle) => examine(vehicle, fleet.world.began));
  return new Map(found.flatMap((anomaly) => (anomaly ? [[anomaly.vindex, anomaly]] : [])));
});

function examine(vehicle: Vehicle, now: number) {
  const { vindex } = vehicle;
  const finding = pick(FINDINGS, vindex, 97);
  // Most were found lately: what is older has mostly been mended.
  const daysAgo = 1 + Math.floor(50 * chance(vindex, 98) ** 2);
  // A draw of 0.5 gives 1 + floor(50 × 0.25) = 13 days back. The hour is cut to a full one and
  // counted from that day's midnight.
  const start = midnight(now) - daysAgo * DAY + Math.floor(between(6, 17, vindex, 99)) * HOUR;
  const { km } = stateAt(vehicle, now);
  const driven = km - stateAt(vehicle, start).km;
  // Too short a way shows nothing. This also keeps the distance by which the ratio is divided
  // above zero.
  if (driven < 20) return undefined;
  const gpsDistance = driven * (finding.seen ?? 1);
  const odoDistance = finding.counted(driven, vindex);
  // The ratio is taken from the unrounded distances. `start` stays a number for sorting and for
  // the period of `analyze`, even where the date shown is empty. The check finds a fault at three
  // in the night after it began, but never later than `now`.
  return {
    vindex,
    start,
    healthLevel: finding.level,
    anomalyTypeName: finding.name,
    anomalyDescription: finding.text,
    anomalyStartDate: finding.undated ? '' : dateText(start),
    anomalyEndDate: finding.seen ? dateText(start + 5 * HOUR) : '',
    gpsDistance: Math.round(gpsDistance * 100) / 100,
    odoDistance: Math.round(odoDistance * 100) / 100,
    distanceRatio: Math.round((odoDistance / gpsDistance) * 1000) / 1000,
    eligibleForAutoFix: finding.bars === undefined,
    autoFixReason: finding.bars ?? '',
    status: 'OPEN',
    detectedAt: dateText(Math.min(now, midnight(start) + DAY + 3 * HOUR)),
  };
}

interface Found {
  tracker: Tracker;
  anomaly: Anomaly;
}

/**
 * Critical findings come first, and the latest first within a level, so the limit of `anomalies`
 * drops the mildest and oldest.
 */
const found = (context: Context, customer?: string): Found[] =>
  managedTrackers(context, customer)
    .flatMap((tracker) => {
      const anomaly = anomaliesOf(tracker.fleet).get(tracker.vehicle.vindex);
      return anomaly ? [{ tracker, anomaly }] : [];
    })
    .sort((a, b) => b.anomaly.healthLevel - a.anomaly.healthLevel || b.anomaly.start - a.anomaly.start);

/**
 * Takes out the internal `start` and adds the odometer as it stands at the time of asking, so it
 * follows the vehicle after the check.
 */
const rowsOf = (all: readonly Found[], now: number) => ({
  success: true,
  rows: all.map(({ tracker: { vehicle }, anomaly: { start: _, ...row } }) => ({
    ...row,
    vehicleTag: vehicle.tag,
    currentOdo: Math.round(stateAt(vehicle, now).km * 10) / 10,
  })),
});

/** From then on the odometer says what the positions do. */
function rebuild({ now }: Context, { tracker: { fleet, vehicle }, anomaly }: Found) {
  // Replaces what the tracker counted by what the positions show: at 50,000 km, with 100 km shown
  // and 1600 counted, 48,500 remain. Only the difference is moved, so the kilometres driven since
  // then are kept.
  const km = stateAt(vehicle, now).km + anomaly.gpsDistance - anomaly.odoDistance;
  setOdometer(vehicle, now, Math.max(0, km));
  // Without this the next request would find the anomaly again and apply the same correction
  // twice.
  anomaliesOf(fleet).delete(vehicle.vindex);
}

export const odometerAnswers: Answers = {
  'plug/OdoHealthCheck/anomalies': managing((context) =>
    rowsOf(found(context).slice(0, Number(context.params.limit) || 100), context.now),
  ),
  'plug/OdoHealthCheck/analyze': managing((context) => {
    const { params, now } = context;
    // Counts from midnight, so the first day is whole. Missing, unreadable or 0 days mean 7.
    const since = midnight(now) - (Number(params.days) || 7) * DAY;
    return rowsOf(
      found(context, params.customer).filter(({ anomaly }) => anomaly.start >= since),
      now,
    );
  }),
  'plug/OdoHealthCheck/status': managing((context) => {
    const { customer } = context.params;
    const levels = found(context, customer).map(({ anomaly }) => anomaly.healthLevel);
    const totalVehicles = managedTrackers(context, customer).filter(({ active }) => active).length;
    // A finding of level 0 is listed as an anomaly but counts as healthy here.
    const vehiclesWithIssues = levels.filter((level) => level > 0).length;
    return {
      success: true,
      totalVehicles,
      vehiclesWithIssues,
      healthyCount: totalVehicles - vehiclesWithIssues,
      criticalCount: levels.filter((level) => level === 2).length,
      warningCount: levels.filter((level) => level === 1).length,
      lastCheckDate: dateText(context.now),
    };
  }),
  'plug/OdoHealthCheck/fix': managing((context) => {
    // A missing or unreadable `vindex` becomes NaN, which equals nothing, and so ends in the
    // refusal below.
    const one = found(context).find(({ anomaly }) => anomaly.vindex === Number(context.params.vindex));
    if (!one) return refused('This vehicle has no open anomaly.');
    if (!one.anomaly.eligibleForAutoFix) return refused(one.anomaly.autoFixReason || 'Not eligible');
    rebuild(context, one);
    return DONE;
  }),
  'plug/OdoHealthCheck/fixAll': managing((context) => {
    const eligible = found(context).filter(({ anomaly }) => anomaly.eligibleForAutoFix);
    const dated = eligible.filter(({ anomaly }) => anomaly.anomalyStartDate);
    // Only the exact text 'false' changes anything; without the parameter this is a rehearsal that
    // returns the same counts. The list is complete before the loop, so deleting from the maps
    // does not disturb it.
    if (context.params.dryRun === 'false') for (const one of dated) rebuild(context, one);
    return { success: true, successCount: dated.length, failCount: eligible.length - dated.length };
  }),
};
