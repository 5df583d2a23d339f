/*
 * Answers requests that list, edit, generate, interpolate and restore the points that tie a tank's
 * sensor reading to a volume. Each edit builds the tank's complete next table and hands it to
 * `change`, which swaps it in and records a version of it. `onTank` and `onPoint` wrap the edits
 * with the checks on rights and existence, so the work inside them starts from a known tank or
 * point. Restoring takes its table from the recorded versions and goes through `change` as well.
 */
import type { Answers, Context } from '../../context';
import { dateText } from '../../world/clock';
import { calibrationOf, litresAt, type Point } from '../../world/fuel_calibration';
import { profilesOf } from '../../world/fuel_profiles';
import { done, no, NOT_ALLOWED, round } from './figures';

const MOST_POINTS = 500;
const NO_POINT = no('This calibration point does not exist any more.');

const pointsOf = ({ fleet }: Context, tank: number) =>
  calibrationOf(fleet).points.filter(({ tank_profile_id }) => tank_profile_id === tank);

/** Puts another table in the place of a tank's, and keeps it as a version. */
function change(context: Context, tank: number, action: string, table: Point[]) {
  // `table` must hold all points of the tank, because its former ones are dropped. Points of other
  // tanks stay, in their order, and the new table goes to the end.
  const { fleet, world, user, session, now } = context;
  const kept = calibrationOf(fleet);
  kept.points = [...kept.points.filter(({ tank_profile_id }) => tank_profile_id !== tank), ...table];
  const username = user?.user ?? session.account.user;
  // A version holds the table as it is after the action, not before it. Undoing an edit therefore
  // means restoring the version before it. The points are copied so that the version shares no
  // objects with the live table.
  kept.versions.push({
    id: world.nextId(),
    tank,
    action,
    at: now,
    username,
    points: table.map((point) => ({ ...point })),
  });
}

/** The numbers of these names; nothing when one of them is missing or is none. */
function numbers({ params }: Context, ...names: string[]): number[] | undefined {
  // Blank text has to be caught before the conversion, since `Number(' ')` is 0 and would pass as
  // a real reading.
  const values = names.map((name) => (params[name]?.trim() ? Number(params[name]) : NaN));
  return values.every(Number.isFinite) ? values : undefined;
}

/** A point's own numbers, or why they are none. */
function read(context: Context): Omit<Point, 'id' | 'tank_profile_id'> | string {
  // One bad value makes `numbers` give nothing, which leaves `sensor_value` undefined. The
  // volume's default of 0 is then never used, because the check on the reading returns first.
  const [sensor_value, volume_liters = 0] = numbers(context, 'sensor_value', 'volume_liters') ?? [];
  // The temperature is optional: absent or empty becomes null, while text that is no number
  // becomes NaN and is refused below.
  const [temperature_ref] = context.params.temperature_ref ? (numbers(context, 'temperature_ref') ?? [NaN]) : [null];
  if (sensor_value === undefined || Number.isNaN(temperature_ref)) return 'A point needs a reading and a volume.';
  if (volume_liters < 0) return 'A tank cannot hold less than nothing.';
  return { sensor_value, volume_liters, temperature_ref: temperature_ref ?? null };
}

/** Changes the table of the tank that a request names by `tank_profile_id`. */
const onTank = (work: (context: Context, tank: number) => unknown) => (context: Context) => {
  // A missing parameter becomes NaN, which equals no id, so it ends in the refusal for an unknown
  // profile.
  const tank = Number(context.params.tank_profile_id);
  if (!context.manages) return NOT_ALLOWED;
  const known = profilesOf(context.fleet).tank.some(({ id }) => id === tank);
  return known ? work(context, tank) : no('This tank profile does not exist any more.');
};

/**
 * `point` is one of the very objects in `table`, as filtering copies nothing. The callers rely on
 * that when they compare with `===`.
 */
const onPoint = (work: (context: Context, point: Point, table: Point[]) => unknown) => (context: Context) => {
  if (!context.manages) return NOT_ALLOWED;
  const point = calibrationOf(context.fleet).points.find(({ id }) => id === Number(context.params.id));
  return point ? work(context, point, pointsOf(context, point.tank_profile_id)) : NO_POINT;
};

/**
 * The fields are checked before an id is drawn, so a refused request leaves no trace in the world.
 */
