import type { TextKey } from '@/core/i18n';
import { ask, askOnce } from '@/core/server/ask';
import type { Fields } from '@/core/server/http';
import { readPage } from '@/core/server/plug_ins';
import { fields, integer, isRecord, list, number, rows, text, type Row } from '@/core/server/read';
import { accepted, carriedOut, confirmed, marksOf, Refused } from '@/core/server/replies';
import type { Known } from '@/core/state/effects';
import { table } from '@/core/text/table';
import { TONES } from '@/core/theme/tones';
import { tellApart } from '@/organizer/shared/employee_name';

const TEXTS = ['tag', 'tag2', 'brand', 'model', 'country', 'icon', 'photo'] as const;
const NUMBERS = [
  'id',
  'year',
  'groupid',
  'default_driverid',
  'speed',
  'mileage',
  'init_odo',
  'odometer',
  'fuel_meter',
  'cons_mode',
  'cons_factor',
  'cons_empty',
  'cons_full',
  '_width',
  '_height',
] as const;

/** One vehicle's parameters. Speeds are in km/h, distances in km, consumption in L/100 km, tank sensors in volts. */
export type VehicleSettings = Record<(typeof TEXTS)[number], string> & Record<(typeof NUMBERS)[number], number>;

/** A vehicle as the groups editor lists it. */
export interface GroupedVehicle {
  /** The vehicle's index. */
  oid: number;
  text: string;
  /** How its tracker is linked: a key of `DATA_MODE`. */
  iconCls: string;
  /** Its subscription: a key of `SUBSCRIPTION_LABEL`, or "". */
  m: string;
  icn: string;
  groupId: number;
  groupName: string;
}

export interface VehicleSettingsGroup {
  oid: number;
  text: string;
  /** Number of vehicles. */
  t: number;
  children: GroupedVehicle[];
}

export type DriverOption = ReturnType<typeof readDriver>;
const readDriver = fields({ id: integer, name: text });

export const SUBSCRIPTION_LABEL = table<TextKey>({
  smart: 'Smart',
  brute: 'Intensive',
  vt: 'Standard',
  watch: 'Surveillance',
  sleep: 'Sleep',
});

const GPRS: { label: string; color: string } = { label: 'GPRS', color: TONES.blue };
const DATA_MODE = table<typeof GPRS>({
  'car-gprs': GPRS,
  'car-hybrid': { label: 'Hybrid', color: TONES.violet },
  'car-sat': { label: 'Satellite', color: TONES.amber },
});

export const dataModeOf = ({ iconCls }: GroupedVehicle) => DATA_MODE[iconCls] ?? GPRS;

const frm = 'VehiclesSetting';

/** Null for a vehicle that the server doesn't know. What its row lacks was not read, and isn't there. */
export async function loadVehicle(vindex: number): Promise<Partial<VehicleSettings> | null> {
  const [row] = rows(accepted(await ask({ frm, select: 'vehicle', task: 'load', id: vindex })));
  return row ? readSettings(row) : null;
}

function readSettings(row: Row): Partial<VehicleSettings> {
  const texts = TEXTS.filter((name) => row[name] !== undefined).map((name) => [name, text(row[name])]);
  const numbers = NUMBERS.map((name) => [name, readFigure(row[name])]).filter(([, value]) => value !== undefined);
  return Object.fromEntries([...texts, ...numbers]);
}

/** An empty cell is a 0; a missing or unreadable one is unknown. */
const readFigure = (value: unknown) => (value === null || value === '' ? 0 : number(value, undefined));

/** The account's groups with their vehicles, or those that a search finds. */
export async function loadVehicleTree(query = ''): Promise<VehicleSettingsGroup[]> {
  return readPage(await ask({ frm, select: 'groups', task: 'list', query })).rows.map((row) => {
    const group = { groupId: integer(row.oid), groupName: text(row.text) };
    const children = rows(list(row.children)).map((child) => ({
      oid: integer(child.oid),
      text: text(child.text),
      iconCls: text(child.iconCls) || 'car-gprs',
      m: text(child.m),
      icn: text(child.icn),
      ...group,
    }));
    return { oid: group.groupId, text: group.groupName, t: integer(row.t) || children.length, children };
  });
}

export async function loadDrivers(): Promise<DriverOption[]> {
  const drivers = rows(accepted(await ask({ frm, select: 'drivers' }))).map(readDriver);
  const people = tellApart(drivers.map(({ id, name }) => ({ id, fullname: name })));
  return people.map(({ id, fullname }) => ({ id, name: fullname }));
}

/** A new speed goes on to the trackers, so neither of the stores is ever sent twice by itself. */
export async function storeVehicle(payload: Fields) {
  const reply = await askOnce({ frm, select: 'vehicle', task: 'store', ...payload });
  // A record that doesn't say whether it succeeded stands for a success, a text without "_OK_" does not.
  (isRecord(reply) ? accepted : confirmed)(reply);
}

export interface BulkChange {
  speed?: number;
  groupid?: number;
  default_driverid?: number;
}

/** What each of them had before is gone. */
export async function storeVehiclesBulk(vehicles: readonly number[], { speed, ...change }: BulkChange, _: Known) {
  return storeVehicle({ vs: vehicles.join(','), speed: speed || undefined, ...change });
}

export const createGroup = (name: string) => changeGroups({ task: 'new', gname: name });

export const renameGroup = (id: number, oldName: string, name: string) =>
  changeGroups({ task: 'rename', gid: id, ogname: oldName, gname: name });

/** Sub-users, rules and reports keep its id, which no other group ever gets. */
export const deleteGroup = (id: number, _: Known) => changeGroups({ task: 'delete', gid: id });

export const moveVehicleToGroup = (vindex: number, id: number) => changeGroups({ task: 'move', vindex, gid: id });

async function changeGroups(params: Fields) {
  const reply = carriedOut(await askOnce({ frm, select: 'groups', ...params }));
  if (!JSON.stringify(reply ?? '').includes('_OK_')) throw new Refused(marksOf(reply));
}
