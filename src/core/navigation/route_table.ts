import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';

import type { TextKey } from '@/i18n/tables/text_key';

import type { GlyphName } from '../theme/icon';
import type { ScreenName, ScreenProps } from './navigation';

export type Screen<Props> = (props: Props) => ReactNode;

/** What an area's kit.ts says of its screens. */
export interface AreaLook {
  /** A hash sign and six digits. */
  accent: string;
  /** Shown by a page that is empty. */
  glyph?: GlyphName;
}

export interface RouteEntry<Props = never> {
  /** Loads the screen's module; called when the route is first opened. */
  load: () => Promise<Screen<Props>>;
  look?: AreaLook;
  /** Shows the navigator's themed header with this title, a translation key. Without it the screen draws its own. */
  header?: TextKey;
  options?: NativeStackNavigationOptions;
}

/** The table that an area's `routes.ts` exports for its type of parameters. */
export type RouteTable<Routes> = {
  [Name in keyof Routes]: RouteEntry<Name extends ScreenName ? ScreenProps<Name> : never>;
};

/** Gives the screens of a table an area's accent, but for those that name their own. */
export function inLook<Routes>(look: AreaLook, table: RouteTable<Routes>): RouteTable<Routes> {
  const entries = Object.entries<RouteEntry>(table).map(([name, entry]) => [name, { look, ...entry }]);
  return Object.fromEntries(entries);
}

/** For screens that are left by finishing or cancelling something. */
export const fromBelow: NativeStackNavigationOptions = { animation: 'slide_from_bottom' };