const add = onTank((context, tank) => {
  const fields = read(context);
  if (typeof fields === 'string') return no(fields);
  const point = { ...fields, id: context.world.nextId(), tank_profile_id: tank };
  change(context, tank, 'Point added', [...pointsOf(context, tank), point]);
  return done(point.id);
});

/**
 * The point keeps its id and tank, which `read` never returns. Its three figures are all replaced,
 * so a request without a temperature sets it to null.
 */
const update = onPoint((context, point, table) => {
  const fields = read(context);
  if (typeof fields === 'string') return no(fields);
  const changed = table.map((one) => (one === point ? { ...point, ...fields } : one));
  change(context, point.tank_profile_id, 'Point changed', changed);
  return done(point.id);
});

const remove = onPoint((context, point, table) => {
  change(
    context,
    point.tank_profile_id,
    'Point deleted',
    table.filter((one) => one !== point),
  );
  return done(point.id);
});

const generate = onTank((context, tank) => {
  // If one of the four is missing, all fall back to 0 and the check on the capacity refuses the
  // request.
  const [capacity = 0, empty = 0, full = 0, steps = 0] =
    numbers(context, 'capacity', 'min_sensor', 'max_sensor', 'steps') ?? [];
  // At least two steps are needed because `part` divides by `steps - 1`.
  if (capacity <= 0 || !Number.isInteger(steps) || steps < 2)
    return no('A table needs a capacity and at least 2 steps.');
  if (steps > MOST_POINTS) return no(`A table holds at most ${MOST_POINTS} points.`);
  if (empty === full) return no('An empty and a full tank cannot give the same reading.');
  // Spreads readings and volumes evenly from empty to full. With capacity 300, readings -10 to 90
  // and 3 steps, `part` is 0, 0.5 and 1, which gives -10, 40 and 90 for 0, 150 and 300 litres. A
  // sensor that reads lower when full works too, as the difference is then negative.
  const table = Array.from({ length: steps }, (_, step): Point => {
    const part = step / (steps - 1);
    return {
      id: context.world.nextId(),
      tank_profile_id: tank,
      sensor_value: round(empty + part * (full - empty), 3),
      volume_liters: round(part * capacity, 2),
      temperature_ref: null,
    };
  });
  change(context, tank, 'Table generated', table);
  return done();
});

function interpolate(context: Context) {
  const [tank = 0, reading = 0] = numbers(context, 'tank_profile_id', 'sensor_value') ?? [];
  const litres = litresAt(pointsOf(context, tank), reading);
  return litres === undefined
    ? no('This tank has no calibration point.')
    : { success: true, volume_liters: round(litres, 2) };
}

function history(context: Context) {
  const tank = Number(context.params.tank_profile_id);
  const versions = calibrationOf(context.fleet).versions.filter((version) => version.tank === tank);
  // Sorting is done on the filtered array, so the stored order of the versions stays as it was.
  // The id decides between versions of the same moment.
  const rows = versions
    .sort((a, b) => b.at - a.at || b.id - a.id)
    .map(({ id, action, at, username, points }) => ({
      id,
      tank_profile_id: tank,
      action,
      created_at: dateText(at),
      username,
      points_count: points.length,
    }));
  return { rows: rows.slice(0, Number(context.params.limit) || 100) };
}

/**
 * A restore is itself recorded as a new version, so it can be undone like any other edit. The
 * points come back with the ids that they had.
 */
function restore(context: Context) {
  if (!context.manages) return NOT_ALLOWED;
  const version = calibrationOf(context.fleet).versions.find(({ id }) => id === Number(context.params.id));
  if (!version) return no('This version does not exist any more.');
  change(
    context,
    version.tank,
    'Version restored',
    version.points.map((point) => ({ ...point })),
  );
  return done(version.id);
}

export const calibrationAnswers: Answers = {
  'plug/TankCalibration/list': (context) => ({ rows: pointsOf(context, Number(context.params.tank_profile_id)) }),
  'plug/TankCalibration/new': add,
  'plug/TankCalibration/update': update,
  'plug/TankCalibration/delete': remove,
  'plug/TankCalibration/generate': generate,
  'plug/TankCalibration/interpolate': interpolate,
  'plug/CalibrationHistory/list': history,
  'plug/CalibrationHistory/restore': restore,
};
