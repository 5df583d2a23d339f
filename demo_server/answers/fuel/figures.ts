import type { Context } from '../../context';
import { dayText, midnight } from '../../world/clock';
import { lastHeard, stateAt } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import { fuelOf } from '../../world/fuel';
import { calibrationOf, type Point } from '../../world/fuel_calibration';
import { fittedWith, type FuelConfig } from '../../world/fuel_configs';
import { fuelDays, isLoss, percent, type FuelDay, type FuelEvent } from '../../world/fuel_days';
import { profilesOf, type Catalogue, type Profile } from '../../world/fuel_profiles';
import { perAccount } from '../../world/kept';

/** A refusal in words, which the application shows as they are. */
export const no = (msg: string) => ({ success: false, msg });
export const NOT_ALLOWED = no('You may look at this, but not change it.');
export const done = (id = 0) => ({ success: true, msg: 'Saved', id });

export const round = (value: number, digits = 1) => Math.round(value * 10 ** digits) / 10 ** digits;

export const sum = <T>(items: readonly T[], valueOf: (item: T) => number) =>
  items.reduce((all, item) => all + valueOf(item), 0);

/** What somebody has looked through, and what was no event after all. */
export const reviewOf = perAccount(() => ({ seen: new Set<number>(), deleted: new Set<number>() }));

/** An account's own catalogues, then those of the partner that fits its vehicles. */
const fitters = ({ world, session }: Context) =>
  [session.account.id, session.account.partnerId]
    .flatMap((wanted) => world.accounts.find(({ id }) => id === wanted) ?? [])
    .map(world.fleet);

export const profileOf = (context: Context, kind: Catalogue, id = 0): Profile | undefined =>
  fitters(context)
    .flatMap((fleet) => profilesOf(fleet)[kind])
    .find((profile) => profile.id === id);

/** The calibration points of a tank profile. */
export function tableOf(context: Context, tank = 0): Point[] {
  const fitter = fitters(context).find((fleet) => profilesOf(fleet).tank.some(({ id }) => id === tank));
  return fitter ? calibrationOf(fitter).points.filter((point) => point.tank_profile_id === tank) : [];
}

export interface Tank {
  vehicle: Vehicle;
  config: FuelConfig;
  since: number;
}

/** The vehicles whose tanks are measured. */
export const tanksOf = ({ fleet, vehicles }: Context): Tank[] =>
  vehicles.flatMap((vehicle) => {
    const { config, since } = fittedWith(fleet, vehicle);
    return config ? { vehicle, config, since } : [];
  });

export const daysOf = ({ now }: Context, { vehicle, since }: Tank, from: number, to = now) =>
  fuelDays(vehicle, Math.max(from, since), to, now);

/** The first moment of a period that ends today. */
export const daysAgo = ({ now }: Context, days: number) => midnight(now, -days);

export const WEEK = 6;

export const eventsOf = ({ fleet }: Context, days: readonly FuelDay[]): FuelEvent[] =>
  days.flatMap(({ events }) => events).filter(({ id }) => !reviewOf(fleet).deleted.has(id));

export const isRefill = ({ type }: FuelEvent) => type === 'refill';
export const isLost = ({ type }: FuelEvent) => isLoss(type);
export const litresOf = ({ before, after }: FuelEvent) => after - before;

/** The last known level in percent; nothing of a vehicle that was never heard of. */
export function levelOf({ now }: Context, vehicle: Vehicle): number | undefined {
  const heard = lastHeard(vehicle, now);
  return heard ? round(percent(vehicle, fuelOf(vehicle, stateAt(vehicle, heard)))) : undefined;
}

export function isLow(context: Context, { vehicle, config }: Tank): boolean {
  const level = levelOf(context, vehicle);
  return level !== undefined && level <= Math.max(config.alarm_low_level_pct, config.alarm_critical_level_pct);
}

/** One day of one vehicle, or of several together. */
export function dailyRow(day: number, tanks: readonly { vehicle: Vehicle; day: FuelDay }[], vindex = 0, tag = '') {
  const room = sum(tanks, ({ vehicle }) => vehicle.tank);
  const total = (key: keyof Omit<FuelDay, 'events'>) => sum(tanks, (one) => one.day[key]);
  const level = (key: 'start' | 'end' | 'min' | 'max') => round((total(key) / room) * 100);
  return {
    stat_date: dayText(day),
    vindex,
    tag,
    level_start: level('start'),
    level_end: level('end'),
    level_min: level('min'),
    level_max: level('max'),
    total_refill: round(total('refill')),
    total_consumption: round(total('burnt')),
    total_loss: round(total('lost')),
  };
}
