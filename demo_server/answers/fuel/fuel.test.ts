/*
 * Tests the fuel answers through whole requests, as different users would send them. The first
 * group checks that daily figures, events, map, playback and widgets agree with each other within
 * rounding. The others check whose vehicles a user reaches, who may change something, that a
 * calibration can be brought back, and which of the two plug-ins answers.
 */
import { NOW, start } from '../../testing';
import { dayText } from '../../world/clock';
import { DAY } from '../../world/days';
import { plugInsOf } from './monitoring';

type Row = Record<string, number> & { event_type?: string; stat_date?: string; event_time?: string };
type Reply = { success?: boolean; msg?: string; rows: Row[]; data: Record<string, never>; volume_liters?: number };

/** Somebody's requests to the fuel plug-ins; the partner's are for the client that he names. */
function fuel(user: string, scope = {}) {
  const { ask, own, demo, rows } = start(user);
  // Later spreads win, so a test's own parameters override the scope, and the scope overrides the
  // user's defaults.
  const to = (plug: string, task: string, params = {}) => ask({ ...own, plug, task, ...scope, ...params }) as Reply;
  const iot = (task: string, params = {}) => to('IotManager', task, params);
  return { to, iot, demo, rows };
}

const sumOf = (rows: Row[], key: string) => rows.reduce((all, row) => all + (row[key] ?? 0), 0);
const month = { start_date: dayText(NOW - 30 * DAY), end_date: dayText(NOW) };

describe('a month of a fleet’s tanks', () => {
  const { iot, to, rows } = fuel('demo');
  // A level is null for a vehicle without a configuration or one that was never heard of, and
  // neither can be checked against daily figures.
  const measured = iot('fleet_status').rows.filter(({ equipped, fuel: level }) => equipped && level !== null);
  // Times are compared as text, which works because they start with the day in the same form as
  // `start_date`.
  const events = iot('events', { limit: 1000 }).rows.filter(({ event_time = '' }) => event_time >= month.start_date);

  it('each day ends with what it began with, less what was burnt and lost and with what was put in', () => {
    // Without this, a fleet with no measured vehicles would skip the loop and pass.
    expect(measured.length).toBeGreaterThan(40);
    for (const { vindex = 0, tank_capacity: tank = 0 } of measured) {
      const days = iot('daily_stats', { ...month, vindex }).rows;
      days.forEach((day, index) => {
        const { level_start: from = 0, level_end: to = 0, level_min: low = 0, level_max: high = 0 } = day;
        // The change is in litres and the levels are in percent. On a tank of 300 litres, 60 put
        // in and 30 burnt make +30 litres, or 10 points. The margin of 0.6 covers the rounding of
        // each figure.
        const change = (day.total_refill ?? 0) - (day.total_consumption ?? 0) - (day.total_loss ?? 0);
        expect(Math.abs(from + (change / tank) * 100 - to)).toBeLessThan(0.6);
        expect(low >= 0 && low <= Math.min(from, to) && high >= Math.max(from, to) && high <= 100).toBe(true);
        // The first day has no day before it. For the others the match is exact, as both sides
        // round the same level.
        if (index) expect(from).toBe(days[index - 1]?.level_end);
      });
      const ofVehicle = events.filter((event) => event.vindex === vindex);
      const litres = (...types: string[]) =>
        sumOf(
          ofVehicle.filter(({ event_type = '' }) => types.includes(event_type)),
          'volume_delta',
        );
      // The day rows and the events are rounded separately, so the totals may differ slightly.
      expect(Math.abs(sumOf(days, 'total_refill') - litres('refill'))).toBeLessThan(1);
      // Losses are positive in the daily rows but negative as `volume_delta`, so a matching pair
      // adds up to about zero.
      expect(Math.abs(sumOf(days, 'total_loss') + litres('loss', 'theft'))).toBeLessThan(1);
    }
    // Makes sure that the month holds a theft at all, or the sum above would say nothing about
    // that type.
    expect(events.some(({ event_type }) => event_type === 'theft')).toBe(true);
  });

  it('the map and the history know the same levels', () => {
    const live = rows({ app: 'LocateGroups', task: 'lst' }) as unknown as { vindex: number; pw?: { level: number } }[];
    for (const { vindex, fuel: level = 0 } of measured)
      expect(Math.abs((live.find((one) => one.vindex === vindex)?.pw?.level ?? 0) - level)).toBeLessThan(0.6);

    // Events come latest first, so this is the most recent refill before today. A time of today
    // begins with today's date and is longer, so it sorts after it and is left out.
    const {
      vindex = 0,
      event_time: date1 = '',
      level_after: after = 0,
    } = events.find(({ event_type, event_time = '' }) => event_type === 'refill' && event_time < dayText(NOW))!;
    // Playback starts at the moment of the refill, so its first point should show the level after
    // it. That point is in litres and is turned into percent; a precision of 0 allows a difference
    // below 0.5.
    const [point] = rows({ app: 'PlayBack', task: 'lst', id: vindex, date1, date2: `${dayText(NOW)} 23:59:59` });
    const tank = measured.find((one) => one.vindex === vindex)?.tank_capacity ?? 0;
    expect(((point?.fuel ?? 0) / tank) * 100).toBeCloseTo(after, 0);
  });

  it('every figure of the fleet is a sum of the same days', () => {
    // Six days back and today make seven days, the same span as the widget and the dashboard use
    // for a week.
    const week = { start_date: dayText(NOW - 6 * DAY), end_date: dayText(NOW) };
    const days = measured.flatMap(({ vindex }) => iot('daily_stats', { ...week, vindex }).rows);
    const overview = to('FuelWidget', 'overview').data;
    const used = sumOf(days, 'total_consumption');
    // The same consumption by four routes: the overview, the rows for the whole fleet, the weekly
    // figures and the list of consumers, whose limit of 100 is above the 60 vehicles of this
    // fleet.
    const others = [
      overview.consumption ?? 0,
      sumOf(iot('daily_stats', week).rows, 'total_consumption'),
      sumOf(to('FuelWidget', 'weekly_stats').rows, 'consumption'),
      sumOf(to('FuelWidget', 'top_consumers', { limit: 100 }).rows, 'consumption'),
    ];
    // Each of some three hundred figures is rounded to a tenth of a litre.
    for (const total of others) expect(Math.abs(total - used)).toBeLessThan(5);
    expect(Math.abs((overview.refill_liters ?? 0) - sumOf(days, 'total_refill'))).toBeLessThan(5);
    expect(overview.low_fuel).toBe(to('FuelWidget', 'low_fuel', { limit: 100 }).rows.length);

    const today = days.filter(({ stat_date }) => stat_date === dayText(NOW));
    const { todayRefillVolume } = iot('dashboard').data.fleetStats as unknown as Row;
    expect(Math.abs((todayRefillVolume ?? 0) - sumOf(today, 'total_refill'))).toBeLessThan(1);
  });
});

