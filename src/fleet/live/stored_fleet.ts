import { list, number, optionalNumber, parseJson, record } from '@/core/server/read';
import { nextTurn } from '@/core/state/turns';
import { msSince } from '@/core/time/since';
import { storage } from '@/platform/storage';

import { readStoredZones } from '../api/geozones';
import { readGroups, readVehicle, type VehicleGroup, type VehicleRecord } from '../api/vehicle_record';
import { readStoredWaypoints } from '../api/waypoints';

/** So many vehicles take a phone a while to write, and wear out its memory: they are written more rarely. */
const MANY = 500;
const MANY_EVERY = 5 * 60 * 1000;
/** Places are asked for again when the stored ones are older. */
const FRESH_FOR = 4 * 60 * 60 * 1000;

export interface StoredPlaces<Place> {
  places: Place[];
  isFresh: boolean;
}

/** What the device keeps of one account's fleet. Nothing here fails: what can't be read counts as missing. */
export function fleetStorage(accountId: number, subId: number) {
  const own = `${accountId}${subId > 0 ? `_${subId}` : ''}`;
  const fleetKey = `torvane_vehicles_${own}`;
  const groupKey = `torvane_group_filter_${own}`;
  const zoneKey = `torvane_fleet_zone_${accountId}`;
  const read = async (key: string) => parseJson(await storage.get(key).catch(() => null));
  const write = (key: string, value: string) => storage.set(key, value).catch(() => undefined);
  const remove = (key: string) => storage.remove(key).catch(() => undefined);

  /** The sub-users of an account share its places. */
  const places = <Place>(key: string, member: string, readPlaces: (stored: unknown) => Place[]) => ({
    async load(): Promise<StoredPlaces<Place>> {
      const stored = record(await read(key));
      return {
        places: readPlaces(stored[member]),
        isFresh: msSince(number(stored.ts)) < FRESH_FOR,
      };
    },
    save: (held: Place[]) => write(key, JSON.stringify({ [member]: held, ts: Date.now() })),
  });

  let savedAt = 0;

  return {
    async loadFleet(): Promise<{ vehicles: VehicleRecord[]; groups: VehicleGroup[] }> {
      const stored = record(await read(fleetKey));
      // In one go: in turns it would wait behind all that an application does when it opens.
      const vehicles = list(stored.vehicles).flatMap((vehicle) => readVehicle(vehicle) ?? []);
      return { vehicles, groups: readGroups(list(stored.groups)) };
    },
    async saveFleet(vehicles: VehicleRecord[], groups: VehicleGroup[]) {
      if (vehicles.length > MANY && msSince(savedAt) < MANY_EVERY) return;
      savedAt = Date.now();
      // The screens that show these vehicles come first.
      await nextTurn();
      await write(fleetKey, JSON.stringify({ vehicles, groups }));
    },

    async loadGroupChoice() {
      const stored = await storage.get(groupKey).catch(() => null);
      return stored && /^\d+$/.test(stored) ? Number(stored) : undefined;
    },
    saveGroupChoice: (id: number | undefined) => (id === undefined ? remove(groupKey) : write(groupKey, String(id))),

    /** In minutes ahead of UTC; none for the phone's own. */
    loadZone: async () => optionalNumber(await read(zoneKey)),
    saveZone: (zone: number | undefined) => (zone === undefined ? remove(zoneKey) : write(zoneKey, String(zone))),

    geozones: places(`torvane_geozones_${accountId}`, 'zones', readStoredZones),
    waypoints: places(`torvane_waypoints_${accountId}`, 'wps', readStoredWaypoints),
  };
}
