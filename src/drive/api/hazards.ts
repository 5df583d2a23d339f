import { ask } from '@/core/server/ask';
import { api, RequestFailed } from '@/core/server/http';
import { list, number, record, rows, type Row } from '@/core/server/read';
import { refusal, SESSION_ENDED } from '@/core/server/replies';

export const HAZARDS = ['police', 'accident', 'danger', 'radar', 'pothole', 'works'] as const;

/** A hazard on the road, where the vehicle was when it was reported. */
export interface DriveReport {
  type: (typeof HAZARDS)[number];
  lat: number;
  lng: number;
  /** Of the vehicle: degrees from north, and km/h. */
  heading?: number;
  speed?: number;
  /** A measure of the hazard. */
  value?: number;
  /** Up to 1. */
  confidence?: number;
  timestamp: number;
}

/** What others reported, with whatever the server says of it. */
export type ReportedHazard = Row & { lat: number; lng: number };

const hazards = { frm: 'DriveReport', package: 'camera' };

/** Gives whether the server took it, and fails where nobody can say. The request has no body, which would carry the account: the session's cookie does. */
export async function postReport({ type, lat, lng, heading, speed, value, confidence }: DriveReport): Promise<boolean> {
  const { data } = await api.post('', null, {
    params: {
      ...hazards,
      task: 'report',
      type,
      lat,
      lng,
      heading: heading || 0,
      speed: speed || 0,
      value: value || 0,
      confidence: confidence || 1,
    },
  });
  const refused = refusal(data);
  // A gateway's page, or an answer to a session that has ended, says nothing of the report.
  const isPage = typeof data === 'string' && refused === '';
  if (isPage || refused === SESSION_ENDED) throw new RequestFailed('Server error');
  return refused === undefined;
}

/** In the server's order. The radius is in metres. */
export async function getReports(lat: number, lng: number, radius: number): Promise<ReportedHazard[]> {
  const reply = await ask({ ...hazards, task: 'nearby', lat, lng, radius });
  const { rows: found, reports } = record(reply);
  return readHazards(found ?? reports);
}

export const readHazards = (reply: unknown): ReportedHazard[] =>
  rows(list(reply)).map((row) => ({ ...row, lat: number(row.lat), lng: number(row.lng) }));
