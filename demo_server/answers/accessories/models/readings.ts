/*
 * Works out the values that several models share and builds the conditions their events use.
 * Readings are derived from the vehicle and its state at a moment, with draws keyed by vehicle and
 * time, and nothing is stored here between calls. Conditions take the new state first and the old
 * one second.
 */
import { dayOf, legsOf, MINUTE, ownTime } from '../../../world/days';
import { papersOf } from '../../../world/driver_papers';
import { fuelOf, fuelUsed } from '../../../world/fuel';
import { between, chance } from '../../../world/random';
import { driverName } from '../../../world/records';
import type { Event, Moment, Param, Property, Values } from '../types';

export const round = (value: number, digits = 1) => Math.round(value * 10 ** digits) / 10 ** digits;

/** A little unrest that stays the same for ten minutes. */
export const around = ({ vehicle, state }: Moment, value: number, spread: number, kind: number) =>
  round(value + (chance(vehicle.vindex, Math.floor(state.at / (10 * MINUTE)), kind) - 0.5) * spread);

export const litres = ({ vehicle, state }: Moment) => round(fuelOf(vehicle, state));
/**
 * Starts from the rounded litres, so percentage and volume match: 100 of 400 litres gives 25.
 */
export const level = (moment: Moment) => round((litres(moment) / moment.vehicle.tank) * 100);
export const burnt = ({ vehicle, state }: Moment) => round(fuelUsed(vehicle, state.km));

/** At some of its stops a vehicle is loaded or unloaded for a while. */
export function openDoor({ vehicle, state }: Moment): boolean {
  const stood = state.at - state.since;
  // Keyed by the minute the stop began, so each look at one stop finds the same length and the
  // same decision. With 10 minutes drawn, the door is open at 9 and closed at 10.
  const lasts = between(8, 14, vehicle.vindex, Math.floor(state.since / MINUTE), 71) * MINUTE;
  return !state.moving && stood < lasts && chance(vehicle.vindex, Math.floor(state.since / MINUTE), 72) < 0.5;
}

/** Kilograms on board: a full load in the morning, less after each call. */
export function load({ vehicle, state }: Moment, most: number): number {
  const own = ownTime(vehicle, state.at);
  const day = dayOf(vehicle, own);
  const legs = legsOf(vehicle, day);
  const left = legs.filter(({ end }) => end > own).length;
  // Three of four legs still to end, a factor of 1 and a maximum of 9000 give 6750. A day without
  // legs gives 0 instead of dividing by zero.
  return legs.length
    ? Math.round((between(0.6, 1.05, vehicle.vindex, day, 73) * most * left) / legs.length / 10) * 10
    : 0;
}

export const driver = ({ fleet, vehicle, state }: Moment) => (state.engine ? driverName(fleet, vehicle) : '');
export function badge({ fleet, vehicle, state }: Moment): string {
  // With the engine off there is no holder, and the empty badge is what lets driver_out be raised.
  const holder = state.engine ? fleet.drivers.get(vehicle.driver) : undefined;
  return holder ? papersOf(fleet, holder).badge : '';
}

export const battery: Property = {
  id: 'battery',
  label: 'Battery',
  type: 'int',
  unit: '%',
  range: [0, 100],
  // No time goes into the draw, so a vehicle keeps the same charge throughout.
  read: ({ vehicle }) => Math.round(between(41, 99, vehicle.vindex, 74)),
};

export const interval: Property = {
  id: 'interval',
  label: 'Reporting interval',
  type: 'int',
  unit: 's',
  range: [10, 3600],
  writable: true,
  read: () => 300,
};

/**
 * The extra fields come last and so win over the copied ones.
 */
export const asParam = ({ id, label, type, unit, range }: Property, more?: Partial<Param>): Param => ({
  id,
  label,
  type,
  unit,
  range,
  ...more,
});

/**
 * Written as not below, so that a missing earlier value, which becomes NaN, still lets the event
 * through. For 25, going from 25.3 to 24.9 raises it and from 24.9 to 24.5 does not.
 */
export const fallsUnder = (id: string, least: number) => (is: Values, was: Values) =>
  Number(is[id]) < least && !(Number(was[id]) < least);

export const lowBattery: Event = {
  id: 'low_battery',
  label: 'Low battery',
  descript: 'The battery has less than 20 % left.',
  params: [asParam(battery)],
  raised: fallsUnder('battery', 20),
};

/**
 * Compares strictly, so the number 1 does not match the text 1.
 */
export const becomes = (id: string, value: string) => (is: Values, was: Values) =>
  is[id] === value && was[id] !== value;
