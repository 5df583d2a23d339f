/*
 * Runs whole drives through a DriveSession against a demo server, with fakes for position,
 * network, device and application state. Time is faked as well, so a test moves the drive on by
 * advancing the clock and then reads the session's stores and its journal. The session is opened
 * anew before each test and closed after it; tests that need other conditions from the outset
 * close it and open their own. Most follow one pattern: start, let the tracker answer through
 * drive(), and compare the journal, which lists the newest line first.
 */
import { networkStatus } from '@/core/server/network_status';
import { wsManager } from '@/core/socket/socket';
import { useDemoServer } from '@/core/testing';
import type { Geozone } from '@/fleet/api/geozones';
import type { VehicleRecord } from '@/fleet/api/vehicles';
import { appState } from '@/platform/app_state/index.fake';
import { device } from '@/platform/device/index.fake';
import { KeepAwake } from '@/platform/keep_awake/index.fake';
import { network } from '@/platform/network/index.fake';
import { position } from '@/platform/position/index.fake';

import type { DemoRequest } from '../../../demo_server/types';
import { driveScoring } from '../score/driving_score';
import { DriveSession } from './drive_session';

const server = useDemoServer();
/**
 * Returns the key itself, so the expected journal lines hold keys and no translations.
 */
const t = (key?: string | null) => key ?? '';
const VINDEX = 101;
/**
 * Picks out the tracking requests for this one vehicle, to answer, hold or count them. The id is
 * compared as text, as request parameters are.
 */
const isAsked = ({ params }: DemoRequest) => params.task === 'tracking' && params.id === String(VINDEX);

/**
 * One degree each way, with longitudes from 9 to 10, written as lat:lng corners joined by '*'. The
 * squares at 4, 5 and 6 lie on top of each other, and latitude 7.5 is outside them all. A
 * max_speed of 0 means the zone sets no limit.
 */
const square = (name: string, lat: number, max_speed = 0) => ({
  name,
  max_speed,
  color: '#22c55e',
  vertex: `${lat}:9*${lat}:10*${lat + 1}:10*${lat + 1}:9`,
});

let session: DriveSession;
let close: () => void;
/**
 * What the tracker last said; drive() adds to it, so a test names only the fields that change.
 */
let places: Partial<VehicleRecord>;

beforeEach(async () => {
  // Comes before the session is opened, so that its timers run on the fake clock.
  jest.useFakeTimers();
  await server.signIn();
  places = { lt: 0, lg: 0, spe: 0 };
  server.reply('GeoZonesEdit', [
    { oid: 1, text: 'Town', children: [square('Port', 4, 50), square('Market', 5), square('Market', 6)] },
  ]);
  // Until drive() is first called the answer holds no position, only the vehicle's number and tag.
  server.reply(isAsked, { rows: [{ vindex: VINDEX, tag: 'LT 1 CAM' }] });
  // The callback supplies the zones the fleet already knows: none here, so they have to come from
  // the server.
  session = new DriveSession(() => []);
  close = session.open();
  // Moves no time, but lets pending promises settle, so the zones have arrived before the test
  // begins.
  await jest.advanceTimersByTimeAsync(0);
});
afterEach(() => {
  // Runs while the clock is still fake. Some tests have closed the session already, so closing
  // twice must do no harm.
  close();
  // The fake network outlives a test, so one that ended offline would disturb the next.
  network.report({ connected: true, internetReachable: true });
  device.reset();
  jest.useRealTimers();
});

/** The list from which the vehicle was chosen may be hours old. */
const start = () => session.startSession({ vindex: VINDEX, tag: 'LT 1 CAM', pw: { dist: 0 } }, t);
const journal = () => session.journal.entries.get().map(({ type, msg }) => `${type} ${msg}`);

/** What the tracker answers from the next second on. */
async function drive(record: Partial<VehicleRecord>) {
  // A shallow merge: a new pw replaces the old one whole, while a speed set earlier stays until it
  // is changed.
  Object.assign(places, record);
  server.reply(isAsked, { rows: [{ vindex: VINDEX, ...places }] });
  // One second is the pace at which the session asks, so each call brings one answer.
  await jest.advanceTimersByTimeAsync(1000);
}

