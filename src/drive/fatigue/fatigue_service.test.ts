/*
 * Feeds eye samples to the one shared fatigue service under a fake clock, and checks the results
 * it returns and the alerts it sends. Samples pushed without moving the clock share one instant,
 * so a test decides by its time steps whether a run of closed eyes, the window or the alert pause
 * is at work.
 */
import {
  DMS_ALERT_COOLDOWN_S,
  DMS_EAR_THRESHOLD,
  DMS_EYES_CLOSED_CRITICAL_S,
  DMS_PERCLOS_STAGE1,
  DMS_PERCLOS_STAGE2,
  DMS_PERCLOS_WINDOW_S,
  fatigue,
  type FatigueResult,
} from './fatigue_service';

/**
 * The threshold itself still counts as open, since the service compares with "less than".
 */
const OPEN = DMS_EAR_THRESHOLD;
const CLOSED = 0.199;
const second = (count = 1) => jest.advanceTimersByTime(count * 1000);

/** So many closed samples, then open ones; none of the closed ones lasts. */
function blink(closed: number, all: number) {
  for (let index = 0; index < all; index++) fatigue.pushSample(index < closed ? CLOSED : OPEN, true);
  return fatigue.getResult();
}

let alerts: number[];
let unsubscribe: () => void;
beforeEach(() => {
  jest.useFakeTimers();
  // The service outlives each test, so its window, its run of closed eyes and its alert state must
  // be emptied before the new listener is added.
  fatigue.reset();
  alerts = [];
  unsubscribe = fatigue.subscribeAlert((level) => alerts.push(level));
});
afterEach(() => unsubscribe());

test.each([
  [29, 100, { perclos: 29, level: 0 }],
  [18, 60, { perclos: DMS_PERCLOS_STAGE1, level: 1 }],
  [24, 60, { perclos: DMS_PERCLOS_STAGE2, level: 2 }],
])('eyes closed in %i of %i samples', (closed, all, expected) => {
  expect(blink(closed, all)).toMatchObject(expected);
});

test('eyes that stay closed are critical, also when the face was lost for a moment', () => {
  expect(fatigue.pushSample(CLOSED, true)).toMatchObject({ eyesClosed: true, eyesClosedDurationS: 0 });
  second();
  // Without a face the level is 0 and no sample is added, so PERCLOS stays at 1 of 1. The start of
  // the closed run is kept, which is why the next closed sample, 2 seconds later, reaches 3
  // seconds.
  expect(fatigue.pushSample(0, false)).toMatchObject({ level: 0, perclos: 100, hasFace: false, eyesClosed: false });
  second(DMS_EYES_CLOSED_CRITICAL_S - 1);
  expect(fatigue.pushSample(CLOSED, true)).toMatchObject({ level: 3, eyesClosedDurationS: 3 });
  expect(fatigue.pushSample(OPEN, true)).toMatchObject({ eyesClosed: false, eyesClosedDurationS: 0 });
});

test('a sample counts for a minute', () => {
  fatigue.pushSample(CLOSED, true);
  second(DMS_PERCLOS_WINDOW_S);
  // The window includes its far edge: at exactly 60 seconds the closed sample still counts, 1 of
  // 2. One millisecond later it drops out and two open ones remain.
  expect(fatigue.pushSample(OPEN, true).perclos).toBe(50);
  jest.advanceTimersByTime(1);
  expect(fatigue.pushSample(OPEN, true).perclos).toBe(0);
});

test('a higher level warns at once, any other alert after a pause, until detection starts anew', () => {
  // The very first closed sample is 100% and alerts with level 2; the others come at the same
  // instant and wait.
  blink(10, 30);
  expect(alerts).toEqual([2]);
  second(1);
  fatigue.pushSample(CLOSED, true);
  second(DMS_EYES_CLOSED_CRITICAL_S);
  fatigue.pushSample(CLOSED, true);
  expect(alerts).toEqual([2, 3]);
  second(DMS_ALERT_COOLDOWN_S - 1);
  // 12 of 33 samples are closed, 36%, so the level is 1. That is no rise, and only 4 of the 5
  // seconds since the last alert have passed.
  fatigue.pushSample(OPEN, true);
  expect(alerts).toEqual([2, 3]);
  second();
  fatigue.pushSample(OPEN, true);
  expect(alerts).toEqual([2, 3, 1]);
  fatigue.reset();
  fatigue.pushSample(CLOSED, true);
  expect(alerts).toEqual([2, 3, 1, 2]);
});

test('a clock that is put back ends the warning pause, and what was seen before', () => {
  blink(60, 60);
  jest.setSystemTime(Date.now() - 3 * 3_600_000);
  expect(fatigue.pushSample(OPEN, true)).toMatchObject({ perclos: 0, level: 0 });
  // The first closed sample makes 1 of 2, 50%, so level 2 again. It is no rise: it sounds because
  // the last alert, now dated in the future, no longer holds it back.
  blink(60, 60);
  expect(alerts).toEqual([2, 2]);
});

test('who follows the results hears the last one at once', () => {
  const heard: FatigueResult[] = [];
  fatigue.pushSample(0.3, true);
  const stop = fatigue.subscribe((result) => heard.push(result));
  fatigue.pushSample(0.4, true);
  stop();
  fatigue.pushSample(0.5, true);
  expect(heard.map(({ ear }) => ear)).toEqual([0.3, 0.4]);
});
