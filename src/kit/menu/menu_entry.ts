import type { PlainRoute } from '@/core/navigation/navigation';
import type { Glyph } from '@/core/theme/icon';

/** A row of a fixed menu. Without a screen or a report it is shown dimmed and does nothing. */
export interface MenuEntry {
  /** English texts, translation keys. */
  label: string;
  desc?: string;
  glyph: Glyph;
  color: string;
  screen?: PlainRoute;
  /** Id of a report, whose parameters are asked first. */
  report?: string;
}

export interface MenuSection {
  title?: string;
  items: readonly MenuEntry[];
}