test('a drive tells of zones, limits and signs as the vehicle comes to them', async () => {
  start();
  await jest.advanceTimersByTimeAsync(0);
  expect(journal()).toEqual(['DATA 19 panneaux importés', 'START Drive started (Balise)']);
  session.journal.clear();

  await drive({ lt: 4.5, lg: 9.5, spe: 50, maxsp: 90, pw: { dist: 41.24 } });
  await drive({ spe: 51 });
  await drive({ spe: 52 });
  // The way counts from the tracker's first answer, 41.24, and not from the 0 in the vehicle that
  // was passed to start(). Later 42.44 - 41.24 makes 1.2.
  expect(session.distance.get()).toBe(0);
  await drive({ lt: 5.5, spe: 85, pw: { dist: 42.44 } });
  await drive({ lt: 6.5, spe: 91.4 });
  await drive({ lt: 7.5, spe: 90 });
  // Newest first. 50 is not yet above 50, 51 is told, and 52 adds no second line. Going straight
  // from Port to Market, and from one Market to the other, adds none either; only leaving the last
  // one does. There the limit is the record's 90.
  expect(journal()).toEqual(
    ['← Market', 'SPEED 91 km/h > 90 km/h', 'SPEED 51 km/h > 50 km/h', '→ Port (50 km/h)'].map((line) =>
      line.startsWith('S') ? line : `ZONE ${line}`,
    ),
  );
  expect(session.distance.get()?.toFixed(1)).toBe('1.2');

  // The seeds hold a limit at 4.0511, 9.7679.
  await drive({ lt: 4.0491, lg: 9.7679, dir: 10, spe: 40 });
  await drive({ lt: 4.0501 });
  expect(journal().filter((line) => line.startsWith('SIGN'))).toEqual(['SIGN Limite vitesse à 222m']);
});

test('an answer that a newer one has overtaken is dropped, and a dead network is not asked without end', async () => {
  start();
  await drive({ lt: 4.1, lg: 9.1 });
  // The question for 4.2 stays unanswered until release(), just before the one for 4.3 goes out.
  const release = server.hold('LocateGroups');
  await drive({ lt: 4.2 });
  release();
  await drive({ lt: 4.3 });
  expect(session.record.get()?.lt).toBe(4.3);

  const asked = () => server.asked(isAsked).length;
  const before = asked();
  const revive = server.hold('LocateGroups');
  await jest.advanceTimersByTimeAsync(20_000);
  // One question a second would make twenty; with no answer coming back, only three go out. Once
  // the answers flow again, so do the questions.
  expect(asked() - before).toBe(3);
  revive();
  await drive({ lt: 4.4 });
  expect(session.record.get()?.lt).toBe(4.4);
});

test('what was asked for one drive says nothing on the next', async () => {
  // The first drive's answer is kept back until the second drive has begun, and must then not
  // replace its record.
  const release = server.hold(isAsked);
  start();
  await jest.advanceTimersByTimeAsync(0);
  session.startSession({ vindex: 102, tag: 'LT 2' }, t);
  release();
  await jest.advanceTimersByTimeAsync(0);
  expect(session.record.get()?.vindex).toBe(102);
  expect(journal().filter((line) => line.startsWith('START'))).toHaveLength(1);

  // Here the phone's drive is still waiting for its zones when a vehicle's drive takes over. The
  // late zones must neither start a position watch nor write to the journal.
  const answer = server.hold('GeoZonesEdit');
  void session.startPhoneSession(t);
  await jest.advanceTimersByTimeAsync(0);
  start();
  answer();
  await jest.advanceTimersByTimeAsync(0);
  expect(position.watching()).toBe(0);
  expect(journal().filter((line) => line.startsWith('DATA'))).toEqual([]);
});

