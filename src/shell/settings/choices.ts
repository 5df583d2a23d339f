/*
 * Fixed lists of options for the display settings. Values are strings because the settings are
 * held as strings, and a row finds its current option by exact comparison.
 */
import type { PickerOption } from '@/kit';

type Choices = readonly PickerOption<string>[];

/** Whole hours from GMT. */
export const TIME_ZONES: Choices = Array.from({ length: 25 }, (_, place) => {
  // Places 0 to 24 become -12 to 12: place 0 reads "GMT-12", 12 reads "GMT0" and 15 reads "GMT+3".
  const hours = place - 12;
  return { value: String(hours), name: `GMT${hours > 0 ? '+' : ''}${hours}` };
});

/** Kilometres around a place. */
export const SEARCH_RADII: Choices = [
  { value: '0.1', name: '100m' },
  { value: '0.3', name: '300m' },
  { value: '0.5', name: '500m' },
  ...['1', '3', '5', '10', '25', '50', '100'].map((value) => ({ value, name: `${value}km` })),
];

/** Minutes that a vehicle stands. */
export const STOP_LENGTHS: Choices = [
  ...['2', '5', '10', '30'].map((value) => ({ value, name: `${value} min` })),
  ...[1, 2, 3, 4, 6, 12, 24].map((hours) => ({ value: String(hours * 60), name: `${hours} h` })),
];
