import type { TextKey } from '@/core/i18n';
import type { Fields } from '@/core/server/http';
import { Refused } from '@/core/server/replies';
import { numberText, readNumber, type NumberLimits } from '@/kit/values/number_text';

import { loadVehicle, type VehicleSettings } from '../api/vehicle_settings';

type Figure = 'year' | 'odometer' | 'cons_factor' | 'cons_empty' | 'cons_full';
type Choice = 'groupid' | 'default_driverid' | 'speed' | 'cons_mode' | 'mileage';

/** What the editor edits. Figures are kept as they are typed. */
export type VehicleForm = Pick<VehicleSettings, 'tag' | 'tag2' | 'brand' | 'model' | 'country' | Choice> &
  Record<Figure, string>;

export const EMPTY_FORM: VehicleForm = {
  tag: '',
  tag2: '',
  brand: '',
  model: '',
  year: '',
  country: '',
  groupid: 0,
  default_driverid: 0,
  speed: 0,
  odometer: '',
  mileage: 0,
  cons_mode: 0,
  cons_factor: '',
  cons_empty: '',
  cons_full: '',
};

export const FIGURES: Readonly<Record<Figure, { label: TextKey; limits: NumberLimits }>> = {
  year: { label: 'Year', limits: { whole: true, min: 0, max: 9999 } },
  odometer: { label: 'Odometer (km)', limits: { min: 0 } },
  cons_factor: { label: 'Fuel consumption (L/100km)', limits: { min: 0 } },
  cons_empty: { label: 'Empty Tank (volts)', limits: { min: 0 } },
  cons_full: { label: 'Full Tank (volts)', limits: { min: 0 } },
};

export const FUEL_FIGURES = ['cons_factor', 'cons_empty', 'cons_full'] as const satisfies Figure[];

const read = (form: Partial<VehicleForm>, name: Figure) => readNumber(form[name] ?? '', FIGURES[name].limits);

/** The first of these figures that can't be saved as it was typed. */
export function unreadable(form: Partial<VehicleForm>, names = Object.keys(FIGURES) as readonly Figure[]) {
  const name = names.find((each) => read(form, each).error);
  return name && { label: FIGURES[name].label, error: read(form, name).error };
}

export async function loadForm(vindex: number): Promise<Partial<VehicleForm>> {
  const form = await readForm(vindex);
  if (!form) throw new Refused('No such vehicle');
  return form;
}

/** Nothing where the vehicle is gone. */
export async function readForm(vindex: number): Promise<Partial<VehicleForm> | undefined> {
  const vehicle = await loadVehicle(vindex);
  if (!vehicle) return undefined;
  const figures = (Object.keys(FIGURES) as Figure[]).map((name) => {
    const value = vehicle[name];
    return [name, value === undefined ? undefined : numberText(value || undefined)];
  });
  return { ...vehicle, ...Object.fromEntries(figures) };
}

/** The speed to set on the tracker, when the user chose another one. */
export const newSpeed = (was: Partial<VehicleForm>, form: Partial<VehicleForm>) =>
  form.speed && form.speed !== was.speed ? form.speed : undefined;

export const odometerOf = (form: Partial<VehicleForm>) => read(form, 'odometer').value ?? 0;

/** The odometer to set, when the user typed another one. */
export function newOdometer(was: Partial<VehicleForm>, form: Partial<VehicleForm>) {
  const { value } = read(form, 'odometer');
  return value && value !== read(was, 'odometer').value ? value : undefined;
}

/** What a save sends. A field that was neither read nor chosen is in neither form, and stays as the server has it. */
export function buildStorePayload(vindex: number, was: Partial<VehicleForm>, form: Partial<VehicleForm>): Fields {
  const figure = (name: Figure) => (form[name] === undefined ? undefined : (read(form, name).value ?? 0));
  return {
    id: vindex,
    tag: form.tag?.trim(),
    tag2: form.tag2?.trim(),
    brand: form.brand?.trim(),
    model: form.model?.trim(),
    year: figure('year'),
    country: form.country?.trim(),
    groupid: form.groupid,
    default_driverid: form.default_driverid,
    mileage: form.mileage,
    cons_mode: form.cons_mode && 1,
    cons_factor: figure('cons_factor'),
    cons_empty: figure('cons_empty'),
    cons_full: figure('cons_full'),
    speed: newSpeed(was, form),
    odometer: newOdometer(was, form),
  };
}
