import { finder } from '@/core/text/finder';
import { compareNames } from '@/kit/values/order';

import type { ProfileVehicle } from '../../api/trackers/profiles';

/** A line of the list: an account with all its vehicles that show, or one of them. */
export type Line = { account: string; members: readonly number[]; vehicle?: undefined } | { vehicle: ProfileVehicle };

export function matching(vehicles: readonly ProfileVehicle[], search: string) {
  const isFound = finder(search);
  return vehicles.filter(({ tag, vehiculeid, cmpname, groupname }) => isFound(tag, vehiculeid, cmpname, groupname));
}

export function linesOf(vehicles: readonly ProfileVehicle[]): Line[] {
  const byAccount = new Map<string, ProfileVehicle[]>();
  for (const vehicle of vehicles) {
    const account = vehicle.cmpname || '—';
    const members = byAccount.get(account);
    if (members) members.push(vehicle);
    else byAccount.set(account, [vehicle]);
  }
  return [...byAccount]
    .sort(([one], [other]) => compareNames(one, other))
    .flatMap(([account, members]): Line[] => [
      { account, members: members.map(({ vindex }) => vindex) },
      ...members.map((vehicle) => ({ vehicle })),
    ]);
}

/** A press on an account: it takes all its vehicles in, or all out once they all are in. */
export function withToggled(chosen: ReadonlySet<number>, members: readonly number[]): ReadonlySet<number> {
  const hasAll = members.every((vindex) => chosen.has(vindex));
  const next = new Set(chosen);
  for (const vindex of members) next[hasAll ? 'delete' : 'add'](vindex);
  return next;
}
