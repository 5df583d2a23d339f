import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';

import type { ScreenName, ScreenProps } from './navigation';

export type Screen<Props> = (props: Props) => ReactNode;

interface HowShown {
  /** Shows the navigator's themed header with this title, a translation key. Without it the screen draws its own. */
  header?: string;
  options?: NativeStackNavigationOptions;
}

interface Built<Props> extends HowShown {
  /** Loads the screen's module; called when the route is first opened. */
  load: () => Promise<Screen<Props>>;
}

interface Announced extends HowShown {
  /** Title of the page that says that this feature is not there yet: a translation key. */
  soon: string;
}

export type RouteEntry<Props = never> = Built<Props> | Announced;

/** The table that an area's `routes.ts` exports for its type of parameters. */
export type RouteTable<Routes> = {
  [Name in keyof Routes]: RouteEntry<Name extends ScreenName ? ScreenProps<Name> : never>;
};

/** For screens that are left by finishing or cancelling something. */
export const fromBelow: NativeStackNavigationOptions = { animation: 'slide_from_bottom' };
