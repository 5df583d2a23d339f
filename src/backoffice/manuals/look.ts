/*
 * Gives each level of a manual its label, colour, glyph and indent, for the outline and the
 * content pages to share.
 */
import type { TextKey } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';

import type { GuideLevel } from '../api/guides';
import { MANUALS } from '../kit';

interface LevelLook {
  label: TextKey;
  color: string;
  glyph: Glyph;
  /** Of its rows in the table of contents. */
  indent: number;
}

/**
 * The Record type makes the compiler ask for a look when GuideLevel grows.
 */
export const LEVEL_STYLE: Readonly<Record<GuideLevel, LevelLook>> = {
  chapter: { label: 'Chapter', color: MANUALS.accent, glyph: 'list', indent: 0 },
  title: { label: 'Section', color: '#0e7490', glyph: 'document1', indent: 18 },
  subtitle: { label: 'Subsection', color: '#7c3aed', glyph: 'text', indent: 36 },
};
