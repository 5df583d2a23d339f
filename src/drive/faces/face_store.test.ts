import { storage } from '@/platform/storage/index.fake';

import {
  cosineSimilarity,
  EMBEDDING_SIZE,
  ENROLL_SAMPLES,
  faceId,
  MIN_CONSECUTIVE_MATCHES,
  SIMILARITY_THRESHOLD,
} from './face_store';

/** Points along one axis but for a part along the last one, so that its likeness to that axis is known. */
function face(axis: number, similarity = 1) {
  const numbers = Array.from({ length: EMBEDDING_SIZE }, () => 0);
  numbers[axis] = similarity;
  numbers[EMBEDDING_SIZE - 1] = Math.sqrt(1 - similarity ** 2);
  return numbers;
}

const enroll = (id: number, name = `Driver ${id}`) =>
  faceId.enroll(
    id,
    name,
    Array.from({ length: ENROLL_SAMPLES }, () => face(id)),
  );

beforeEach(async () => {
  jest.useFakeTimers({ now: 1000 });
  await faceId.clear();
});

test('a driver is told once he has come out best three times in a row', async () => {
  await enroll(5, 'Claire');
  const seen = [];
  for (const similarity of [0.7, 0.65, 0.8, 0.9, 0.55, 0.7]) seen.push(await faceId.identify(face(5, similarity)));
  expect(seen.map(({ confidence }) => confidence)).toEqual([
    'pending',
    'pending',
    'stable',
    'stable',
    'low',
    'pending',
  ]);
  expect(seen[MIN_CONSECUTIVE_MATCHES - 1]).toEqual({
    matched: true,
    driverId: 5,
    name: 'Claire',
    similarity: expect.closeTo(0.8),
    confidence: 'stable',
  });
  expect(seen[4]).toEqual({ matched: false, similarity: expect.closeTo(0.55), confidence: 'low' });
});

test('two drivers in turn stay unconfirmed; of two equal ones it is the lower id', async () => {
  await enroll(7);
  await enroll(5);
  for (const id of [5, 7, 5, 7]) {
    expect(await faceId.identify(face(id))).toMatchObject({ driverId: id, confidence: 'pending' });
  }
  await faceId.enroll(60, 'Twin', [face(7)]);
  expect(await faceId.identify(face(7, SIMILARITY_THRESHOLD + 0.001))).toMatchObject({ driverId: 7 });
});

test('an id enrolled again is the new driver; the list shows the newest first', async () => {
  await enroll(1);
  await jest.advanceTimersByTimeAsync(10);
  await enroll(2);
  await jest.advanceTimersByTimeAsync(10);
  await faceId.enroll(1, 'Paul', [face(9).map((value) => value * 4)]);
  expect(await faceId.listEnrolled()).toEqual([
    { driverId: 1, name: 'Paul', enrolledAt: 1020 },
    { driverId: 2, name: 'Driver 2', enrolledAt: 1010 },
  ]);
  const stored = JSON.parse(storage.entries.get('face_id_database') ?? '');
  expect(stored['1'].embedding).toEqual(face(9));
  await faceId.remove(1);
  expect((await faceId.listEnrolled()).map(({ name }) => name)).toEqual(['Driver 2']);
});

test.each([
  ['no descriptor', []],
  ['one that is too short', [face(1), face(1).slice(1)]],
  ['descriptors that cancel each other out', [face(1), face(1).map((value) => -value)]],
])('%s enrols nobody', async (_, descriptors) => {
  expect(await faceId.enroll(1, 'Nobody', descriptors)).toBe(false);
  expect(await faceId.identify(face(1))).toEqual({ matched: false });
});

test('lists that do not fit together are unlike', () => {
  expect([cosineSimilarity([1, 0], [1]), cosineSimilarity([0, 0], [1, 0])]).toEqual([0, 0]);
  expect(cosineSimilarity([3, 0], [-1, 0])).toBe(-1);
});
