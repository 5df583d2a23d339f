/*
 * Runs the demonstration world on a clock set by the test and checks what its request interface
 * reports about vehicles. Each test opens a session with `start`, sends requests through `rows` or
 * `ask`, and compares answers that should agree: live tracking against history, trips against
 * playback points, alarms against marked points. Some tests move `clock.now` forward themselves,
 * so the order of clock steps, commands and readings decides what they see.
 */
import { NOW, start, tracking } from '../testing';
import { dateText, dayText, readDate } from './clock';
import { DAY, HOUR, MINUTE } from './days';

type Rows = ReturnType<typeof start>['rows'];

/**
 * Without a `gid` this asks for the vehicles of the account regardless of group; `moving` adds one
 * to narrow it.
 */
const FLEET = { app: 'LocateGroups', task: 'lst' };
/** Every hour of the day, and every day of the week more than once. */
const STARTS = Array.from({ length: 24 }, (_, step) => NOW + step * (11 * HOUR + MINUTE));

const tripsOn = (rows: Rows, vindex: number, day: string) =>
  rows({ app: 'Trace', task: 'trace', vindex, date1: day, time1: '00:00', date2: day, time2: '23:59' });

/** What drives in the group on which the map opens. */
function moving(rows: Rows) {
  // The first group listed counts as the one that the map opens; without any group the request
  // goes out with 0.
  const gid = rows({ app: 'LocateGroups', task: 'grp' })[0]?.i ?? 0;
  return rows({ ...FLEET, gid }).filter(({ spcss }) => spcss === 'trk_play' || spcss === 'trk_playb');
}

describe('whenever the demonstration starts', () => {
  it.each(STARTS.map((now) => [dateText(now), now]))(
    '%s: every status shows, and the cast is as promised',
    (_, now) => {
      const { rows } = start('demo', now);
      const status = (vindex: number) => rows(tracking(vindex))[0]?.spcss;
      expect([102, 103, 104, 105, 106].map(status)).toEqual(
        ['playu', 'pauseu', 'playb', 'pauseb', 'pause'].map((name) => `trk_${name}`),
      );
      expect(rows(tracking(108))[0]).toMatchObject({ cnx: 1, rmode: 1 });
      // Yesterday is taken because it is a complete day at whatever hour the demonstration starts.
      const trips = tripsOn(rows, 101, dayText(now - DAY));
      expect(trips.length).toBeGreaterThan(8);
      expect(trips.filter(({ path, gps }) => !path && !gps)).toEqual([]);
      for (const user of ['guard', 'partner', 'client3']) expect(moving(start(user, now).rows)).not.toEqual([]);
    },
  );
});

