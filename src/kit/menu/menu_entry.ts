import type { TextKey } from '@/core/i18n';
import type { PlainRoute } from '@/core/navigation/navigation';
import type { Glyph } from '@/core/theme/icon';

/** A row of a menu. Without a screen, a report or an action it is shown dimmed and does nothing. */
export interface MenuEntry {
  /** English texts, translation keys. */
  label: TextKey;
  desc?: TextKey;
  glyph: Glyph;
  /** The area's accent, unless given. */
  color?: string;
  screen?: PlainRoute;
  /** Id of a report, whose parameters are asked first. */
  report?: string;
  /** Anything else, such as `() => navigate('InvoicesList', { customerId })`. */
  action?: () => void;
  /** The user lacks the right: it is not shown, and no favourite or link launches it. */
  hidden?: boolean;
}

export interface MenuSection {
  title?: TextKey;
  items: readonly MenuEntry[];
}
