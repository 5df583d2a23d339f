import type { AlarmEvent, PositionEvent } from '@/core/socket/socket_events';
import type { Coordinate } from '@/platform/map/types';

import { readNews, readVehicle, type VehiclePower, type VehicleRecord } from '../api/vehicle_record';
import { STATE_COLORS } from '../shared/colors';
import { speedText } from '../shared/readings';
import { positionOf } from '../shared/vehicle_position';

/** Tracking replies may carry the position under either pair of names. */
export const placeOf = ({ lt, lg, lat, lng }: VehicleRecord): Coordinate | undefined =>
  positionOf({ lt: lt || lat, lg: lg || lng });

/** The colour of a followed vehicle: its speed counts, where lists go by the server's class. */
export function followedColor({ spcss, cnx, spe = 0 }: Partial<VehicleRecord> = {}) {
  if (spcss === 'trk_playb' || spcss === 'trk_pauseb') return STATE_COLORS.alarm;
  if (cnx !== 1) return STATE_COLORS.offline;
  return spe > 2 ? STATE_COLORS.moving : STATE_COLORS.stopped;
}

const POSITION_KEYS = ['lt', 'lg', 'spe', 'dir', 'cnx', 'rmode', 'alm', 'maxsp'] as const;

/** The record with what a position message tells. */
export function withPosition(vehicle: VehicleRecord, message: PositionEvent): VehicleRecord {
  const news = readNews(message);
  const told = POSITION_KEYS.filter((key) => key in news).map((key) => [key, news[key]] as const);
  return {
    ...vehicle,
    ...Object.fromEntries(told),
    spcss: news.spcss || vehicle.spcss,
    loc: news.loc || vehicle.loc,
    dt: news.dt || vehicle.dt,
    sdt: news.dt || vehicle.sdt,
  };
}

/** The record with every field that a tracking message holds. */
export function withTracking(vehicle: VehicleRecord, message: PositionEvent): VehicleRecord {
  const { pw, ...told } = readVehicle(message) ?? vehicle;
  const fields = Object.entries(told).filter(([key]) => key in message);
  // Under whichever names: the marker must not stay behind while the map moves on.
  const place = placeOf(told);
  return {
    ...vehicle,
    ...Object.fromEntries(fields),
    ...(place && { lt: place.latitude, lg: place.longitude }),
    pw: pw ? withPower(vehicle.pw, pw) : vehicle.pw,
  };
}

/** An immobiliser that a message doesn't mention stays as it was: its button would ask for the opposite. */
const withPower = (before: VehiclePower | undefined, told: VehiclePower): VehiclePower => ({
  ...told,
  ou1: told.ou1 ?? before?.ou1,
});

export const positionText = (message: PositionEvent) => {
  const { spe, loc = '' } = readNews(message);
  return `${speedText(spe)} km/h • ${loc}`;
};

export const trackingText = (message: PositionEvent) => {
  const { spe, pw } = readNews(message);
  return `${speedText(spe)} km/h • dist=${pw?.dist?.toFixed(1) ?? '?'} km`;
};

export const alarmText = ({ alarmType, location, speed }: AlarmEvent) => `${alarmType} • ${location} • ${speed} km/h`;

const bare = (tag: string) => tag.replace(/\s+/g, '');

/** Alarms name their vehicle, with or without blanks; one without a name may be anybody's. */
export const isAbout = (tag: string, alarm: AlarmEvent) => !tag || !alarm.tag || bare(tag) === bare(alarm.tag);
