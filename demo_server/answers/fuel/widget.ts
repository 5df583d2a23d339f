/** The fleet's figures of the last seven days. */
import type { Answers, Context } from '../../context';
import { dateText, dayText } from '../../world/clock';
import { lastHeard } from '../../world/days';
import * as fuel from './figures';

/**
 * Each tank together with its days of the past week. The answers with weekly sums all start from
 * here, so they cover the same period.
 */
const weekOf = (context: Context) =>
  fuel.tanksOf(context).map((tank) => ({
    ...tank,
    days: fuel.daysOf(context, tank, fuel.daysAgo(context, fuel.WEEK)),
  }));

/**
 * A limit that is missing, zero or unreadable means 20 rows. The cut takes the first rows, so
 * callers must sort before they call this.
 */
const limited = <T>({ params }: Context, rows: T[]) => ({ rows: rows.slice(0, Number(params.limit) || 20) });

function overview(context: Context) {
  const week = weekOf(context);
  const days = week.flatMap((tank) => tank.days);
  const happened = fuel.eventsOf(context, days);
  // Both lists come from the same events of the same days. The sum of the losses has its sign
  // turned in the answer, so -35 litres is reported as 35.
  const [refills, losses] = [happened.filter(fuel.isRefill), happened.filter(fuel.isLost)];
  return {
    success: true,
    data: {
      cnt: week.length,
      consumption: fuel.round(fuel.sum(days, ({ burnt }) => burnt)),
      distance: fuel.round(fuel.sum(days, ({ km }) => km)),
      refills: refills.length,
      refill_liters: fuel.round(fuel.sum(refills, fuel.litresOf)),
      losses: losses.length,
      loss_liters: fuel.round(-fuel.sum(losses, fuel.litresOf)),
      low_fuel: week.filter((tank) => fuel.isLow(context, tank)).length,
    },
  };
}

function levels(context: Context) {
  const bands = { critical: 0, low: 0, medium: 0, good: 0, full: 0 };
  for (const { vehicle } of fuel.tanksOf(context)) {
    const level = fuel.levelOf(context, vehicle);
    // A vehicle without a known level falls in no band, so the bands can add up to fewer than the
    // fleet's tanks.
    if (level === undefined) continue;
    // Upper bounds belong to the lower band: 10 is critical, 10.5 is low, 80 is good and 81 is
    // full.
    const band =
      level <= 10 ? 'critical' : level <= 20 ? 'low' : level <= 50 ? 'medium' : level <= 80 ? 'good' : 'full';
    bands[band]++;
  }
  return { success: true, data: bands };
}

function topConsumers(context: Context) {
  const rows = weekOf(context).map(({ vehicle, days }) => {
    // Kept unrounded for the average, which is per 100 km: 45 litres over 300 km give 15. A
    // distance of 0 gives 0 instead of a division by zero.
    const [consumption, distance] = [fuel.sum(days, ({ burnt }) => burnt), fuel.sum(days, ({ km }) => km)];
    return {
      vindex: vehicle.vindex,
      tag: vehicle.tag,
      consumption: fuel.round(consumption),
      distance: fuel.round(distance),
      avg_consumption: distance ? fuel.round((consumption / distance) * 100) : 0,
    };
  });
  // Tests the rounded distance, so a vehicle whose few metres round to 0 is left out as well.
  const driven = rows.filter(({ distance }) => distance > 0);
  return limited(
    context,
    driven.sort((a, b) => b.consumption - a.consumption),
  );
}

function lowFuel(context: Context) {
  const rows = fuel
    .tanksOf(context)
    .filter((tank) => fuel.isLow(context, tank))
    .map(({ vehicle }) => {
      // A tank that passes the filter without a level counts as empty and sorts to the front. At
      // 12 % of a 60 litre tank, 7.2 litres remain.
      const level = fuel.levelOf(context, vehicle) ?? 0;
      return {
        vindex: vehicle.vindex,
        tag: vehicle.tag,
        fuel: level,
        tank_capacity: vehicle.tank,
        remaining_liters: fuel.round((level * vehicle.tank) / 100),
        last_update: dateText(lastHeard(vehicle, context.now)),
      };
    });
  return limited(
    context,
    rows.sort((a, b) => a.fuel - b.fuel),
  );
}

function weekly(context: Context) {
  const days = weekOf(context).flatMap((tank) => tank.days);
  // A day on which no tank has a record gets no row. The comparator is needed because a plain sort
  // would order the numbers as text.
  const dates = [...new Set(days.map(({ day }) => day))].sort((a, b) => a - b);
  return {
    rows: dates.map((date) => {
      const ofDay = days.filter(({ day }) => day === date);
      return {
        date: dayText(date),
        consumption: fuel.round(fuel.sum(ofDay, ({ burnt }) => burnt)),
        refills: fuel.eventsOf(context, ofDay).filter(fuel.isRefill).length,
        distance: fuel.round(fuel.sum(ofDay, ({ km }) => km)),
      };
    }),
  };
}

export const widgetAnswers: Answers = {
  'plug/FuelWidget/overview': overview,
  'plug/FuelWidget/fuel_levels': levels,
  'plug/FuelWidget/top_consumers': topConsumers,
  'plug/FuelWidget/low_fuel': lowFuel,
  'plug/FuelWidget/weekly_stats': weekly,
};
