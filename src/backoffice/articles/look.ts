/*
 * Gathers the colours, glyphs and labels that the article screens share. The two tables are keyed
 * by a one-letter code, and kindOf turns such a letter into a label and a colour, falling back to
 * the letter itself in grey. Pictures are listed by glyph name and converted to code points once,
 * when the module loads. signOf then pairs an article's or a line's own code point with a colour
 * for the sign beside it.
 */
import type { TextKey } from '@/core/i18n';
import { table } from '@/core/text/table';
import { codePointOf, type GlyphName } from '@/core/theme/icon';
import { TONES, UI_GLYPHS } from '@/kit';

import { ARTICLES } from '../kit';

/**
 * Shared by COLORS and both tables below, so changing one of these recolours the figures and the
 * charging labels together.
 */
const [BLUE, VIOLET, YELLOW] = ['#3498db', '#9b59b6', '#f5b80c'];

export const COLORS = {
  articles: ARTICLES.accent,
  packages: '#7c3aed',
  recurring: TONES.darkGreen,
  oneOff: BLUE,
  hardware: BLUE,
  installation: YELLOW,
} as const;

/**
 * UI_GLYPHS is spread last, so a key that it shares with the entries above it takes the value from
 * there.
 */
export const GLYPHS = {
  articles: 'tag',
  packages: 'tags',
  categories: 'list',
  clone: 'file1',
  ...UI_GLYPHS,
} as const;

interface Kind {
  label: TextKey;
  color: string;
}

/** What an article is charged by. */
export const ARTICLE_MODES = table<Kind>({
  M: { label: 'by month', color: TONES.darkGreen },
  P: { label: 'by piece', color: BLUE },
  V: { label: 'by vehicle', color: VIOLET },
});

/** What it is sold as. */
export const ARTICLE_USAGES = table<Kind>({
  M: { label: 'month¦what is sold', color: TONES.darkGreen },
  P: { label: 'piece', color: BLUE },
  I: { label: 'installation', color: YELLOW },
  V: { label: 'vehicle¦what is sold', color: VIOLET },
});

/** One that the server has besides these is shown by its letter. */
export const kindOf = (kinds: typeof ARTICLE_MODES, letter: string): { label: string; color: string } =>
  kinds[letter] ?? { label: letter, color: '#6b7280' };

/**
 * ARTICLE_GLYPH_PALETTE keeps this order. Names are typed as GlyphName, so one that the icon
 * font's type lacks doesn't compile.
 */
const PICTURES: readonly (readonly [name: GlyphName, label: TextKey])[] = [
  ['user', 'Person'],
  ['users1', 'Team'],
  ['mfms', 'Diagnostic'],
  ['boxfragilelogisticsthissideupup', 'Package¦parcel'],
  ['affiliateallianceaudiencebusinessbusinessmanc', 'Customers'],
  ['simcard', 'SIM card'],
  ['mreport', 'Report'],
  ['checkout', 'Invoice'],
  ['road-truck', 'Truck'],
  ['engine', 'Engine'],
  ['vehicle_up', 'Speed'],
  ['data_period', 'Calendar'],
  ['fms_dashboard', 'Dashboard'],
  ['modem', 'Device'],
  ['satellite2', 'Satellite'],
  ['fuelpump', 'Fuel'],
  ['camera21', 'Camera'],
  ['battery', 'Battery'],
  ['navigator', 'Navigation'],
  ['alarmavailablebusinessclockhelpinternetmanag', 'Reminder'],
  ['landline', 'Landline'],
  ['old-phone', 'Phone'],
  ['mobile3', 'Mobile phone'],
  ['screen2', 'Screen'],
  ['stopwatch_log', 'Time¦stopwatch'],
  ['trailer_location', 'Trailer'],
  ['archivebooksdocumentationdocumentsfilesfolder', 'Folder'],
];

/** The pictures that a category or a package can have, with what they show. */
export const ARTICLE_GLYPH_PALETTE = PICTURES.map(([name, label]) => ({ glyph: codePointOf(name), label }));

/** Of a new category, and of whatever has no picture. */
export const BOX = codePointOf('boxfragilelogisticsthissideupup');
/** Of a new package. */
export const RECEIPT = codePointOf('checkout');

/**
 * A glyph of 0 is falsy and becomes BOX: { glyph: 0 } gives the parcel picture, in the articles
 * colour unless another is passed.
 */
export const signOf = ({ glyph }: { glyph: number }, color: string = COLORS.articles) => ({
  glyph: glyph || BOX,
  color,
});
