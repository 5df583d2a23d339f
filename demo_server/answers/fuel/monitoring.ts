/*
 * Answers what the fuel screens ask: daily figures, events, the state of each vehicle and a
 * dashboard. Levels and events are worked out from the days of each measured tank on every
 * request; only the reviewing of events is stored, as sets of ids per account. `monitoring` offers
 * the same answers under either plug-in name, and `ofPlugIn` lets through the one that is switched
 * on.
 */
import type { Answers, Context } from '../../context';
import { place } from '../../reports/facts';
import { LARGE } from '../../world/accounts';
import { dateText, midnight, readDate } from '../../world/clock';
import { DAY, lastHeard, stateAt } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import { fittedWith } from '../../world/fuel_configs';
import { percent, vehicleOfEvent, type FuelDay, type FuelEvent } from '../../world/fuel_days';
import { KEPT } from '../../world/history';
import { perWorld } from '../../world/kept';
import { chance } from '../../world/random';
import { driverName } from '../../world/records';
import * as fuel from './figures';

/** The platform has two plug-ins for fuel, of which one is switched on. */
export const plugInsOf = perWorld(() => ({ first: true }));

/** What the platform says of a plug-in that is not there. */
const ABSENT = 'Unknown plug-in';

/**
 * The switch is read at each request and not when the table is built, so changing it takes effect
 * at once.
 */
export const ofPlugIn = (first: boolean, answers: Answers): Answers =>
  Object.fromEntries(
    Object.entries(answers).map(([selector, answer]) => [
      selector,
      (context: Context) => (plugInsOf(context.world).first === first ? answer(context) : ABSENT),
    ]),
  );

function dailyStats(context: Context) {
  const { params, now, account } = context;
  // Zero stands for all vehicles.
  const wanted = Number(params.vindex) || 0;
  const from = readDate(params.start_date) || fuel.daysAgo(context, 30);
  // The end date is included: its midnight plus a day, less one, is the last moment of that day.
  const to = (readDate(params.end_date) || midnight(now)) + DAY - 1;
  const tanks = fuel.tanksOf(context).filter(({ vehicle }) => !wanted || vehicle.vindex === wanted);
  const measured = tanks.flatMap((tank) =>
    fuel.daysOf(context, tank, from, to).map((day) => ({ vehicle: tank.vehicle, day })),
  );
  // The largest fleet gets a row for each vehicle and day, which is the most that a screen has to stand.
  if (wanted || account.id === LARGE)
    return { rows: measured.map((one) => fuel.dailyRow(one.day.day, [one], one.vehicle.vindex, one.vehicle.tag)) };
  // Adds the vehicles up by day. The map keeps the order in which days first appear, and a tank
  // fitted later starts later: days 3 and 4 of one vehicle followed by 1 to 4 of another would
  // come out as 3, 4, 1, 2. Hence the sort by day.
  const days = new Map<number, { vehicle: Vehicle; day: FuelDay }[]>();
  for (const one of measured) days.set(one.day.day, [...(days.get(one.day.day) ?? []), one]);
  return { rows: [...days].sort(([a], [b]) => a - b).map(([day, ofDay]) => fuel.dailyRow(day, ofDay)) };
}

/** The latest events first. Most askers are content with the last days. */
function latest(context: Context, limit: number, wanted: (event: FuelEvent) => boolean, vindex = 0): FuelEvent[] {
  const tanks = fuel.tanksOf(context).filter(({ vehicle }) => !vindex || vehicle.vindex === vindex);
  // Widens the period only when too few events are found. With a limit of 50, 20 events in 7 days
  // lead to a second look over 30 days, and 80 there end the search. The last period returns
  // whatever it has. Each pass starts afresh, so no event is counted twice.
  for (const days of [7, 30, KEPT / DAY]) {
    const found = tanks
      .flatMap((tank) => fuel.eventsOf(context, fuel.daysOf(context, tank, fuel.daysAgo(context, days))))
      .filter(wanted);
    if (found.length >= limit || days === KEPT / DAY) return found.sort((a, b) => b.at - a.at).slice(0, limit);
  }
  return [];
}

/** The older ones have mostly been looked through. */
const isReviewed = ({ fleet, now }: Context, { id, at, vehicle }: FuelEvent) =>
  fuel.reviewOf(fleet).seen.has(id) || (at < now - 3 * DAY && chance(vehicle.vindex, Math.floor(at / 1000), 98) < 0.8);

/**
 * Litres become percentages of the vehicle's tank, except `volume_delta`, which stays in litres
 * and is negative for a loss.
 */
function eventRow(context: Context, event: FuelEvent) {
  const { id, vehicle, type, at, before, after } = event;
  return {
    id,
    vindex: vehicle.vindex,
    tag: vehicle.tag,
    event_type: type,
    event_time: dateText(at),
    level_before: fuel.round(percent(vehicle, before)),
    level_after: fuel.round(percent(vehicle, after)),
    volume_delta: fuel.round(after - before),
    location: place(context, stateAt(vehicle, at)),
    validated: isReviewed(context, event) ? 1 : 0,
    driver_name: driverName(context.fleet, vehicle, at),
  };
}

function events(context: Context) {
  const { limit, vindex, event_type } = context.params;
  const wanted = ({ type }: FuelEvent) => !event_type || type === event_type;
  // A limit that is missing, 0 or no number becomes 50, and larger ones are cut to 1000.
  const found = latest(context, Math.min(Number(limit) || 50, 1000), wanted, Number(vindex) || 0);
  return { rows: found.map((event) => eventRow(context, event)) };
}

