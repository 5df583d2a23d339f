/** A vehicle with its tracker, as an installer sets it up: one record that is read and written as a whole. */
import { fill, type Translate } from '@/core/i18n';
import { api, type Fields } from '@/core/server/http';
import { fields, number, rows, text, type Row } from '@/core/server/read';
import { carriedOut, Refused } from '@/core/server/replies';

import { readTrackers } from './requests';

/**
 * Every field that the server sent, as it sent it: what no step shows must go back unchanged. The ids are numbers; any
 * other field may be a number, a text of one, null or missing, and is read with `numberValue`.
 */
export type DeviceConfig = Row & { readonly id: number; readonly userid: number };

export type TankModel = ReturnType<typeof readTank>;
const readTank = fields({
  id: number,
  name: text,
  /** Litres; 0 when it isn't known. */
  volume: number,
});

export const listTankModels = async () => rows(await readTrackers('VehicleEdit', 'tanks')).map(readTank);

export async function loadDeviceConfig(vindex: number): Promise<DeviceConfig> {
  const [row] = rows(await readTrackers('VehicleEdit', 'get', { id: vindex }));
  if (!row) throw new Refused('Vehicle not found');
  // An update without them would shrink the vehicle's icon to nothing.
  if (!('_width' in row && '_height' in row)) {
    throw new Refused('Server too old for the setup wizard (missing icon size). Update the WAR.');
  }
  return { ...row, id: number(row.id), userid: number(row.userid) };
}

/**
 * The number that a field of the record stands for. Null, false and an empty text count as 0; a field that is missing,
 * or holds any other text, has none: `otherwise` stands in.
 */
export function numberValue(value: unknown, otherwise: number): number {
  if (value === null) return 0;
  if (typeof value === 'string' && !value.trim()) return 0;
  return number(value, otherwise);
}

const UPDATE = { task: 'update' };

/** Channels that the server knows by a field of their own. */
const MOST_CHANNELS = 8;

export async function saveDeviceConfig(config: DeviceConfig): Promise<void> {
  if (!config.id) throw new Refused('Missing vehicle id');
  if (!(config.userid > 0)) throw new Refused('Missing owner account (userid)');
  // Named again at the end: a field of the record that has the command's name would give another one.
  const body = { ...UPDATE, ...wireFields(config), ...channelFields(config), ...UPDATE };
  carriedOut((await api.post('', body, { params: { plug: 'VehicleEdit', package: 'vehicles' } })).data);
}

/** How a field is sent back. One without a value stays out, as does a list or record, which no form field can hold. */
export function onWire(value: unknown): string | number | undefined {
  if (typeof value === 'boolean') return value ? 1 : 0;
  return typeof value === 'string' || typeof value === 'number' ? value : undefined;
}

const wireFields = (config: DeviceConfig): Fields =>
  Object.fromEntries(Object.entries(config).map(([name, value]) => [name, onWire(value)]));

/** The server takes the installed channels one by one, and one that isn't named as not installed. */
function channelFields(config: DeviceConfig): Fields {
  const mask = numberValue(config.dvr_channels_mask, 0);
  const counted = numberValue(config.dvr_sensors, 0);
  const count = counted > 0 ? Math.min(counted, MOST_CHANNELS) : MOST_CHANNELS;
  const channels = Array.from({ length: Math.floor(count) }, (_, index) => index + 1);
  const installed = channels.filter((channel) => !mask || isInstalled(mask, channel));
  return Object.fromEntries(installed.map((channel) => [`dvr_ch${channel}`, 1]));
}

export const isInstalled = (mask: number, channel: number) => ((mask >>> (channel - 1)) & 1) === 1;

/** Why a save was refused, for the user: a text for `t`, or one that holds names. */
export function deviceSaveError(message: string, t: Translate): string {
  if (message.startsWith('_CHECK_SIM_NUMBER_')) {
    const [, tag, company] = message.split('|');
    return fill(t('SIM number already used by {0}'), `${tag || '?'} (${company || '?'})`);
  }
  if (message === '_CHECK_SERIAL_') return t('This device serial is already assigned to another vehicle');
  if (message === '_CHECK_REGISTRATION_') return t('This registration is already used');
  return t(message || 'Save failed');
}
