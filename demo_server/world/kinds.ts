/*
 * A fixed table of vehicle profiles, each joining what is driven, its tank and thirst with the
 * rhythm of its work, where some entries are spread from another and then override part of it.
 */
import type { Habit } from './fleet_types';

/** A sort of vehicle in a sort of work. */
export interface Kind extends Pick<Habit, 'days' | 'stops' | 'hasty'> {
  type: string;
  models: readonly (readonly [brand: string, model: string])[];
  tank: number;
  thirst: number;
  /** Local hours around which its shifts begin; one that is named twice is twice as usual. */
  shifts: readonly number[];
}

/**
 * Of five starts two fall around 6, two around 14 and one around 22, so the night gets a fifth of
 * them.
 */
const ALL_DAY = [6, 6, 14, 14, 22];

const van: Kind = {
  type: 'Van',
  models: [
    ['Berlan', 'Cargo 3'],
    ['Kimoto', 'Box'],
  ],
  tank: 70,
  thirst: 11,
  shifts: [6, 7, 8, 11],
  days: 6,
  stops: [15, 45],
  hasty: 0.08,
};

const car: Kind = {
  type: 'Car',
  models: [
    ['Tarona', 'Crest'],
    ['Berlan', '408'],
  ],
  tank: 60,
  thirst: 9,
  shifts: [8],
  days: 5,
  stops: [50, 160],
  hasty: 0.12,
};

/**
 * Patrol keeps the car's models, tank, thirst and `hasty` of 0.12, so a change to the car reaches
 * it too. `satisfies` checks every entry but keeps the exact keys for lookups.
 */
export const KINDS = {
  van,
  car,
  taxi: {
    type: 'Taxi',
    models: [
      ['Tarona', 'City'],
      ['Tarona', 'Vela'],
      ['Kimoto', 'S4'],
    ],
    tank: 45,
    thirst: 8,
    shifts: ALL_DAY,
    days: 7,
    stops: [8, 35],
    hasty: 0.08,
  },
  truck: {
    type: 'Truck',
    models: [
      ['Hagen', 'T480'],
      ['Hagen', 'T360'],
      ['Volkar', 'FX'],
    ],
    tank: 380,
    thirst: 31,
    shifts: [5, 7, 13, 21],
    days: 6,
    stops: [30, 80],
    hasty: 0.05,
  },
  bus: {
    type: 'Bus',
    models: [['Volkar', 'B30']],
    tank: 160,
    thirst: 22,
    shifts: [6, 9],
    days: 6,
    stops: [15, 70],
    hasty: 0.03,
  },
  patrol: { ...car, shifts: ALL_DAY, days: 7, stops: [15, 45] },
  ambulance: { ...van, shifts: ALL_DAY, days: 7, stops: [25, 90], hasty: 0.25 },
} satisfies Record<string, Kind>;
