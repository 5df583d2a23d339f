/** Runs in Node, over the stand-ins of the phone's abilities: see drive.ts. Prints what a position costs early and late. */
import { networkStatus } from '@/core/server/network_status';
import type { Geozone } from '@/fleet/api/geozones';
import { network } from '@/platform/network/index.fake';
import { position } from '@/platform/position/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { DriveSession } from '../src/drive/session/drive_session';

/**
 * These sizes set the load: zones and signs are the data each position is weighed against, POINTS
 * is the length of the drive, and AROUND is how many positions each of the two medians is taken
 * over.
 */
const ZONES = 1000;
const CORNERS = 50;
const SIGNS = 5000;
const POINTS = 10_000;
const AROUND = 200;

/** A hundred square kilometres and more: a few zones and signs lie near any point of the way. */
const spread = (index: number, step: number) => ({
  lat: 4 + ((index * 7919) % step) / step / 8,
  lng: 9.6 + ((index * 104_729) % step) / step / 8,
});

/**
 * Places repeat after 997 zones, so zones 997 to 999 lie exactly on zones 0 to 2.
 */
const zones = Array.from({ length: ZONES }, (_, index) => {
  const { lat, lng } = spread(index, 997);
  const corners = Array.from({ length: CORNERS }, (_corner, corner) => {
    // The corners go once round a circle without repeating the first: corner 0 lies 0.002 degrees
    // east of the centre, corner 25 the same distance west.
    const angle = (corner / CORNERS) * 2 * Math.PI;
    return `${lat + 0.002 * Math.sin(angle)}:${lng + 0.002 * Math.cos(angle)}`;
  });
  return { id: index, name: `Zone ${index}`, color: '#3b82f6', vertex: corners.join('*'), max_speed: 50 };
}) as unknown as Geozone[];

const signs = Array.from({ length: SIGNS }, (_, index) => ({
  id: String(index),
  type: 'speed_limit',
  ...spread(index, 4999),
  confidence: 1,
  confirmed: true,
  source: 'osm',
  createdAt: index + 1,
  radius: 50,
  alertDistance: 500,
}));

/**
 * Sorts a copy, so the caller's order stays. Of 200 values it gives the one at index 100, the
 * upper of the middle two; an empty list gives Infinity.
 */
const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Infinity;

async function main() {
  networkStatus.start();
  network.report({ connected: false, internetReachable: false });
  await storage.set('drive_road_signs', JSON.stringify(signs));
  const session = new DriveSession(() => zones);
  const close = session.open();
  const started = session.startPhoneSession((text) => text ?? '');
  const took: number[] = [];
  let fixes = 0;
  const move = (point: number) => {
    // Latitude climbs from 4 to almost 4.125 and starts again at point 5000, while longitude goes
    // on growing to 9.725 at point 10,000. The timestamp is a plain counter that isn't reset for
    // the second start, so it rises although the points begin again at 0.
    const way = { latitude: 4 + (point % 5000) / 40_000, longitude: 9.6 + point / 80_000 };
    const begun = performance.now();
    position.move({ ...way, speed: 15, heading: 30, accuracy: 5, timestamp: ++fixes });
    // Only what runs before move returns is timed; work it leaves for later turns isn't counted.
    took.push(performance.now() - begun);
  };
  while (!position.watching()) await new Promise(setImmediate);
  move(0);
  // The start is awaited only after one position was sent, so a start that needs a fix can finish.
  await started;
  if (!session.zones.current.get() && session.zones.isEmpty) throw new Error('The drive has no zones.');
  // Once to the end and back, so that the code is warm at the early points too.
  for (let point = 1; point <= POINTS; point++) move(point);
  // With the first one, 10,001 positions have been sent by now.
  const passed = session.trail.get().shown;
  if (passed < POINTS) throw new Error(`Only ${passed} of ${POINTS} positions were taken.`);
  // Covers points 9801 to 10,000, and has to be worked out before the list is emptied below.
  const late = median(took.slice(-AROUND));
  const announced = session.journal.entries.get().some(({ type }) => type === 'SIGN');
  if (!announced) throw new Error('No sign was announced.');
  void session.startPhoneSession((text) => text ?? '');
  while (!position.watching()) await new Promise(setImmediate);
  // Emptied in place, because move keeps adding to this same array.
  took.length = 0;
  for (let point = 0; point < AROUND; point++) move(point);
  close();
  // Whoever runs this parses the whole output as JSON, so nothing else may be printed to it.
  console.log(JSON.stringify({ early: median(took), late }));
  process.exit(0);
}

void main();
