/*
 * The same facts are asked for twice, once through a report and once through another screen or
 * form list, and the answers must agree. A shared reader serves nearly all tests; the one that
 * changes a vehicle's driver makes its own, so that the others still see the original fleet.
 * Further tests check what single options leave out or bring in, and that fuel adds up from trip
 * to trip.
 */
import { reader, sumOf, YESTERDAY, type Line, type Params } from './testing';

const { ask, lines, rows, fleet } = reader();
const tagOf = (vindex: number) => fleet.byIndex.get(vindex)?.tag;
/**
 * Each part is worth sixty times the next, so "01:30:00" gives 5400.
 */
const seconds = (text: Line[string] | undefined) =>
  String(text)
    .split(':')
    .reduce((all, part) => all * 60 + Number(part), 0);
/**
 * The given params come last and so may replace the defaults. The high limit keeps paging from
 * cutting the list that the reports are counted against.
 */
const alarmList = (params: Params): Line[] =>
  rows({ frm: 'AlarmPreview', task: 'list', limit: 5000, ...YESTERDAY, ...params });
/**
 * Sorts a copy, for lists that must hold the same entries in whatever order.
 */
const byText = (texts: string[]) => [...texts].sort();

describe('reports agree with the other screens', () => {
  it.each([
    ['a full day', 101, YESTERDAY, 5],
    ['long stops only', 101, YESTERDAY, 30],
    ['a night shift', 158, YESTERDAY, 5],
    ['a trip under way', 104, { date1: '2026-03-11', date2: '2026-03-11' }, 5],
    ['a tracker that fell silent', 102, { date1: '2026-03-10', date2: '2026-03-11' }, 5],
    ['some hours', 101, { ...YESTERDAY, time1: '09:00', time2: '11:30' }, 5],
  ])('the trips of %s', (_, vindex, period, stperiod) => {
    const history: Line[] = rows({ app: 'Trace', task: 'trace', vindex, ...period, stperiod });
    const params = { vs: vindex, ...period, stperiod };
    // Without trips the comparisons below would hold for two empty lists and prove nothing.
    expect(history.length).toBeGreaterThan(0);
    // The number and order of the trips must match too, but a line may have more fields than those
    // named here.
    expect(lines('StartStopDetails', params)).toMatchObject(
      history.map((trip) => ({
        start_date: trip.startDate,
        end_date: trip.stopDate,
        dist: trip.dist,
        max_sp: trip.maxSpeed,
        avgsp: trip.avgSpeed,
      })),
    );
    // These reports group the same trips differently, so only their sums can be compared.
    // Distances may differ by less than 0.05 in all, which leaves room for rounding in the lines.
    for (const rep of ['Summary', 'StartStopDaily', 'StartStopSummary', 'FuelSummary']) {
      expect(sumOf(lines(rep, params), 'trips')).toBe(history.length);
      expect(sumOf(lines(rep, params), 'dist')).toBeCloseTo(sumOf(history, 'dist'), 1);
    }
    expect(sumOf(lines('FuelSummary', params), 'fuel_used')).toBeCloseTo(sumOf(history, 'fuelUsed'), 0);
    // The report gives stops as clock text and the history as minutes, hence the division by 60;
    // the totals may differ by less than half a minute.
    const stopped = lines('StartStopMaps', params).reduce((all, stop) => all + seconds(stop.stp_dur) / 60, 0);
    expect(stopped).toBeCloseTo(sumOf(history, 'elapStp'), 0);
  });

  it('alarms, speeding, idling and entries into zones', () => {
    // Both helpers reduce an alarm to the same text of vehicle, moment and speed, although the two
    // screens name these fields differently.
    const listed = (aid: string | number) => alarmList({ aid }).map(({ tag, dat, spe }) => `${tag} ${dat} ${spe}`);
    const logged = (rep: string, params: Params = {}) =>
      lines(rep, { ...YESTERDAY, ...params }).map(({ tag, date, speed }) => `${tag} ${date} ${speed}`);
    for (const aid of [301, 302, 304, 1004]) expect(listed(aid).length).toBeGreaterThan(0);
    expect(byText(logged('AlarmsDetails'))).toEqual(byText(listed('')));
    expect(byText(logged('AlarmsDetails', { alarmlist: '302,304' }))).toEqual(byText(listed('302,304')));
    expect(byText(logged('SpeedViolationDetails'))).toEqual(byText(listed(301)));
    for (const rep of ['AlarmsSummary', 'SpeedViolationSummary', 'SpeedViolationMonthly', 'SpeedViolationCharts'])
      expect(sumOf(lines(rep, YESTERDAY), 'overspeed')).toBe(listed(301).length);
    // Only idling beyond 600 seconds is held against alarm 302; shorter idling may stand in the
    // report without counting.
    expect(lines('IdlingDetails', YESTERDAY).filter(({ duration }) => seconds(duration) > 600)).toHaveLength(
      listed(302).length,
    );
    // Each entry alarm needs its line in the report, but the report may have lines without an
    // alarm.
    expect(lines('GeozoneByVehicles', YESTERDAY).map(({ tag, datein, zone }) => `${tag} ${datein} ${zone}`)).toEqual(
      expect.arrayContaining(alarmList({ aid: 1004 }).map(({ tag, dat, inf }) => `${tag} ${dat} ${inf}`)),
    );
  });

  it('recorded positions', () => {
    const played: Line[] = rows({
      app: 'PlayBack',
      task: 'lst',
      id: 101,
      date1: '2026-03-10 00:00:00',
      date2: '2026-03-10 23:59:59',
    });
    const params = { vs: 101, ...YESTERDAY };
    // Here the order counts as well, since neither side is sorted.
    expect(lines('GpsEventsLog', params).map(({ date, speed }) => [date, speed])).toEqual(
      played.map(({ dt, spe }) => [dt, spe]),
    );
    expect(lines('GpsEventsLogSummary', params)).toMatchObject([{ log_count: played.length }]);
  });

  it('the state of the fleet', () => {
    const live: Line[] = rows({ app: 'LocateGroups', task: 'lst' });
    const status = lines('FleetStatus').map(({ tag, connected, lastconnect }) => `${tag} ${connected} ${lastconnect}`);
    // Where the live list has no moment, the fallback makes it print "null", as the report's empty
    // cell does.
    expect(byText(status)).toEqual(byText(live.map(({ tag, cnx, dt }) => `${tag} ${cnx} ${dt ?? null}`)));
  });
});

