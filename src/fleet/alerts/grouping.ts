import { finderAsTyped } from '@/core/text/finder';

import { alarmKey, type AlarmRow } from '../api/alarms';

/** The alarms of one vehicle. */
export interface VehicleAlertGroup {
  vindex: number;
  tag: string;
  alerts: AlarmRow[];
}

/** Most alarms first, vehicles with equally many by their index. */
export function groupByVehicle(alarms: readonly AlarmRow[]): VehicleAlertGroup[] {
  const groups = new Map<number, VehicleAlertGroup>();
  for (const alarm of alarms) {
    const group = groups.get(alarm.vindex);
    if (group) group.alerts.push(alarm);
    else groups.set(alarm.vindex, { vindex: alarm.vindex, tag: alarm.tag, alerts: [alarm] });
  }
  return [...groups.values()].sort((a, b) => b.alerts.length - a.alerts.length || a.vindex - b.vindex);
}

export function searchGroups(groups: readonly VehicleAlertGroup[], search: string): readonly VehicleAlertGroup[] {
  const isFound = finderAsTyped(search);
  return groups.filter(({ tag }) => isFound(tag));
}

/** Takes a choice as "301,300". */
export function withCodes(alarms: readonly AlarmRow[], codes: string): readonly AlarmRow[] {
  if (!codes) return alarms;
  const wanted = new Set(codes.split(',').map(Number));
  return alarms.filter(({ aid }) => wanted.has(aid));
}

/** Newest alarms and the older ones after them. The two may overlap: alarms that came in between push the others down. */
export function followedBy(newest: readonly AlarmRow[], others: readonly AlarmRow[]): readonly AlarmRow[] {
  const end = newest.at(-1)?.dat;
  if (end === undefined) return others;
  const atEnd = new Set(newest.filter(({ dat }) => dat === end).map(alarmKey));
  return [
    ...newest,
    ...others.filter((alarm) => alarm.dat < end || (alarm.dat === end && !atEnd.has(alarmKey(alarm)))),
  ];
}

/** What the press on an alarm's notification names. */
export interface Arrival {
  fromNotif?: boolean;
  vindex?: number;
  alarmType?: number;
}

/** Where an arrival leads; undefined while the lists don't have its vehicle. */
export function findArrival({ fromNotif, vindex, alarmType }: Arrival, alarms: readonly AlarmRow[]) {
  if (!fromNotif || !vindex) return undefined;
  const own = alarms.filter((alarm) => alarm.vindex === Number(vindex));
  if (!own.length) return undefined;
  return {
    vehicle: { vindex: Number(vindex), tag: own[0]?.tag ?? '' },
    alarm: alarmType === undefined ? undefined : own.find(({ aid }) => aid === Number(alarmType)),
  };
}
