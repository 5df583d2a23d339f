import { askForm } from '@/core/server/form_calls';
import { fields, integer, list, number, record, rows, text } from '@/core/server/read';

/** A model of tank. Volumes are in its own unit. */
export type FuelProfile = ReturnType<typeof readProfile>;
const readProfile = fields({
  oid: integer,
  name: text,
  model: text,
  volume: number,
  /** Of the second tank, where there are two. */
  volume2: number,
  /** In percent. */
  precision: (value) => number(value, 100),
  /** 1 litres, 2 gallons. */
  unit: (value) => integer(value, 1),
  total_cuves: (value) => integer(value, 1),
  /** The number of the sensor's input. */
  input_switch: (value) => integer(value, 1),
});

export interface FuelProfileGroup {
  oid: number;
  text: string;
  /** Number of profiles. */
  t: number;
  children: FuelProfile[];
}

const FORM = 'FuelProfiles';

export async function listFuelProfileGroups(query = ''): Promise<FuelProfileGroup[]> {
  const reply = await askForm(FORM, { select: 'items', task: 'list', query, start: 0, limit: 5000 });
  const { rows: named, children } = record(reply);
  return rows(named || !children ? reply : children).map((row) => {
    const profiles = rows(list(row.children)).map(readProfile);
    return { oid: integer(row.oid), text: text(row.text), t: integer(row.t, profiles.length), children: profiles };
  });
}

export async function updateFuelProfile(profile: FuelProfile): Promise<void> {
  const { oid, name, model, volume, volume2, precision, unit, total_cuves, input_switch } = profile;
  const tanks = { volume, volume2, precision, unit, total_cuves, input_switch };
  await askForm(FORM, { select: 'items', task: 'update', oid, name, model: model || name, ...tanks });
}

export const findFuelProfile = async (oid: number) =>
  (await listFuelProfileGroups()).flatMap(({ children }) => children).find((profile) => profile.oid === oid);

export async function deleteFuelProfile(oid: number): Promise<void> {
  await askForm(FORM, { select: 'items', task: 'delete', oid });
}