describe('the fleet', () => {
  it('has vehicles on the road all through a week', () => {
    const { clock, rows } = start('demo');
    for (; clock.now < NOW + 7 * DAY; clock.now += 37 * MINUTE) expect(moving(rows).length).toBeGreaterThan(1);
  });

  it('works shifts of 8 to 10 hours, with a few alarms each', () => {
    const { rows } = start('demo');
    const day = dayText(NOW - DAY);
    const shifts = rows(FLEET).flatMap(({ vindex = 0, cnx }) => {
      const trips = tripsOn(rows, vindex, day);
      // The shift runs from the first departure to the last arrival, so the stops in between count
      // and the rest afterwards doesn't.
      const [from, to] = [readDate(trips[0]?.startDate), readDate(trips.at(-1)?.stopDate)];
      // A night shift lies in two days, of which this is one.
      const rested = trips.slice(0, -1).some(({ elapStp = 0 }) => elapStp > 6 * 60);
      // An empty array makes `flatMap` drop the vehicle: one that is not connected, had no trips
      // or rested within the day says nothing about the length of a shift.
      return cnx && trips.length && !rested ? (to - from) / HOUR : [];
    });
    // This must hold for the next two checks to mean anything: with no shifts at all, `Math.min`
    // gives Infinity and `Math.max` gives -Infinity, and both would pass.
    expect(shifts.length).toBeGreaterThan(30);
    expect(Math.min(...shifts)).toBeGreaterThan(8);
    expect(Math.max(...shifts)).toBeLessThan(10);
    const alarms = rows({ frm: 'AlarmPreview', task: 'list', date1: day, date2: day });
    expect(alarms.length).toBeGreaterThan(60);
    expect(alarms.length).toBeLessThan(4 * 60);
  });

  it('marks the points of its alarms with an event, and no others', () => {
    const { rows } = start('demo');
    const [date1, date2] = [dayText(NOW - 3 * DAY), dayText(NOW)];
    // The alarm list comes newest first and the points oldest first, so it is reversed to compare
    // them pair by pair.
    const alarms = rows({ frm: 'AlarmPreview', task: 'list', date1, date2, vs: 101 }).reverse();
    const points = rows({ app: 'PlayBack', task: 'lst', id: 101, date1, date2: `${date2} 23:59:59` });
    expect(alarms).not.toEqual([]);
    expect(points.filter(({ evn }) => evn).map(({ dt, evn }) => [dt, evn])).toEqual(
      alarms.map(({ dat, dsc }) => [dat, dsc]),
    );
  });

  it('counts a drive over midnight on each day by its part, and leaves the past to whoever drove', () => {
    const { ask, own, rows } = start('demo');
    const days = [dayText(NOW - 2 * DAY), dayText(NOW - DAY)] as const;
    const kmOf = (trips: Record<string, never>[]) => trips.reduce((sum, { dist = 0 }) => sum + dist, 0);
    for (const { vindex = 0 } of rows(FLEET)) {
      const both = rows({ app: 'Trace', task: 'trace', vindex, date1: days[0], date2: days[1] });
      const apart = days.map((day) => kmOf(tripsOn(rows, vindex, day)));
      // A drive over midnight that was counted whole on both days would make the sum too large by
      // its length. Zero digits allow a difference of less than 0.5, enough for rounding.
      expect(apart[0]! + apart[1]!).toBeCloseTo(kmOf(both), 0);
    }
    const driver = () => tripsOn(rows, 101, days[1])[0]?.driverName;
    const before = driver();
    // Takes the driver off the vehicle now: live tracking must show nobody, while yesterday's trip
    // keeps its name.
    ask({ ...own, frm: 'VehiclesSetting', select: 'vehicle', task: 'store', vs: 101, default_driverid: 0 });
    expect(rows(tracking(101))[0]?.drv).toBe('');
    expect(driver()).toBe(before);
  });

  it('was where its history says, also after its engine was cut for a while', () => {
    const { clock, rows } = start('demo');
    const order = (job: string) =>
      rows({ plug: 'VehiclesCmd', package: 'hotline', task: 'runcmd', sid: 1, vindex: 108, job });
    const seen: Record<string, unknown>[] = [];
    for (let minute = 0; minute < 40; minute++) {
      // One millisecond here and 59,999 below make a full minute. An order thus takes effect just
      // after the previous reading, never at the same moment.
      clock.now += 1;
      if (minute === 5) order('kill');
      if (minute === 15) order('unkill');
      clock.now += 59_999;
      const { lt, lg, spe, odo, dt } = rows(tracking(108))[0] ?? {};
      // Position is renamed to the keys that playback points use, so that a reading can be matched
      // against a point as it is.
      seen.push({ lat: lt, lng: lg, spe, odo, dt });
    }
    const day = dayText(NOW);
    const points = rows({ app: 'PlayBack', task: 'lst', id: 108, date1: `${day} 10:30:00`, date2: `${day} 11:59:59` });
    const byTime = new Map(points.map((point) => [point.dt, point]));
    // Only readings whose time also occurs in the history can be compared; the count below keeps
    // the loop from passing on nothing.
    const compared = seen.filter(({ dt }) => byTime.has(dt as never));
    expect(compared.length).toBeGreaterThan(15);
    for (const state of compared) expect(byTime.get(state.dt as never)).toMatchObject(state);
    // The cut comes after reading 4 and ends after reading 14, so readings 5 to 14 must share one
    // odometer figure, and reading 39 must lie beyond it.
    expect(new Set(seen.slice(5, 15).map(({ odo }) => odo)).size).toBe(1);
    expect(seen[39]?.odo).toBeGreaterThan(seen[14]?.odo as number);
  });

  it('stands in its history from when its engine was cut, and not before', () => {
    const { clock, rows } = start('demo');
    clock.now += 5 * MINUTE;
    const cutAt = dateText(clock.now);
    rows({ plug: 'VehiclesCmd', package: 'hotline', task: 'runcmd', sid: 1, vindex: 108, job: 'kill' });
    clock.now += 3 * HOUR;
    const day = dayText(NOW);
    const last = tripsOn(rows, 108, day).at(-1);
    expect(last).toMatchObject({ stopDate: cutAt, stopMileage: rows(tracking(108))[0]?.odo });
    const points = rows({ app: 'PlayBack', task: 'lst', id: 108, date1: `${day} 00:00:00`, date2: `${day} 23:59:59` });
    const cut = points.filter(({ out }) => /^1/.test(String(out)));
    expect(cut.length).toBeGreaterThan(5);
    expect(cut.length).toBeLessThan(points.length);
    // The times compare correctly as text because the year comes first. A point without a time
    // becomes "" and is never found.
    expect(cut[0]?.dt).toBe(points.find(({ dt = '' }) => dt >= cutAt)?.dt);
  });

  it('drives the trips that it reports, and the next day begins where the last one ended', () => {
    const { rows } = start('demo');
    const day = dayText(NOW - DAY);
    const trips = rows({
      app: 'Trace',
      task: 'trace',
      vindex: 110,
      date1: day,
      time1: '00:00',
      date2: day,
      time2: '23:59',
      stperiod: 5,
    });
    expect(trips.length).toBeGreaterThan(5);
    // `slice(1)` shifts the index by one, so `trips[index]` is the trip before `trip`. Four digits
    // of latitude allow about 5 metres between one arrival and the next departure.
    trips.slice(1).forEach((trip, index) => {
      const before = trips[index];
      expect(trip.strMileage).toBeCloseTo(before?.stopMileage ?? 0, 0);
      expect(trip.startLat).toBeCloseTo(before?.stopLat ?? 0, 4);
    });
  });
});
