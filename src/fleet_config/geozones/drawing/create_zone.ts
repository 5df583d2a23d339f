import { recordMaker } from '@/core/state/record_writes';
import { FIRST, soon } from '@/core/state/soon';
import { createGeozone, getGeozones, moveGeozoneToGroup, updateGeozone, type NewGeozone } from '@/fleet/api/geozones';

/**
 * Gives what makes a drawn zone, once however often that is tried, and puts it into a group. The server chooses a group by
 * itself and does not say the zone's id: it is the one of that name that was not there before. A zone that misses its
 * group has been created all the same.
 */
export function zoneMaker() {
  // No older zone has the very same corners.
  const make = recordMaker(getGeozones, []);
  let before: Awaited<ReturnType<typeof getGeozones>> | undefined;

  return async (zone: NewGeozone, groupId: number) => {
    if (groupId > 0) before ??= await soon(getGeozones(), FIRST);
    await make(zone, createGeozone, updateGeozone);
    if (groupId <= 0 || !before) return;
    try {
      const known = new Set(before.map(({ id }) => id));
      const made = (await getGeozones()).find(({ id, name }) => name === zone.name && !known.has(id));
      if (made && made.groupId !== groupId) await moveGeozoneToGroup(made.id, groupId);
    } catch {
      // It can be moved by hand.
    }
  };
}
