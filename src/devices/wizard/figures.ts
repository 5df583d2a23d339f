/** What an installer types as a number, and which step asks for it. */
import type { TextKey } from '@/core/i18n';
import { text } from '@/core/server/read';
import { inOneWord } from '@/core/text/phone_number';
import { readNumber, type NumberLimits } from '@/kit/values/number_text';

import { numberValue, type DeviceConfig } from '../api/trackers/device_config';
import { FUEL_SOURCE } from './options';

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
} as const satisfies Record<string, { step: string; label: TextKey; limits: NumberLimits }>;

export type Figure = keyof typeof FIGURES;

/** What the field of a figure is given, besides its value. */
export const figureField = (name: Figure) => ({
  label: FIGURES[name].label,
  ...(FIGURES[name].limits as NumberLimits),
});

const { mileage, gauge, can, level } = FUEL_SOURCE;

/** What fuel is measured on decides which of its figures are asked for. */
const SOURCES: Partial<Record<Figure, readonly number[]>> = {
  tank_volume: [gauge, can, level],
  tank_full: [gauge],
  tank_empty: [gauge],
  fuel_coef: [can],
  cons_factor: [mileage],
};

type Config = Partial<DeviceConfig>;

export function isAsked(name: Figure, { fuel_meter }: Config) {
  const source = numberValue(fuel_meter, FUEL_SOURCE.none);
  return name === 'fuel_alarm' ? source > mileage : (SOURCES[name]?.includes(source) ?? true);
}

/** One that nobody has typed is sent as it came, be that a number or not. */
const typedIn = (config: Config, was: Config) =>
  (Object.keys(FIGURES) as Figure[])
    .filter((name) => text(config[name]) !== text(was[name]))
    .map((name) => ({ name, ...FIGURES[name], ...readNumber(text(config[name]), FIGURES[name].limits) }));

/** The first that can't be saved as it was typed. What shows no more can't be mended, either, and holds nothing up. */
export const unreadable = (config: Config, was: Config) =>
  typedIn(config, was).find(({ name, error }) => error && isAsked(name, config));

/** Printed in groups. With the blanks the server would take them for others than those that it has already. */
const IN_GROUPS = ['vehiculeid', 'smsno'];

/**
 * What was typed as the server takes it: it knows no "82 955,5", and no serial "8640 0000". A figure that is none stays as
 * it was.
 */
export function withFigures(config: DeviceConfig, was: Config): DeviceConfig {
  const figures = typedIn(config, was).map(({ name, value = '', error }) => [name, error ? was[name] : value]);
  const words = IN_GROUPS.filter((name) => text(config[name]) !== text(was[name])).map((name) => [
    name,
    inOneWord(text(config[name])),
  ]);
  return { ...config, ...Object.fromEntries([...figures, ...words]) } as DeviceConfig;
}

/** The dashboard's reading, where one was typed. */
export const typedOdometer = (config: Config, was: Config) =>
  typedIn(config, was).find(({ name }) => name === 'odometer')?.value;
