/*
 * Drives a road-quality service north over a fake storage and checks its grades, what counts as
 * driven road and what is kept. A starting position comes first, then roughness and movement, as a
 * grade appears only once a segment's distance is full. Service, storage and position start afresh
 * for each test.
 */
import { storage } from '@/platform/storage/index.fake';

import { RoadQualityService, RQI_COLORS, RQI_LABELS, type Rqi } from './road_quality';

/** Of latitude. */
const METRE = 1 / 111_195;
const KEY = 'road_quality_segments';

let road: RoadQualityService;
let at: number;

beforeEach(() => {
  storage.reset();
  road = new RoadQualityService();
  // Not 0, which would count as no fix.
  at = 4;
});

/** Drives so far north, in steps of 20 m unless told otherwise. */
function drive(metres: number, { speed = 40, step = 20 } = {}) {
  for (let driven = 0; driven < metres; driven += step) {
    at += step * METRE;
    road.setPosition(at, 9.7, speed);
  }
}

/**
 * The first position adds no distance: the next step is measured from it.
 */
const begin = () => road.setPosition(at, 9.7, 40);

test.each<[number, Rqi, string, string]>([
  [0.49, 1, 'Excellent', '#22c55e'],
  [0.5, 2, 'Bon', '#84cc16'],
  [2, 3, 'Moyen', '#facc15'],
  [5, 4, 'Mauvais', '#f97316'],
  [12, 5, 'Très mauvais', '#ef4444'],
])('a variance of %d is graded %d', (variance, rqi, label, color) => {
  begin();
  road.setExternalVariance(variance);
  // This makes six steps of 20 m, as five could end a hair below 100 m.
  drive(101);
  expect(road.getStats()).toMatchObject({ currentRqi: rqi, currentVariance: variance });
  expect([RQI_LABELS[rqi], RQI_COLORS[rqi]]).toEqual([label, color]);
});

test('slow positions and jumps add no road', () => {
  begin();
  road.setExternalVariance(1);
  drive(600, { step: 60 });
  drive(600, { speed: 4.9 });
  // Slow positions aren't remembered, so this one is 600 m from the last and itself a jump.
  road.setPosition(at, 9.7, 40);
  drive(80);
  expect(road.getStats().totalSegments).toBe(0);
  drive(40);
  expect(road.getStats().totalSegments).toBe(1);
});

test('a segment is graded on its samples; one without enough of them is left out', () => {
  const speeds: number[] = [];
  road.subscribeSegment(({ speed, variance }) => speeds.push(speed, variance));
  begin();
  drive(101, { speed: 20 });
  for (let count = 0; count < 9; count++) road.addAccelSample(count % 2 ? 8 : 12);
  drive(101, { speed: 20 });
  expect(speeds).toEqual([]);
  road.addAccelSample(8);
  drive(101, { speed: 80 });
  // The segments left out pass on their speeds and samples: (12 * 20 + 6 * 80) / 18 = 40, and five
  // samples each of 12 and 8 have a variance of 4.
  expect(speeds).toEqual([40, 4]);
});

test('segments outlive the application; the mean outlives the trip', async () => {
  await storage.set(KEY, JSON.stringify(Array.from({ length: 1999 }, (_, ts) => ({ ts, rqi: 3 }))));
  begin();
  for (const variance of [0.1, 1, 3]) {
    road.setExternalVariance(variance);
    drive(101);
  }
  road.resetTrip();
  expect(road.getStats()).toEqual({
    currentRqi: 0,
    currentVariance: 0,
    totalSegments: 3,
    avgRqi: 2,
    sampleCount: 0,
  });
  expect((await road.getStoredSegments(3)).map(({ rqi }) => rqi)).toEqual([3, 2, 1]);
  const next = await new RoadQualityService().getStoredSegments(5000);
  // Of 1999 + 3 segments 2000 stay, so the oldest has ts 2.
  expect([next.length, next.at(-1)?.ts]).toEqual([2000, 2]);
});
