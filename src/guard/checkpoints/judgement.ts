import { metresBetween } from '@/fleet/shared/place';

import type { Checkpoint, PatrolVisit, ScanMethod, Verdict } from '../api/records';
import { checkpointIdFromQr, codeHash } from './codes';

export interface CheckpointScan {
  method: ScanMethod;
  /** The text of a QR code, the identifier of a tag, or the id of the checkpoint at which the guard says to be. */
  code: string;
  device_ts: string;
  lat?: number;
  lng?: number;
  accuracy_m?: number;
}

interface CheckpointMatch {
  checkpoint?: Checkpoint;
  /** It is a checkpoint's label, but of another patrol. */
  notInPatrol: boolean;
}

export function matchCheckpoint(
  checkpoints: readonly Checkpoint[],
  { method, code }: Pick<CheckpointScan, 'method' | 'code'>,
): CheckpointMatch {
  const byId = (id: string) => checkpoints.find((one) => one.id.toLowerCase() === id);
  if (method === 'GPS') return { checkpoint: byId(code.trim().toLowerCase()), notInPatrol: false };
  const hash = codeHash(method, code);
  const known = checkpoints.find((one) => one.code_hash.toLowerCase() === hash);
  const id = known || method !== 'QR' ? undefined : checkpointIdFromQr(code);
  if (!id) return { checkpoint: known, notInPatrol: false };
  const checkpoint = byId(id);
  return { checkpoint, notInPatrol: !checkpoint };
}

type Visit = Pick<PatrolVisit, 'checkpoint_id' | 'device_ts' | 'pre' | 'server'>;

export interface Plan {
  checkpoints: readonly Checkpoint[];
  mode: string;
  min_gap_s?: number;
}

/** The phone's verdict on a scan, by the plan and the visits so far. */
export function preEvaluate(
  { checkpoints, mode, min_gap_s = 0 }: Plan,
  visits: readonly Visit[],
  scan: CheckpointScan,
): Verdict & { checkpoint?: Checkpoint } {
  const { checkpoint, notInPatrol } = matchCheckpoint(checkpoints, scan);
  if (!checkpoint) return verdict([notInPatrol ? 'NOT_IN_PATROL' : 'UNKNOWN_CODE']);
  const isRepeated = visits.some((visit) => visit.checkpoint_id === checkpoint.id);
  const expected = nextExpected(checkpoints, visits);
  // The most serious first: it is the verdict.
  const checks: [code: string, isSo: boolean][] = [
    ['DUPLICATE', isRepeated],
    ['POSITION_MISMATCH', isTooFar(checkpoint, scan)],
    ['TOO_FAST', isTooSoon(visits, scan, min_gap_s)],
    ['OUT_OF_ORDER', mode === 'ORDERED' && !isRepeated && expected !== undefined && expected.id !== checkpoint.id],
  ];
  return { checkpoint, ...verdict(checks.flatMap(([code, isSo]) => (isSo ? [code] : []))) };
}

const verdict = (anomalies: string[]): Verdict => ({ conformity: anomalies[0] ?? 'OK', anomalies });

/** How far a spot is from a place of the server's; undefined when either is not known. */
export function metresAway(
  place: Pick<Checkpoint, 'lat' | 'lng'>,
  { lat, lng }: Pick<CheckpointScan, 'lat' | 'lng'>,
): number | undefined {
  if (place.lat === null || place.lng === null || lat === undefined || lng === undefined) return undefined;
  return metresBetween({ latitude: place.lat, longitude: place.lng }, { latitude: lat, longitude: lng });
}

const isTooFar = (checkpoint: Checkpoint, scan: CheckpointScan) =>
  (metresAway(checkpoint, scan) ?? 0) > checkpoint.radius_m + (scan.accuracy_m ?? 0);

function isTooSoon(visits: readonly Visit[], { device_ts }: CheckpointScan, gap: number) {
  const latest = visits.reduce((last, visit) => (visit.device_ts > last ? visit.device_ts : last), '');
  const seconds = (Date.parse(device_ts) - Date.parse(latest)) / 1000;
  return seconds >= 0 && seconds < gap;
}

/** The server's verdict once it has come, else the phone's. */
export const effectiveConformity = ({ server, pre }: Pick<Visit, 'server' | 'pre'>) =>
  server?.conformity || pre.conformity;

/** Whoever comes out of order, or with a wrong clock, was there all the same. */
export const countsAsVisited = (conformity: string) => ['OK', 'OUT_OF_ORDER', 'CLOCK_SKEW'].includes(conformity);

const visitedIds = (visits: readonly Visit[]) =>
  new Set(visits.filter((visit) => countsAsVisited(effectiveConformity(visit))).map((visit) => visit.checkpoint_id));

/** How many of the checkpoints have been visited. */
export function visitedOk(checkpoints: readonly Checkpoint[], visits: readonly Visit[]): number {
  const visited = visitedIds(visits);
  return new Set(checkpoints.map(({ id }) => id).filter((id) => visited.has(id))).size;
}

export const inOrder = (checkpoints: readonly Checkpoint[]) =>
  [...checkpoints].sort((one, other) => one.position - other.position);

/** The first one, in order, that is still to be visited. */
export function nextExpected(checkpoints: readonly Checkpoint[], visits: readonly Visit[]): Checkpoint | undefined {
  const visited = visitedIds(visits);
  return inOrder(checkpoints).find(({ id }) => !visited.has(id));
}
