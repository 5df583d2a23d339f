import { integer, isRecord, number, parseJson, text } from '../server/read';

/** A vehicle's new data, with the server's own short keys. */
export type PositionEvent = Record<string, unknown> & { vindex: number };

export interface AlarmEvent {
  /** The alarm's numeric code as text. */
  alarmType: string;
  /** The vehicle's label; an alarm says no index. */
  tag: string;
  date: string;
  location: string;
  speed: number;
  driver: string;
  zone: string;
  lat: number;
  lng: number;
  /** The speed limit, km/h. */
  maxsp: number;
  message: string;
  raw: string[];
}

export interface MediaFileEvent {
  file: string;
  tag: string;
  date: string;
  raw: string[];
}

export interface XUpdateEvent {
  userId: number;
  storeFamily: string;
  task: string;
  raw: string[];
}

export interface StreamReadyEvent {
  imei: string;
  channel: number;
  server: string;
  flvUrl: string;
  hlsUrl: string;
  /** "LIVE" or "PLAYBACK". */
  mode: string;
}

export interface TaskEvent {
  notificationType: string;
  taskId: number;
  taskName: string;
  message: string;
  raw: string[];
}

/** The chat reads its own lines. */
export interface ChatSocketEvent {
  type: string;
  raw: string[];
}

/** `type` says which of the other fields there are. */
export interface RideEvent {
  type: string;
  rideId: number;
  raw: string[];
  driverId?: number;
  driverName?: string;
  vehicleTag?: string;
  etaMinutes?: number;
  status?: string;
  lat?: number;
  lng?: number;
  heading?: number;
  fare?: number;
  distanceKm?: number;
  durationMinutes?: number;
  by?: string;
  reason?: string;
  actor?: string;
  paymentStatus?: string;
  paymentMethod?: string;
}

/** The last field of a line may hold the separator itself. */
const rest = (fields: string[], from: number, to?: number) => fields.slice(from, to).join('|');

/** Undefined when the line names no vehicle or holds no readable data. */
export function readPosition(fields: string[]): PositionEvent | undefined {
  const vindex = integer(fields[1], undefined);
  if (vindex === undefined) return undefined;
  const data = parseJson(rest(fields, 2));
  return isRecord(data) ? Object.assign(data, { vindex }) : undefined;
}

export function readAlarm(fields: string[]): AlarmEvent {
  return {
    alarmType: text(fields[1]),
    tag: text(fields[2]),
    date: text(fields[3]),
    location: text(fields[4]),
    speed: number(fields[5]),
    driver: text(fields[6]),
    zone: text(fields[7]),
    lat: number(fields[8]),
    lng: number(fields[9]),
    maxsp: number(fields[10]),
    message: text(fields[11]),
    raw: fields,
  };
}

export function readMediaFile(fields: string[]): MediaFileEvent {
  return { file: text(fields[1]), tag: text(fields[2]), date: text(fields[3]), raw: fields };
}

export function readXUpdate(fields: string[]): XUpdateEvent {
  return { userId: integer(fields[1]), storeFamily: text(fields[2]), task: text(fields[3]), raw: fields };
}

export function readStreamReady(fields: string[]): StreamReadyEvent {
  return {
    imei: text(fields[1]),
    channel: number(fields[2]) || 1,
    server: text(fields[3]),
    flvUrl: text(fields[4]),
    hlsUrl: text(fields[5]),
    mode: text(fields[6]) || 'LIVE',
  };
}

export function readTask(fields: string[]): TaskEvent {
  return {
    notificationType: text(fields[1]),
    taskId: number(fields[2]),
    taskName: text(fields[3]),
    message: rest(fields, 4),
    raw: fields,
  };
}

export const readChat = (fields: string[]): ChatSocketEvent => ({ type: text(fields[1]), raw: fields });

export function readRide(fields: string[]): RideEvent {
  const type = text(fields[1]);
  return { type, rideId: number(fields[2]), raw: fields, ...rideFields(type, fields) };
}

function rideFields(type: string, fields: string[]): Partial<RideEvent> {
  switch (type) {
    case 'ACCEPTED':
      return {
        driverId: number(fields[3]),
        driverName: text(fields[4]),
        vehicleTag: text(fields[5]),
        etaMinutes: number(fields[6]),
      };
    case 'STATUS':
      return { status: text(fields[3]) };
    case 'DRIVER_LOCATION':
      return {
        lat: number(fields[3]),
        lng: number(fields[4]),
        heading: number(fields[5]),
        etaMinutes: number(fields[6]),
      };
    case 'COMPLETED':
      return { fare: number(fields[3]), distanceKm: number(fields[4]), durationMinutes: number(fields[5]) };
    case 'CANCELLED':
      return { by: text(fields[3]), reason: text(fields[4]) };
    case 'COUNTER_OFFER':
      return { actor: text(fields[3]), fare: number(fields[4]) };
    case 'PAYMENT':
      return { paymentStatus: text(fields[3]), paymentMethod: text(fields[4]) };
    default:
      return {};
  }
}

/** The id by which a repeated ride line is known; it may stand in any field. */
export function extractMsgId(fields: string[]): string | undefined {
  return fields.findLast((field) => field.startsWith('MID:'))?.slice(4);
}
