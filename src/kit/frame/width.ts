import { use } from 'react';
import type { ViewStyle } from 'react-native';

import { PageMargin } from '@/core/theme/page_margin';

/** Wider than this, a label stands too far from its field to be read with it. */
export const PAGE_WIDTH = 720;

/** For what stands outside a Screen's column, such as the bars around a map that fills the window. */
export const centred: ViewStyle = { width: '100%', maxWidth: PAGE_WIDTH, alignSelf: 'center' };

/**
 * The styles of something that scrolls in a page's column: it reaches to the window's edges, so that a mouse wheel
 * beside the column moves it too, while its content stays in the column.
 */
export function useScrollReach(): { outer?: ViewStyle; content?: ViewStyle } {
  const margin = use(PageMargin);
  if (!margin) return {};
  return { outer: { marginHorizontal: -margin }, content: { marginLeft: margin, maxWidth: PAGE_WIDTH } };
}
