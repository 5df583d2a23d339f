/** Odometers that drifted from what the positions say, and their rebuilding. */
import { ask, askOnce } from '@/core/server/ask';
import { fields, flag, isRecord, isSet, number, record, rows, text, type Row } from '@/core/server/read';
import { accepted, Refused } from '@/core/server/replies';

import { readHotline, writeHotline } from './requests';

const PLUG = 'OdoHealthCheck';

export const ODO_HEALTH = { OK: 0, WARNING: 1, CRITICAL: 2 } as const;

export type OdoStatus = ReturnType<typeof readStatus>;
const readStatus = fields({
  totalVehicles: number,
  vehiclesWithIssues: number,
  criticalCount: number,
  warningCount: number,
  healthyCount: number,
  lastCheckDate: text,
});

export type OdoAnomaly = ReturnType<typeof readAnomaly>;
const readAnomaly = (row: Row) => ({
  ...readAnomalyFields(row),
  vehicleTag: text(row.vehicleTag) || text(row.vehicleId),
  /** Kilometres, as the other distance and `currentOdo`. */
  gpsDistance: number(row.gpsDistance ?? row.gpsTotalDistance),
  odoDistance: number(row.odoDistance ?? row.odoTotalDistance),
});
const readAnomalyFields = fields({
  vindex: number,
  /** See `ODO_HEALTH`. */
  healthLevel: number,
  anomalyTypeName: text,
  anomalyDescription: text,
  /** The day from which the odometer is rebuilt; goes back as it came. */
  anomalyStartDate: text,
  anomalyEndDate: text,
  /** Kilometres. */
  currentOdo: number,
  distanceRatio: number,
  eligibleForAutoFix: isSet,
  /** Why it may not be rebuilt without a person. */
  autoFixReason: text,
  status: (value) => text(value) || 'OPEN',
  detectedAt: text,
});

export type OdoFixReport = ReturnType<typeof readFixReport>;
const readFixReport = fields({ successCount: number, failCount: number });

/** Null where the server doesn't say that it has one. */
export async function getOdoStatus(customer = -1): Promise<OdoStatus | null> {
  const reply = record(await ask({ plug: PLUG, package: 'hotline', task: 'status', customer }));
  return flag(reply.success) ? readStatus(reply) : null;
}

export const analyzeOdo = async ({ days = 7, customer = -1 } = {}) =>
  rows(await readHotline(PLUG, 'analyze', { days, customer })).map(readAnomaly);

export const listOdoAnomalies = async (status = 'OPEN', limit = 100) =>
  rows(await readHotline(PLUG, 'anomalies', { status, limit })).map(readAnomaly);

export const fixOdoVehicle = (vindex: number, rebuildDate: string) =>
  writeHotline(PLUG, 'fix', { vindex, rebuildDate });

/** Of every account. A dry run only counts what would be rebuilt. */
export async function fixAllOdo(dryRun = true): Promise<OdoFixReport> {
  const reply = accepted(await askOnce({ plug: PLUG, package: 'hotline', task: 'fixAll', dryRun: String(dryRun) }));
  // Without a record there is no count, and none must not be told as zero.
  if (!isRecord(reply)) throw new Refused('');
  return readFixReport(reply);
}