test('the socket moves the vehicle between two answers, without adding to its way', async () => {
  start();
  await drive({ lt: 4.5, lg: 9.5, spe: 30, dt: '2026-03-02 12:00:05' });
  // Builds a message as the socket delivers it: the kind, the vehicle's number as text, and the
  // news as JSON.
  const say = (news: object) => wsManager.dispatch('POSITION', ['POSITION', String(VINDEX), JSON.stringify(news)], '');
  // A second older than the record, so it is dropped; the next one is a second newer and is taken.
  say({ lt: 5.5, lg: 9.5, spe: 60, dt: '2026-03-02 12:00:04' });
  expect(session.record.get()).toMatchObject({ lt: 4.5, spe: 30 });
  say({ lt: 5.5, lg: 9.5, spe: 60, dt: '2026-03-02 12:00:06' });
  expect(session.record.get()).toMatchObject({ lt: 5.5, spe: 60 });
  expect(session.target.get()?.latitude).toBe(5.5);
  expect(session.zones.current.get()?.name).toBe('Market');
  // The record, the target and the zone have moved, but the trail still holds just the point from
  // the tracker's answer.
  expect(session.trail.get().shown).toBe(1);
});

test('an answer that was on its way while the socket told news does not take the vehicle back', async () => {
  start();
  await drive({ lt: 4.5, lg: 9.5, spe: 30, dt: '2026-03-02 12:00:05' });
  const release = server.hold(isAsked);
  // Long enough for one more question to go out, whose held answer still says 4.5 at 12:00:05.
  await jest.advanceTimersByTimeAsync(1500);
  const news = { lt: 5.5, lg: 9.5, dt: '2026-03-02 12:00:06' };
  wsManager.dispatch('POSITION', ['POSITION', String(VINDEX), JSON.stringify(news)], '');
  release();
  await jest.advanceTimersByTimeAsync(0);
  expect(session.record.get()?.lt).toBe(5.5);
  // A tracker whose clock was set back is believed again.
  await drive({ lt: 6.5 });
  // This answer too carries 12:00:05, older than the socket's 12:00:06, and is taken all the same:
  // an older time alone does not shut a tracker out for good.
  expect(session.record.get()?.lt).toBe(6.5);
});

test('nobody is blamed for speeding while nothing is heard of the vehicle', async () => {
  start();
  await drive({ lt: 4.5, lg: 9.5, spe: 80 });
  server.hold(isAsked);
  // The last word was 80 in a zone of 50. Ten minutes of silence must not count as ten minutes of
  // speeding.
  await jest.advanceTimersByTimeAsync(10 * 60_000);
  expect(session.score.get()).toBe(100);

  session.startSession({ vindex: VINDEX, tag: 'LT 1 CAM' }, t);
  // The speed of 80 is still among the places, but a tracker without a connection is not held to
  // it.
  await drive({ cnx: 0 });
  expect(journal().filter((line) => line.startsWith('SPEED'))).toEqual([]);
});

test('zones that could not be fetched again stay as they were', async () => {
  // The zones loaded on opening are the ones that must survive this failure.
  server.reply('GeoZonesEdit', 'Down', 500);
  void session.startPhoneSession(t);
  await jest.advanceTimersByTimeAsync(0);
  expect([
    session.zones.isEmpty,
    journal().filter((line) => line.startsWith('DATA') && line.includes('zones')),
  ]).toEqual([false, []]);
});

test('the phone is its own tracker: zones are kept for the way, and a halt is noticed', async () => {
  void session.startPhoneSession(t);
  await jest.advanceTimersByTimeAsync(0);
  expect(KeepAwake.awake).toBe(true);
  position.move({ latitude: 4.5, longitude: 9.5, speed: 20, accuracy: 4, timestamp: 1 });
  await jest.advanceTimersByTimeAsync(0);
  // The phone reports metres per second: 20 * 3.6 = 72 km/h.
  expect(session.record.get()?.spe).toBe(72);
  expect(session.accuracy.get()).toBe(4);
  expect(journal().slice(0, 4)).toEqual([
    'START Drive started (GPS)',
    'SPEED 72 km/h > 50 km/h',
    'ZONE → Port (50 km/h)',
    expect.stringMatching(/^DATA 3 zones, \d+ waypoints$/),
  ]);
  await jest.advanceTimersByTimeAsync(10_000);
  // No new position has come, yet the way grows with the last speed: 20 m/s for 10 s is 0.2 km.
  expect(session.distance.get()).toBeCloseTo(0.2);
  // The service's own watch and the one that fills its pauses hear the same: it counts once.
  position.move({ latitude: 4.5, longitude: 9.5, speed: 0, timestamp: 2 });
  expect(session.record.get()?.spe).toBe(0);
  close();
  expect([position.watching(), KeepAwake.awake]).toEqual([0, false]);
});

