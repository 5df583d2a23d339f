/** What an installer types as a number, and which step asks for it. */
import { text } from '@/core/server/read';
import { readNumber, type NumberLimits } from '@/kit/values/number_text';

import type { DeviceConfig } from '../api/trackers/device_config';

const FIGURES = {
  gprs_port: { step: 'network', label: 'Port', limits: { min: 0, max: 65_535, whole: true } },
  equi_distance: { step: 'reporting', label: 'Equi distrance transmission', limits: {} },
  speed: { step: 'reporting', label: 'Speed limit (km/h)', limits: {} },
  odometer: { step: 'equipment', label: 'Odometer (km)', limits: {} },
  tank_volume: { step: 'fuel', label: 'Tank Volume (litres)', limits: {} },
  // The server's names of the two are crossed.
  tank_full: { step: 'fuel', label: 'Empty Tank (volts)', limits: {} },
  tank_empty: { step: 'fuel', label: 'Full Tank (volts)', limits: {} },
  fuel_coef: { step: 'fuel', label: 'CAN Bus Fuel Coef', limits: {} },
  cons_factor: { step: 'fuel', label: 'Fuel consumption (L/100km)', limits: {} },
  fuel_alarm: { step: 'fuel', label: 'Fuel alarm threshold (%)', limits: { max: 100 } },
} as const satisfies Record<string, { step: string; label: string; limits: NumberLimits }>;

export type Figure = keyof typeof FIGURES;

/** What the field of a figure is given, besides its value. */
export const figureField = (name: Figure) => ({
  label: FIGURES[name].label,
  ...(FIGURES[name].limits as NumberLimits),
});

type Config = Partial<DeviceConfig>;

/** One that nobody has typed is sent as it came, be that a number or not. */
const typedIn = (config: Config, was: Config) =>
  (Object.keys(FIGURES) as Figure[])
    .filter((name) => text(config[name]) !== text(was[name]))
    .map((name) => ({ name, ...FIGURES[name], ...readNumber(text(config[name]), FIGURES[name].limits) }));

/** The first that can't be saved as it was typed. */
export const unreadable = (config: Config, was: Config) => typedIn(config, was).find(({ error }) => error);

/** The typed ones as plain numbers: the server knows no "82 955,5". */
export function withFigures(config: DeviceConfig, was: Config): DeviceConfig {
  const readable = typedIn(config, was).filter(({ error }) => !error);
  return { ...config, ...Object.fromEntries(readable.map(({ name, value = '' }) => [name, value])) };
}

/** The dashboard's reading, where one was typed. */
export const typedOdometer = (config: Config, was: Config) =>
  typedIn(config, was).find(({ name }) => name === 'odometer')?.value;
