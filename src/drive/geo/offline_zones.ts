import { accountGeneration, CREDENTIAL_KEYS, tokenStorage } from '@/core/server/credentials';
import { number, parseJson, record } from '@/core/server/read';
import { msSince } from '@/core/time/since';
import { getGeozones, readStoredZones } from '@/fleet/api/geozones';
import { getWaypoints, readStoredWaypoints } from '@/fleet/api/waypoints';
import { storage } from '@/platform/storage';

const FRESH_FOR = 24 * 60 * 60 * 1000;

/** Whose places they are: another account's limits must never be announced. */
const owner = () => ({
  accid: number(tokenStorage.syncGet(CREDENTIAL_KEYS.ACC_ID)),
  subid: number(tokenStorage.syncGet(CREDENTIAL_KEYS.SUB_ID), -1),
});

/** One copy on the phone, that of whoever fetched last. Nothing here fails: what can't be read counts as missing. */
function offlineCopy<Place>(key: string, fetch: () => Promise<Place[]>, read: (stored: unknown) => Place[]) {
  async function load() {
    const stored = record(parseJson(await storage.get(key).catch(() => null)));
    const { accid, subid } = owner();
    const isOwn = stored.accid === accid && stored.subid === subid;
    return isOwn ? { places: read(stored.data), fetchedAt: number(stored.fetchedAt) } : { places: [], fetchedAt: 0 };
  }
  return {
    load,
    async refresh() {
      const asked = accountGeneration();
      const data = await fetch().catch(() => undefined);
      if (data && asked === accountGeneration()) {
        const text = JSON.stringify({ data, fetchedAt: Date.now(), ...owner() });
        const isStored = await storage.set(key, text).then(
          () => true,
          () => false,
        );
        if (isStored) return data;
      }
      return (await load()).places;
    },
  };
}

const zones = offlineCopy('drive_offline_zones', getGeozones, readStoredZones);
const waypoints = offlineCopy('drive_offline_waypoints', getWaypoints, readStoredWaypoints);

const isStale = (fetchedAt: number) => msSince(fetchedAt) > FRESH_FOR;

export const getOfflineZones = async () => (await zones.load()).places;
export const getOfflineWaypoints = async () => (await waypoints.load()).places;
export const isZonesStale = async () => isStale((await zones.load()).fetchedAt);

/** They give what the phone keeps where the server can't be reached. */
export const refreshOfflineZones = zones.refresh;
export const refreshOfflineWaypoints = waypoints.refresh;

/** Gives how many of each the phone has now. */
export async function downloadAllOfflineData(onProgress?: (step: 'zones' | 'waypoints', done: boolean) => void) {
  onProgress?.('zones', false);
  const { length: zoneCount } = await refreshOfflineZones();
  onProgress?.('zones', true);
  onProgress?.('waypoints', false);
  const { length: waypointCount } = await refreshOfflineWaypoints();
  onProgress?.('waypoints', true);
  return { zones: zoneCount, waypoints: waypointCount };
}

/** In records, not in bytes. */
export async function getOfflineDataSize() {
  const [{ places, fetchedAt }, points] = await Promise.all([zones.load(), getOfflineWaypoints()]);
  return { zones: places.length, waypoints: points.length, stale: isStale(fetchedAt) };
}
