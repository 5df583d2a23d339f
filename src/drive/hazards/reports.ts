import { number, record, rows } from '@/core/server/read';
import { storedRecord } from '@/core/state/stored_record';
import { msSince } from '@/core/time/since';

import { getReports, HAZARDS, postReport, readHazards, type DriveReport, type ReportedHazard } from '../api/hazards';
import { metresApart } from '../geo/zone_geometry';

export type { DriveReport };

const MOST_WAITING = 100;
const FRESH_FOR = 5 * 60 * 1000;

/** What could not be sent yet, oldest first. */
const queue = storedRecord<readonly DriveReport[]>('drive_report_queue', {
  read: (stored) => (Array.isArray(stored) ? rows(stored).flatMap(readReport) : undefined),
  missing: [],
});

function readReport(row: ReturnType<typeof record>): DriveReport[] {
  const type = HAZARDS.find((one) => one === row.type);
  if (!type) return [];
  const [heading, speed, value, confidence] = [row.heading, row.speed, row.value, row.confidence].map((measure) =>
    number(measure, undefined),
  );
  const place = { lat: number(row.lat), lng: number(row.lng) };
  return [{ type, ...place, heading, speed, value, confidence, timestamp: number(row.timestamp) }];
}

/** Gives whether the server took it. Without an answer it waits on the phone for the next flush. */
export async function sendReport(report: DriveReport): Promise<boolean> {
  try {
    return await postReport(report);
  } catch {
    await queue.change((waiting) => [...waiting, report].slice(-MOST_WAITING));
    return false;
  }
}

const isSame = (one: DriveReport, other: DriveReport) => one.timestamp === other.timestamp && one.type === other.type;

let flushing: Promise<number> | undefined;

/** Sends what waits, and gives how many the server took. Two at a time would send the same reports twice. */
export function flushReportQueue(): Promise<number> {
  flushing ??= flush().finally(() => (flushing = undefined));
  return flushing;
}

async function flush() {
  let taken = 0;
  for (const report of await queue.load()) {
    try {
      if (await postReport(report)) taken += 1;
    } catch {
      break;
    }
    // At once, since the application may be closed any moment. A refused one would be refused again.
    await queue.change((waiting) => waiting.filter((one) => !isSame(one, report)));
  }
  return taken;
}

type NearbyReport = ReportedHazard & { distance: number };

const nearby = storedRecord<{ reports: readonly NearbyReport[]; fetchedAt: number }>('drive_nearby_reports', {
  read(stored) {
    const { reports, fetchedAt } = record(stored);
    const withDistance = readHazards(reports).map((hazard) => ({ ...hazard, distance: number(hazard.distance) }));
    return { reports: withDistance, fetchedAt: number(fetchedAt) };
  },
  missing: { reports: [], fetchedAt: 0 },
});

/** The hazards around a place, each with its distance in metres; for a few minutes those found last. Never fails. */
export async function getNearbyReports(lat: number, lng: number, radius = 5000): Promise<readonly NearbyReport[]> {
  const last = await nearby.load();
  if (last.reports.length && msSince(last.fetchedAt) < FRESH_FOR) return last.reports;
  const found = await getReports(lat, lng, radius).catch(() => undefined);
  if (!found) return [];
  const reports = found.map((hazard) => ({ ...hazard, distance: metresApart({ lat, lng }, hazard) }));
  await nearby.change(() => ({ reports, fetchedAt: Date.now() }));
  return reports;
}
