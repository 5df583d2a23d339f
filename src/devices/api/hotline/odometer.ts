/** Odometers that drifted from what the positions say, and their rebuilding. */
import { ask, askOnce } from '@/core/server/ask';
import { flag, isRecord, number, record, rows, text, type Row } from '@/core/server/read';
import { accepted, Refused } from '@/core/server/replies';

import { readHotline, writeHotline } from './requests';

const PLUG = 'OdoHealthCheck';

export const ODO_HEALTH = { OK: 0, WARNING: 1, CRITICAL: 2 } as const;

export interface OdoStatus {
  totalVehicles: number;
  vehiclesWithIssues: number;
  criticalCount: number;
  warningCount: number;
  healthyCount: number;
  lastCheckDate: string;
}

export interface OdoAnomaly {
  vindex: number;
  vehicleTag: string;
  /** See `ODO_HEALTH`. */
  healthLevel: number;
  anomalyTypeName: string;
  anomalyDescription: string;
  /** The day from which the odometer is rebuilt; goes back as it came. */
  anomalyStartDate: string;
  anomalyEndDate: string;
  /** Kilometres, as the two distances. */
  currentOdo: number;
  gpsDistance: number;
  odoDistance: number;
  distanceRatio: number;
  eligibleForAutoFix: boolean;
  /** Why it may not be rebuilt without a person. */
  autoFixReason: string;
  status: string;
  detectedAt: string;
}

export interface OdoFixReport {
  successCount: number;
  failCount: number;
}

/** Null where the server doesn't say that it has one. */
export async function getOdoStatus(customer = -1): Promise<OdoStatus | null> {
  const reply = record(await ask({ plug: PLUG, package: 'hotline', task: 'status', customer }));
  if (!flag(reply.success)) return null;
  return {
    totalVehicles: number(reply.totalVehicles),
    vehiclesWithIssues: number(reply.vehiclesWithIssues),
    criticalCount: number(reply.criticalCount),
    warningCount: number(reply.warningCount),
    healthyCount: number(reply.healthyCount),
    lastCheckDate: text(reply.lastCheckDate),
  };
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
  return { successCount: number(reply.successCount), failCount: number(reply.failCount) };
}

const readAnomaly = (row: Row): OdoAnomaly => ({
  vindex: number(row.vindex),
  vehicleTag: text(row.vehicleTag) || text(row.vehicleId),
  healthLevel: number(row.healthLevel),
  anomalyTypeName: text(row.anomalyTypeName),
  anomalyDescription: text(row.anomalyDescription),
  anomalyStartDate: text(row.anomalyStartDate),
  anomalyEndDate: text(row.anomalyEndDate),
  currentOdo: number(row.currentOdo),
  gpsDistance: number(row.gpsDistance ?? row.gpsTotalDistance),
  odoDistance: number(row.odoDistance ?? row.odoTotalDistance),
  distanceRatio: number(row.distanceRatio),
  eligibleForAutoFix: row.eligibleForAutoFix === true || row.eligibleForAutoFix === 1,
  autoFixReason: text(row.autoFixReason),
  status: text(row.status) || 'OPEN',
  detectedAt: text(row.detectedAt),
});