test('a drive does not begin where the phone was hours ago', async () => {
  const from = async (timestamp: number) => {
    void session.startPhoneSession(t);
    // Read before anything is awaited, so it shows what the drive begins with and not the position
    // that is sent below.
    const first = session.record.get()?.lt;
    await jest.advanceTimersByTimeAsync(0);
    position.move({ latitude: 4.5, longitude: 9.5, speed: 20, timestamp });
    await jest.advanceTimersByTimeAsync(0);
    return first;
  };
  await from(Date.now());
  expect(await from(Date.now())).toBe(4.5);
  await jest.advanceTimersByTimeAsync(3_600_000);
  // An hour later the last position is too old to begin with, so there is no record at first.
  expect(await from(Date.now())).toBeUndefined();
});

test('a refused position leaves the drive open and says so', async () => {
  // The socket listens too, and has nothing to connect with here.
  appState.reset();
  device.locationAllowed = false;
  void session.startPhoneSession(t);
  await jest.advanceTimersByTimeAsync(0);
  expect(session.drive.get()?.kind).toBe('phone');
  expect(journal().some((line) => line.startsWith('START'))).toBe(false);

  // Allowed in the settings, it is found when the user comes back from there.
  const watch = jest.spyOn(position, 'watch');
  appState.change('background');
  appState.change('active');
  expect([watch.mock.calls.length, position.watching()]).toEqual([1, 1]);
  position.move({ latitude: 4.5, longitude: 9.5 });
  expect(session.record.get()?.lt).toBe(4.5);
});

test('nothing of a drive is left when it ends', async () => {
  start();
  await drive({ lt: 4.5, lg: 9.5, spe: 30 });
  driveScoring.addEvent('IMPACT');
  // The impact has cost 25 of 100 points. The scoring is shared by the whole module, so closing
  // has to reset it.
  expect(session.score.get()).toBe(75);
  close();
  const asked = server.requests.length;
  await jest.advanceTimersByTimeAsync(5000);
  // Five seconds without a single new request show that the asking has stopped as well.
  expect(server.requests).toHaveLength(asked);
  expect([session.drive, session.record, session.zones.current].map((part) => part.get())).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
  expect([session.score.get(), session.trail.get().shown, journal()]).toEqual([100, 0, []]);
});

test('without a network a drive begins with the zones that the fleet knows, and sends its reports once there is one', async () => {
  close();
  networkStatus.start();
  network.report({ connected: false, internetReachable: false });
  // This time the fleet knows one zone, which has to stand in while the server can't be asked:
  // hence "1 zones (cache)" below.
  session = new DriveSession(() => [square('Port', 4, 50) as Geozone]);
  close = session.open();
  start();
  server.offline = true;
  await jest.advanceTimersByTimeAsync(0);
  expect(journal()).toContain('START Drive started (Balise - Offline)');
  void session.startPhoneSession(t);
  await jest.advanceTimersByTimeAsync(0);
  expect(journal()).toContain('DATA 1 zones (cache)');
  session.rules.report('radar');
  await jest.advanceTimersByTimeAsync(5000);
  // The server answers again before the network is reported, so that whatever the report sets off
  // can reach it.
  server.offline = false;
  network.report({ connected: true, internetReachable: true });
  await jest.advanceTimersByTimeAsync(3000);
  expect(journal()).toContain('SYNC 1 signalements envoyés');
});

test('zones and reports get through as soon as the server can be reached', async () => {
  close();
  server.offline = true;
  session = new DriveSession(() => []);
  close = session.open();
  start();
  session.rules.report('works');
  await jest.advanceTimersByTimeAsync(5000);
  // No network change is reported here: the waiting report must go out by itself within the
  // minute.
  server.offline = false;
  await jest.advanceTimersByTimeAsync(60_000);
  expect(journal()).toContain('SYNC 1 signalements envoyés');

  expect(session.zones.isEmpty).toBe(true);
  networkStatus.start();
  // Going down first makes the next line a real change. That change fetches the zones, which the
  // passing minute had not done.
  network.report({ connected: false, internetReachable: false });
  network.report({ connected: true, internetReachable: true });
  await jest.advanceTimersByTimeAsync(0);
  expect(session.zones.isEmpty).toBe(false);
});