describe('options', () => {
  // The different values of one column, in the order in which they first appear.
  const values = (rep: string, key: string, params: Params) => [
    ...new Set(lines(rep, params).map((line) => line[key])),
  ];

  // A longer delay can only shorten the list: 48 hours drop vehicle 102, and 168 leave 107 alone.
  it.each([
    [0, [102, 103, 107]],
    [48, [103, 107]],
    [168, [107]],
  ])('offline for %i hours are %j', (offlinedelay, silent) => {
    expect(values('Disconnected', 'tag', { offlinedelay }).sort()).toEqual(silent.map(tagOf).sort());
  });

  it('the lists that the form offers narrow the reports', () => {
    const zones = (params: Params) =>
      (ask({ sys: 'GetGeozonesTree', ...params }) as { children: { oid: number; text: string }[] }[]).flatMap(
        ({ children }) => children,
      );
    // A single chosen zone must leave exactly its own name, so a zone without any line fails as
    // well.
    for (const { oid, text } of zones({}))
      expect(values('GeozoneByVehicles', 'zone', { zoneslist: oid })).toEqual([text]);
    expect(values('GeozoneWithDelayByVehicles', 'zone', {})).toEqual(zones({ exceed: 1 }).map(({ text }) => text));
    for (const { id, name } of rows({ sys: 'GetSecurityRules' }) as Line[])
      expect(values('SecurityRules', 'rule', { ruleslist: id!, date1: '2026-03-09' })).toEqual([name]);
    // The codes marked as camera alarms are joined into one list, whose length must equal the
    // counts of the summary's template 1.
    const ofCamera = (rows({ sys: 'GetAlarmTypes' }) as Line[]).filter(({ dms }) => dms).map(({ code }) => code);
    expect(sumOf(lines('AlarmsSummary', { ...YESTERDAY, template: 1 }), 'cnt')).toBe(
      alarmList({ aid: ofCamera.join() }).length,
    );
  });

  it('a minimum delay leaves out those who only drove through', () => {
    // The delay is given in minutes, and 30 of them are 1800 seconds; a stay of exactly that
    // length is kept.
    const long = lines('GeozoneByVehicles').filter(({ delayin }) => seconds(delayin) >= 1800);
    expect(long.length).toBeGreaterThan(0);
    expect(lines('GeozoneByVehicles', { delayinzone: 30 })).toEqual(long);
  });

  it.each([0, 1])('with rotation %i a travel ends in the zone that it left, or never', (rotation) => {
    // Each line becomes 1 if it ends in the zone it left and 0 if not. The set must be the
    // rotation alone, which also fails when there are no lines.
    const back = lines('GeozoneTrips', { rotation }).map((line) => Number(line.zone_in === line.zone_out));
    expect([...new Set(back)]).toEqual([rotation]);
  });

  it('month and year take the place of the days, and a year is as long as records are kept', () => {
    // The day's dates stay in the params on purpose of the check: month and year must override
    // them. Month 0 asks for the whole year, which yields only the months that have records.
    const params = { vs: 101, ...YESTERDAY, year: 2026 };
    const days = values('DriversBulletin', 'day', { ...params, month: 2 });
    expect([days.length, days[0], days.at(-1)]).toEqual([28, '2026-02-01', '2026-02-28']);
    expect(values('DriversBulletin', 'month', { ...params, month: 0 })).toEqual(['2026-01', '2026-02', '2026-03']);
    expect(values('DriversBulletin', 'month', { ...params, month: 0, year: 2025 })).toEqual(['2025-11', '2025-12']);
    expect(lines('DriversBulletin', { ...params, month: 4 })).toEqual([]);
  });

  it('who takes a vehicle over begins with nothing, and its former driver keeps what he drove', () => {
    const server = reader();
    const vehicle = server.fleet.byIndex.get(101)!;
    // Both driver numbers are read before the change, because afterwards the vehicle object
    // already names the next driver.
    const [former, next] = [vehicle.driver, server.fleet.byIndex.get(104)!.driver];
    const km = (driver: number) => sumOf(server.lines('DriversActivityDaily', { ds: driver, ...YESTERDAY }), 'dist');
    const before = [km(former), km(next)];
    server.ask({ frm: 'VehiclesSetting', select: 'vehicle', task: 'store', vs: 101, default_driverid: next });
    expect(vehicle.driver).toBe(next);
    expect(before[0]).toBeGreaterThan(0);
    expect([km(former), km(next)]).toEqual(before);
  });

  it('a badge prints what its switches say', () => {
    // The first two columns are cut off, leaving those that the switches turn on or off.
    const printed = (params: Params) => Object.keys(lines('DriversBadge', params)[0]!).slice(2);
    expect(printed({})).toEqual(['group_name', 'info', 'phoneno']);
    expect(printed({ sinfo: 0, sphone: 0, sgroup: 0, semail: 1, saddress: 1 })).toEqual(['details', 'address']);
  });

  it('each trailer is either coupled or unhitched', () => {
    const [unhitched, coupled, all] = [0, 1, 2].map((attach) => values('TrailersLocation', 'trailername', { attach }));
    // A trailer in both lists would appear twice in the union, and one in neither would be
    // lacking; either way it would differ from the full list.
    expect([...unhitched!, ...coupled!].sort()).toEqual(all);
    expect(values('TrailersLocation', 'stsicon', { attach: 1 })).toEqual(['Coupled']);
  });
});

it('a tank holds what it held, less what was burnt and with what was put in', () => {
  const trips = lines('FuelDetails', { vs: 101, date1: '2026-03-04' });
  expect(sumOf(trips, 'refill')).toBeGreaterThan(0);
  // Skipping the first trip makes the index point at the trip before in the full list. If that one
  // ended with 50 and this one burnt 4 and took in 10, 56 must remain, give or take 0.21 for
  // rounding.
  trips.slice(1).forEach(({ volume, fuel_used: used, refill }, before) => {
    expect(Math.abs(Number(trips[before]?.volume) - Number(used) + Number(refill) - Number(volume))).toBeLessThan(0.21);
  });
});
