/** What the server's services can read as a key and as a value. Messages are texts for `t`. */
import { parseJson } from '@/core/server/read';

import type { ConfigEntry } from '../../api/app_config';

const INTEGER = /^-?\d+$/;
const NUMBER = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i;

export const KEY_RULE = 'Only letters, digits and underscores allowed';

/** A key that is there already may hold others. */
export const isValidConfigKey = (key: string) => /^[A-Za-z0-9_]+$/.test(key);

/** What keeps a value from being saved; "" for a good one, as an empty one always is. */
export function valueError({ data_type, config_value }: Pick<ConfigEntry, 'data_type' | 'config_value'>) {
  const value = config_value.trim();
  if (!value) return '';
  if (data_type === 'integer' && !INTEGER.test(value)) return 'This value must be an integer.';
  if (data_type === 'number' && !NUMBER.test(value)) return 'This value must be a number.';
  if (data_type === 'json' && parseJson(value) === undefined) return 'This value must be valid JSON.';
  return '';
}

/** A service would stumble over the blank that a phone's keyboard leaves behind a number. */
export const valueToSave = ({ data_type, config_value }: Pick<ConfigEntry, 'data_type' | 'config_value'>) =>
  data_type === 'integer' || data_type === 'number' ? config_value.trim() : config_value;

export const decodeBoolean = (value: string) => /^(true|1|on|yes)$/i.test(value.trim());

/** Written as a digit where it was one: some services read nothing else. */
export function encodeBoolean(isOn: boolean, opened: string) {
  return /^[01]$/.test(opened.trim()) ? String(Number(isOn)) : String(isOn);
}
