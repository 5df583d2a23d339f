/** What each model of tracker can be set to. */
import { fields, isOne, number, numberOrNull, rows, text } from '@/core/server/read';
import { table } from '@/core/text/table';
import { TONES } from '@/core/theme/tones';

import { readTrackers } from './requests';

export type CatalogSetting = ReturnType<typeof readSetting>;
const readSetting = fields({
  id: number,
  name: text,
  /** By which profiles name it. */
  settingid: text,
  category: text,
  unit: text,
  /** "number" for a numeric one. */
  value_type: text,
  value_options: text,
  min_value: numberOrNull,
  max_value: numberOrNull,
  default_value: text,
  is_readonly: isOne,
  description: text,
});

interface CatalogFilter {
  dev_type?: string;
  device_model?: string;
  category?: string;
  query?: string;
}

export const listCatalogSettings = async ({
  dev_type = '',
  device_model = '',
  category = '',
  query = '',
}: CatalogFilter = {}) =>
  rows(await readTrackers('DeviceSettingsCatalog', 'list', { dev_type, device_model, category, query })).map(
    readSetting,
  );

/** The choices of a setting's `value_options`; none where any value can be typed. */
export const parseValueOptions = (options: string) =>
  options
    .split(/[|;,]/)
    .map((option) => option.trim())
    .filter(Boolean);

const CATEGORY_COLORS = table<string>({
  video: '#7c3aed',
  audio: '#7c3aed',
  adas: TONES.red,
  dms: TONES.red,
  safety: TONES.red,
  network: '#0ea5e9',
  server: '#0ea5e9',
  tracking: TONES.darkGreen,
  fuel: TONES.amber,
  obd: TONES.amber,
  io: '#ec4899',
  alerts: '#c0392b',
  system: '#6b7280',
});

export const categoryColor = (category: string) => CATEGORY_COLORS[category.toLowerCase()] ?? TONES.blue;
