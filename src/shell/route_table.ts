import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { createElement, type ComponentType } from 'react';

import type { ScreenProps } from './navigation';

/** How one route or tab is shown. The screen's module is loaded when the route is first opened. */
export interface RouteEntry<Props> {
  load: () => Promise<ComponentType<Props>>;
  /** Shows the themed header with this title, a translation key. Without it the screen draws its own. */
  header?: string;
  options?: NativeStackNavigationOptions;
}

/** The table that an area's `routes.ts` exports for its type of parameters. */
export type RouteTable<Routes> = {
  [Name in keyof Routes]: RouteEntry<Name extends Parameters<Check>[0] ? ScreenProps<Name> : never>;
};
type Check = (name: Parameters<typeof screenName>[0]) => void;
declare function screenName(name: keyof import('./routes').RootRoutes | keyof import('./routes').TabRoutes): void;