function fleetStatus(context: Context) {
  const { fleet, vehicles, now } = context;
  // Vehicles without a configuration are listed too, with zeros and empty texts. Their `fuel` is
  // null, as it is for a vehicle never heard of, while a tank at 0 percent keeps its 0.
  return {
    rows: vehicles.map((vehicle) => {
      const { config, install_ref } = fittedWith(fleet, vehicle);
      const profile = fuel.profileOf(context, 'vehicle', config?.vehicle_profile_id);
      const tanks = [config?.tank1_profile_id, config?.tank2_profile_id].filter(Boolean);
      // The capacity is the sum over the tank profiles that are set; a profile that is not found
      // adds 0.
      const capacity = fuel.sum(tanks, (tank) => Number(fuel.profileOf(context, 'tank', tank)?.capacity_liters ?? 0));
      const heard = lastHeard(vehicle, now);
      return {
        vindex: vehicle.vindex,
        tag: vehicle.tag,
        fuel: config ? (fuel.levelOf(context, vehicle) ?? null) : null,
        equipped: config ? 1 : 0,
        tank_count: tanks.length,
        tank_capacity: capacity,
        profile_id: profile?.id ?? 0,
        profile_name: profile?.name ?? '',
        fuel_type: profile?.fuel_type ?? '',
        alarm_low_level_pct: config?.alarm_low_level_pct ?? 0,
        alarm_critical_level_pct: config?.alarm_critical_level_pct ?? 0,
        accessories: fuel.profileOf(context, 'sensor', config?.tank1_sensor_id)?.name ?? '',
        last_update: heard ? dateText(heard) : '',
        install_ref,
      };
    }),
  };
}

function dashboard(context: Context) {
  const tanks = fuel.tanksOf(context);
  // Days are cut to today here, so the counts and volumes of the fleet cover today alone, while
  // the alerts further down look back over a week.
  const today = tanks.map((tank) => ({ ...tank, days: fuel.daysOf(context, tank, midnight(context.now)) }));
  const happened = fuel.eventsOf(
    context,
    today.flatMap(({ days }) => days),
  );
  const [refills, losses] = [happened.filter(fuel.isRefill), happened.filter(fuel.isLost)];
  // Vehicles whose consumption rounds to 0 are left out, so the list of top consumers may hold
  // fewer than five.
  const burnt = today
    .map(({ vehicle, days }) => ({
      vindex: vehicle.vindex,
      tag: vehicle.tag,
      volume: fuel.round(fuel.sum(days, (day) => day.burnt)),
    }))
    .filter(({ volume }) => volume > 0);
  // An alert is an event that is no refill and has not been reviewed, so validating or deleting
  // one lowers the count.
  const isAlert = (event: FuelEvent) => !fuel.isRefill(event) && !isReviewed(context, event);
  const week = tanks.flatMap((tank) =>
    fuel.eventsOf(context, fuel.daysOf(context, tank, fuel.daysAgo(context, fuel.WEEK))),
  );
  return {
    success: true,
    data: {
      alertsCount: week.filter(isAlert).length,
      fleetStats: {
        configuredVehicles: tanks.length,
        lowFuelVehicles: tanks.filter((tank) => fuel.isLow(context, tank)).length,
        todayRefillCount: refills.length,
        todayRefillVolume: fuel.round(fuel.sum(refills, fuel.litresOf)),
        todayLossCount: losses.length,
        todayLossVolume: fuel.round(-fuel.sum(losses, fuel.litresOf)),
      },
      topConsumers: burnt.sort((a, b) => b.volume - a.volume).slice(0, 5),
      recentEvents: latest(context, 8, () => true).map((event) => eventRow(context, event)),
    },
  };
}

/** What both plug-ins answer. */
export const monitoring = (plug: string): Answers => ({
  [`plug/${plug}/daily_stats`]: dailyStats,
  [`plug/${plug}/events`]: events,
  [`plug/${plug}/fleet_status`]: fleetStatus,
  [`plug/${plug}/dashboard`]: dashboard,
});

/** Looks an event up by its number, and does something with it. */
const onEvent = (work: (context: Context, id: number) => void) => (context: Context) => {
  // The right to change is checked first, so somebody without it learns nothing about whether the
  // event exists.
  const { manages, params } = context;
  if (!manages) return fuel.NOT_ALLOWED;
  const id = Number(params.id);
  const vindex = vehicleOfEvent(id);
  // No number of finds reaches an infinite limit, so the search goes on through all the kept
  // history, though only for the vehicle that the id points to. Deleted events are filtered out on
  // the way, so deleting one twice is refused.
  const found = latest(context, Infinity, (event) => event.id === id, vindex).length;
  // A `vindex` of 0 would have made `latest` search all vehicles, so it is refused even if
  // something was found.
  if (!vindex || !found) return fuel.no('This event does not exist any more.');
  work(context, id);
  return fuel.done(id);
};

/**
 * Neither action alters the event itself. `eventsOf` leaves out deleted ids and `isReviewed` looks
 * at the seen ones. The daily figures do not consult these sets, so a deleted loss still counts in
 * `total_loss`.
 */
export const reviewing: Answers = {
  'plug/IotManager/validate_event': onEvent(({ fleet }, id) => fuel.reviewOf(fleet).seen.add(id)),
  'plug/IotManager/delete_event': onEvent(({ fleet }, id) => fuel.reviewOf(fleet).deleted.add(id)),
};
