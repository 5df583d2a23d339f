/*
 * Holds the choices for the tracker's coded settings, each a stored number with the text that
 * stands for it. `labelIn` goes the other way, from a record's value to that text. The numbers are
 * what the record contains, so a label may be reworded or a line moved, but a changed `value`
 * would give stored records another meaning.
 */
import type { TextKey } from '@/core/i18n';
import { text } from '@/core/server/read';

import { numberValue } from '../api/trackers/device_config';

/**
 * `label` is a key that still has to go through `t`.
 */
export type Options = readonly { value: number; label: TextKey }[];

/** Each comes with how often the tracker reports, moving and parked. */
export const SERVICE_MODES = [
  { value: 0, label: 'Surveillance - Patrova', intervals: 90, static_intervals: 15 },
  { value: 1, label: 'Geolocation - Pemrok', intervals: 30, static_intervals: 5 },
  { value: 2, label: 'Fleet Manager - Quillet', intervals: 30, static_intervals: 5 },
  { value: 3, label: 'Entreprise - Brisko', intervals: 15, static_intervals: 5 },
] as const;

/** In this one the intervals can be chosen. */
export const FREE_SERVICE_MODE = 3;

/** In tens of seconds. */
export const MOVING_INTERVALS: Options = [
  { value: 0.1, label: '1 Second' },
  { value: 0.5, label: '5 Seconds' },
  { value: 3, label: '30 Seconds' },
  { value: 6, label: '1 Minute' },
  { value: 15, label: '2:30 Minutes' },
  { value: 30, label: '5 Minutes' },
  { value: 90, label: '15 Minutes' },
  { value: 180, label: '30 Minutes' },
  { value: 360, label: '1 Hour' },
];

/** In minutes. */
export const PARKED_INTERVALS: Options = [
  { value: 5, label: '5 Minutes' },
  { value: 10, label: '10 Minutes' },
  { value: 15, label: '15 Minutes' },
  { value: 30, label: '30 Minutes' },
  { value: 60, label: '1 Hour' },
  { value: 360, label: '6 Hours' },
];

/**
 * None is -1 here because 0 is a real choice; a test for truth would take Iridium for no
 * subscription.
 */
export const SAT_MODES: Options = [
  { value: -1, label: 'No subscription' },
  { value: 0, label: 'Iridium' },
  { value: 1, label: 'OrbCOM' },
  { value: 2, label: 'Thuraya' },
];

export const ODO_SOURCES: Options = [
  { value: 0, label: 'GPS' },
  { value: 1, label: 'VSS' },
  { value: 2, label: 'CAN Bus' },
  { value: 3, label: 'Platform' },
  { value: 4, label: 'CAN Bus VSS' },
];

/**
 * Here 0 does mean none, unlike in `SAT_MODES`.
 */
export const OUTPUT_PORTS: Options = [
  { value: 0, label: 'None' },
  { value: 1, label: 'Output Port A' },
  { value: 2, label: 'Output Port B' },
  { value: 3, label: 'Output Port C' },
  { value: 4, label: 'Output Port D' },
];

/**
 * There is no entry for none: 0 is the relay.
 */
export const AUTOARM_OUTPUTS: Options = [
  { value: 0, label: 'Immobilizer Relay' },
  { value: 1, label: 'Buzzer Output Port' },
];

/**
 * 0 names no input but leaves the choice to the device.
 */
export const SOS_INPUTS: Options = [
  { value: 0, label: 'Device Default' },
  { value: 1, label: 'Input 1' },
  { value: 2, label: 'Input 2' },
  { value: 3, label: 'Input 3' },
  { value: 4, label: 'Input 4' },
];

export const SOS_INPUT_TYPES: Options = [
  { value: 0, label: 'Dedicated SOS button' },
  { value: 1, label: 'Vehicle hazard lights' },
];

/**
 * The order of the numbers matters: the fuel alarm is asked for when the source is greater than
 * `mileage`, so every source with a measured level has to stay above 0.
 */
export const FUEL_SOURCE = { none: -1, mileage: 0, gauge: 1, can: 3, tankProfile: 4, level: 5 };

/**
 * Repeats the numbers of `FUEL_SOURCE` in the order of display; the two must be changed together.
 */
export const FUEL_METERS: Options = [
  { value: -1, label: 'Not suported' },
  { value: 0, label: 'Mileage calculations' },
  { value: 4, label: 'Tank profile' },
  { value: 1, label: 'Vehicle gauge (volts)' },
  { value: 5, label: 'Digital level (%)' },
  { value: 3, label: 'FMS CAN Bus' },
];

/** What a field of the record stands for: a text for `t`. A value that the options lack shows as it is. */
export function labelIn(options: Options, value: unknown): string {
  // NaN equals nothing, itself included, so a value that is no number matches no option. With 0 as
  // the fallback it would pass for the first choice, such as GPS. From `ODO_SOURCES`, 2 gives "CAN
  // Bus", 7 gives "7" and an empty text a dash.
  const chosen = numberValue(value, NaN);
  return options.find((option) => option.value === chosen)?.label ?? (text(value) || '—');
}