describe('whose data it is', () => {
  it('a partner sees and fits the vehicles of the client that he names, and of nobody else', () => {
    // Both are the same login; only the client named in the scope makes the difference between 4
    // vehicles and 60.
    const [own, client] = [fuel('partner'), fuel('partner', { client_userid: 100 })];
    expect(client.iot('fleet_status').rows).toHaveLength(60);
    expect(own.iot('fleet_status').rows).toHaveLength(4);
    expect(fuel('partner', { client_userid: 500 }).iot('fleet_status').success).toBe(false);
    expect(client.to('InstallerConsole', 'clients').rows.length).toBeGreaterThan(2);

    // The same request is sent twice: it is refused while the vehicle has no fuel configuration,
    // and accepted once one is saved.
    const install = () => client.to('InstallerConsole', 'install', { vindex: 104, install_ref: 'WO-1' });
    expect(install()).toMatchObject({
      success: false,
      msg: expect.stringContaining('no fuel configuration') as string,
    });
    expect(client.iot('get_config', { vindex: 104 }).msg).toBe('No configuration found');
    expect(client.iot('save_config', { vindex: 104, tank1_profile_id: 6, obd_enabled: 'on' }).success).toBe(true);
    expect(client.iot('get_config', { vindex: 104 }).data).toMatchObject({ tank1_profile_id: 6, obd_enabled: 1 });
    expect(install().success).toBe(true);
  });

  it('only who manages the account changes something, and the installers’ console is for partners', () => {
    const [assistant, owner] = [fuel('assistant'), fuel('demo')];
    // The assistant can read events, so the refusals below concern the change and not the event.
    // The owner then deletes the same id.
    const id = assistant.iot('events').rows[0]?.id;
    for (const task of ['validate_event', 'delete_event']) expect(assistant.iot(task, { id }).success).toBe(false);
    expect(assistant.to('TankProfiles', 'new', { name: 'Mine' }).success).toBe(false);
    expect(owner.to('InstallerConsole', 'clients').success).toBe(false);
    expect(owner.iot('delete_event', { id }).success).toBe(true);
    expect(owner.iot('events', { limit: 1000 }).rows.map((event) => event.id)).not.toContain(id);
  });
});

it('a generated calibration replaces the table, which its former version brings back', () => {
  const { to } = fuel('demo');
  const tank = { tank_profile_id: 1 };
  const litres = () => to('TankCalibration', 'list', tank).rows.map((point) => point.volume_liters);
  const before = litres();
  // The newest version before the generation holds the table as it stood, which is what the
  // restore at the end must bring back.
  const [version] = to('CalibrationHistory', 'list', tank).rows;
  to('TankCalibration', 'generate', { ...tank, capacity: 300, min_sensor: -10, max_sensor: 90, steps: 3 });
  expect(litres()).toEqual([0, 150, 300]);
  // A reading of 15 lies halfway between the points at -10 and 40, so it gives half of 150 litres.
  expect(to('TankCalibration', 'interpolate', { ...tank, sensor_value: 15 }).volume_liters).toBe(75);
  to('CalibrationHistory', 'restore', { id: version?.id });
  expect(litres()).toEqual(before);
});

it('the second plug-in answers only while the first is switched off', () => {
  const { to, demo } = fuel('demo');
  // An answer of the active plug-in is an object, while the one that is switched off replies with
  // a plain text.
  const answers = () => ['IotManager', 'FuelManager'].map((plug) => typeof to(plug, 'dashboard'));
  expect(answers()).toEqual(['object', 'string']);
  plugInsOf(demo.world).first = false;
  expect(answers()).toEqual(['string', 'object']);
});
