/** How the settings' categories and types look. */
import type { TextKey, Translate } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { DEFAULT_TYPE } from '../api/app_config';
import { CONFIG } from '../kit';

interface CategoryLook {
  color: string;
  glyph: Glyph;
}

const CATEGORIES: ReadonlyMap<string, CategoryLook> = new Map([
  ['video', { color: '#7c3aed', glyph: 'video' }],
  ['video_streaming', { color: '#a855f7', glyph: 'playbacks' }],
  ['gateway', { color: '#0ea5e9', glyph: 'connection' }],
  ['network', { color: TONES.darkGreen, glyph: 'signal' }],
  ['security', { color: '#c0392b', glyph: 'guardprotectionsecurityshield' }],
  ['email', { color: '#0e7490', glyph: 'mail' }],
  ['sms', { color: TONES.amber, glyph: 'xsms' }],
  ['system', { color: CONFIG.accent, glyph: 'cogs' }],
  ['storage', { color: '#7c2d12', glyph: 'database' }],
  ['general', { color: '#6b7280', glyph: 'cog' }],
]);

const OTHER: CategoryLook = { color: CONFIG.accent, glyph: 'cog' };

export const categoryLook = (category: string) => CATEGORIES.get(category.toLowerCase()) ?? OTHER;

/** "Video streaming" for "video_streaming". */
export function categoryLabel(category: string) {
  const words = category.replaceAll('_', ' ').trim();
  return words ? words[0]!.toUpperCase() + words.slice(1) : '—';
}

/** The platform's own categories are translated, the others stand as somebody typed them. */
export function categoryTitle(category: string, t: Translate) {
  const label = categoryLabel(category);
  return CATEGORIES.has(category.toLowerCase()) ? t(label) : label;
}

/** Of a value whose editor shows the whole of it. */
const SHOWN = 60;

export const beginningOf = (value: string) => (value.length > SHOWN ? `${value.slice(0, SHOWN)}…` : value);

export const CONFIG_DATA_TYPES = [
  { id: DEFAULT_TYPE, label: 'String', color: '#6b7280' },
  { id: 'integer', label: 'Integer', color: '#3498db' },
  { id: 'number', label: 'Number¦a type of value', color: '#0ea5e9' },
  { id: 'boolean', label: 'Boolean', color: TONES.darkGreen },
  { id: 'url', label: 'URL', color: '#7c3aed' },
  { id: 'ip', label: 'IP Address', color: TONES.amber },
  { id: 'json', label: 'JSON', color: '#c0392b' },
] satisfies readonly { id: string; label: TextKey; color: string }[];

/** The server may know others, which show by their name. */
export const typeLook = (type: string) =>
  CONFIG_DATA_TYPES.find(({ id }) => id === type) ?? { label: type, color: '#6b7280' };

export const CONFIG_GLYPHS = {
  categories: 'list',
  entry: 'key',
  locked: 'lock',
  seed: 'stack',
  export: 'cloud-download',
  import: 'cloud-upload',
  info: 'info1',
} as const;
