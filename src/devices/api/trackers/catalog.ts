/** What each model of tracker can be set to. */
import { number, rows, text } from '@/core/server/read';
import { table } from '@/core/text/table';
import { TONES } from '@/core/theme/tones';

import { readTrackers } from './requests';

export interface CatalogSetting {
  id: number;
  name: string;
  /** By which profiles name it. */
  settingid: string;
  category: string;
  unit: string;
  /** "number" for a numeric one. */
  value_type: string;
  value_options: string;
  min_value: number | null;
  max_value: number | null;
  default_value: string;
  is_readonly: boolean;
  description: string;
}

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
    (row): CatalogSetting => ({
      id: number(row.id),
      name: text(row.name),
      settingid: text(row.settingid),
      category: text(row.category),
      unit: text(row.unit),
      value_type: text(row.value_type),
      value_options: text(row.value_options),
      min_value: number(row.min_value, null),
      max_value: number(row.max_value, null),
      default_value: text(row.default_value),
      is_readonly: number(row.is_readonly) === 1,
      description: text(row.description),
    }),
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
