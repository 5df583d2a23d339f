import { DriveScoringService, type DriveScoreEventType } from './driving_score';

const SECOND = 1000;
const MINUTE = 60 * SECOND;

let scoring: DriveScoringService;

beforeEach(() => {
  jest.useFakeTimers();
  scoring = new DriveScoringService();
  scoring.start();
});
afterEach(() => jest.useRealTimers());

const now = () => scoring.getSnapshot();
const drive = (speed: number, limit: number, time: number) => {
  scoring.setSpeed(speed);
  scoring.setSpeedLimit(limit);
  jest.advanceTimersByTime(time);
};

test.each<[DriveScoreEventType[], number, string]>([
  [['HARSH_ACCEL', 'HARSH_BRAKING', 'HARSH_ACCEL', 'HARSH_BRAKING'], 80, 'A'],
  [['HARSH_CORNERING', 'HARSH_CORNERING', 'HARSH_CORNERING', 'HARSH_CORNERING', 'SPEEDING'], 78, 'B'],
  [['IMPACT', 'HARSH_ACCEL', 'SPEEDING'], 60, 'B'],
  [['IMPACT', 'IMPACT', 'SPEEDING'], 40, 'C'],
  [['IMPACT', 'IMPACT', 'IMPACT', 'IMPACT', 'IMPACT'], 0, 'D'],
])('after %j the score is %d, grade %s', (types, score, grade) => {
  types.forEach((type) => scoring.addEvent(type));
  expect(now()).toMatchObject({ score, grade });
});

test('calm minutes since the last event give points back; after half an hour it costs none', () => {
  scoring.addEvent('IMPACT');
  jest.advanceTimersByTime(10 * MINUTE);
  expect(now().score).toBe(85);
  scoring.addEvent('HARSH_CORNERING');
  expect(now().score).toBe(72);
  jest.advanceTimersByTime(20 * MINUTE + SECOND);
  expect(now()).toMatchObject({ score: 100, windowEvents: 1, totalEvents: 2 });
});

test('each full minute above the limit costs points; a shorter spell only ends the calm', () => {
  scoring.addEvent('IMPACT');
  drive(50, 50, 5 * MINUTE);
  expect(now().score).toBe(80);
  drive(51, 50, 59 * SECOND);
  expect(now()).toMatchObject({ score: 75, totalEvents: 1, speedingSeconds: 59 });
  drive(50, 50, SECOND);
  drive(60, 50, 2 * MINUTE + SECOND);
  expect(now()).toMatchObject({ score: 55, totalEvents: 3 });
  drive(60, 10, 10 * MINUTE);
  expect(now().totalEvents).toBe(3);
});

test('of many events the newest 64 are held', () => {
  for (let count = 0; count < 65; count++) scoring.addEvent('HARSH_CORNERING');
  expect(now()).toMatchObject({ windowEvents: 64, totalEvents: 65 });
});

test('a late tick counts the time that has passed; a new trip goes on under the same limit', () => {
  expect(now().speedingPct).toBe(0);
  drive(72, 60, 5 * SECOND);
  jest.setSystemTime(Date.now() + 4400);
  drive(72, 60, SECOND);
  expect(now()).toMatchObject({ tripSeconds: 10, tripKm: expect.closeTo(0.2), speedingSeconds: 10, speedingPct: 100 });
  scoring.resetTrip();
  expect(now()).toMatchObject({ score: 100, tripKm: 0, tripSeconds: 0, speedingSeconds: 0 });
  scoring.setSpeed(61);
  jest.advanceTimersByTime(SECOND);
  expect(now()).toMatchObject({ tripSeconds: 1, speedingSeconds: 1 });
  scoring.stop();
  jest.advanceTimersByTime(MINUTE);
  expect(now().tripSeconds).toBe(1);
});

test('a listener that fails keeps nothing from the others', () => {
  jest.spyOn(console, 'error').mockImplementation();
  const scores: number[] = [];
  const types: string[] = [];
  const fail = () => {
    throw new Error('broken');
  };
  scoring.subscribe(fail);
  scoring.onEvent(fail);
  const end = scoring.subscribe(({ score }) => scores.push(score));
  scoring.onEvent(({ type }) => types.push(type));
  scoring.addEvent('IMPACT');
  end();
  scoring.addEvent('IMPACT');
  expect([scores, types]).toEqual([
    [100, 75],
    ['IMPACT', 'IMPACT'],
  ]);
});
