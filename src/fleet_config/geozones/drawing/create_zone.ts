import { createGeozone, getGeozones, moveGeozoneToGroup, type NewGeozone } from '@/fleet/api/geozones';

/**
 * The server puts a new zone into a group of its own choice and does not say its id: it is the one of that name that was
 * not there before. A zone that misses its group has been created all the same.
 */
export async function createZone(zone: NewGeozone, groupId: number) {
  const before = groupId > 0 ? await getGeozones().catch(() => undefined) : undefined;
  await createGeozone(zone);
  if (!before) return;
  try {
    const known = new Set(before.map(({ id }) => id));
    const made = (await getGeozones()).find(({ id, name }) => name === zone.name && !known.has(id));
    if (made && made.groupId !== groupId) await moveGeozoneToGroup(made.id, groupId);
  } catch {
    // It can be moved by hand.
  }
}
