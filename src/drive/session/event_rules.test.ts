/*
 * Calls the handlers of `session.rules` by hand, as the socket, the sensor and the camera would,
 * and checks what each leaves behind: journal lines, score events, sounds and reports. Drive and
 * record are put straight into their stores, so no feed of a real drive runs. Time is faked,
 * because the pauses are measured by the clock, and what the tests share is emptied before each
 * one.
 */
import type { AlarmEvent } from '@/core/socket/socket_events';
import { device } from '@/platform/device/index.fake';
import { sounds } from '@/platform/sounds/index.fake';

import { sendReport } from '../hazards/reports';
import { driveScoring, type DriveScoreEvent } from '../score/driving_score';
import { DriveSession } from './drive_session';

// `flushReportQueue` must be here too: the session's report sender imports it from the same
// module.
jest.mock('../hazards/reports', () => ({
  sendReport: jest.fn(async () => true),
  flushReportQueue: jest.fn(async () => 0),
}));

const reports = jest.mocked(sendReport);

let session: DriveSession;
let scored: string[];
let stop: () => void;

beforeEach(() => {
  // A danger that was never told counts as told at 0, so a clock that began near 0 would silence
  // the first one.
  jest.useFakeTimers({ now: 1_000_000 });
  session = new DriveSession(() => []);
  session.drive.set({ kind: 'tracker', vindex: 1, tag: 'LT 1 AA', startedAt: 0 });
  session.record.set({ vindex: 1, lt: 4, lg: 9, spe: 30, dir: 90 });
  scored = [];
  // The listener pushes to whatever array `scored` holds by then: one left over from an earlier
  // test would count each event twice.
  stop = driveScoring.onEvent(({ type }: DriveScoreEvent) => scored.push(type));
  sounds.played.length = 0;
  reports.mockClear();
  device.reset();
});
afterEach(() => {
  stop();
  jest.useRealTimers();
});

/**
 * Newest first, so the lists expected below run backwards in time.
 */
const journal = () => session.journal.entries.get().map(({ type, msg }) => `${type} ${msg}`);

test.each([
  ['300', 'Impact / Collision', '#ef4444', ['IMPACT']],
  ['321', 'Renversement véhicule', '#ef4444', ['IMPACT']],
  ['301', 'Excès de vitesse', '#f59e0b', []],
  ['1014', 'Survitesse en zone', '#f59e0b', []],
  ['304', 'Freinage brusque', '#3b82f6', ['HARSH_BRAKING']],
  ['305', 'Accélération brusque', '#3b82f6', ['HARSH_ACCEL']],
  ['306', 'Virage brusque', '#3b82f6', ['HARSH_CORNERING']],
  ['999', '999', '#3b82f6', []],
  ['SOS', 'SOS', '#3b82f6', []],
])('the alarm %s of the vehicle that is followed reads %s, in %s, and scores %j', (alarmType, name, color, events) => {
  const alarm = (tag: string) => session.rules.alarm({ alarmType, tag, location: 'Rue X' } as AlarmEvent);
  // No tag and another vehicle's tag are dropped; the third matches "LT 1 AA", since spaces don't
  // count.
  ['', 'LT 2 AA', 'LT1AA'].forEach(alarm);
  expect(session.journal.entries.get()).toEqual([
    expect.objectContaining({ type: 'ALARM', msg: `${name} Rue X`, color }),
  ]);
  expect(scored).toEqual(events);
});

test('a bump of one kind counts once in ten seconds, and is reported where there is a position', () => {
  const bump = (magnitude: number, severe: boolean, after = 0) => {
    jest.advanceTimersByTime(after);
    session.rules.bump({ magnitude, severe });
  };
  bump(0.72, false);
  bump(1.5, true, 3000);
  // Nine seconds after the last pothole this one is dropped, and doesn't begin the pause anew: the
  // next, at exactly ten seconds, counts.
  bump(2, true, 9000);
  session.record.set({ vindex: 1 });
  bump(12, true, 1000);
  expect(journal()).toEqual(['BUMP Nid de poule (12.0G)', 'BUMP Nid de poule (1.5G)', "BUMP Dos d'âne (0.7G)"]);
  expect(scored).toEqual(['HARSH_CORNERING', 'IMPACT', 'IMPACT']);
  expect(sounds.played).toEqual(['warning', 'critical', 'critical']);
  expect(reports.mock.calls.map(([report]) => report)).toEqual([
    { type: 'pothole', lat: 4, lng: 9, heading: 90, speed: 30, confidence: 0.072, timestamp: 1_000_000 },
    { type: 'pothole', lat: 4, lng: 9, heading: 90, speed: 30, confidence: 0.15, timestamp: 1_003_000 },
  ]);
});

test('only another kind of road is told', () => {
  // The rules begin with "smooth", so neither the first call nor the second "rough" is a change.
  for (const type of ['smooth', 'rough', 'rough', 'offroad'] as const) session.rules.road({ type, roughness: 3.14 });
  expect(journal()).toEqual(['ROAD Piste / Offroad (var: 3.1)', 'ROAD Route dégradée (var: 3.1)']);
  expect(scored).toEqual(['HARSH_CORNERING']);
});

test('the first danger in the picture warns, once in its pause, and hides the others', () => {
  const see = (...classes: string[]) =>
    session.rules.detections(classes.map((name) => ({ class: name, score: 0.9, bbox: [] })));
  see('car');
  see('car', 'person', 'bicycle');
  // At exactly 15 000 ms the person is still in the pause, and the bicycle behind it isn't tried;
  // one ms more ends it.
  jest.advanceTimersByTime(15_000);
  see('person', 'bicycle');
  jest.advanceTimersByTime(1);
  see('person');
  session.record.set({ vindex: 1, spe: 14 });
  see('bicycle');
  see('stop sign');
  expect(journal()).toEqual(['AI ⚠️ Stop', 'AI ⚠️ Piéton', 'AI ⚠️ Piéton']);
  expect(sounds.played).toEqual(['danger', 'danger', 'danger']);
});

test('a press reports a hazard, also without a position', () => {
  session.record.set(undefined);
  session.rules.report('radar');
  expect(journal()).toEqual(['RPT 📷 Radar']);
  expect(reports).toHaveBeenCalledWith({
    type: 'radar',
    lat: 0,
    lng: 0,
    heading: 0,
    speed: 0,
    confidence: 1,
    timestamp: 1_000_000,
  });
  expect([sounds.played, device.vibrations]).toEqual([['info'], [100]]);
});
