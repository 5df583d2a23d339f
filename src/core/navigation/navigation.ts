import type { BottomTabScreenProps } from '@react-navigation/bottom-tabs';
import { CommonActions, createNavigationContainerRef, type CompositeScreenProps } from '@react-navigation/native';
import type { NativeStackScreenProps } from '@react-navigation/native-stack';

/**
 * Filled by the shell, which alone knows every area: `root` and `tabs` map names to parameters. So everything below it
 * has its route names checked without importing it.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- only an interface can be merged
export interface Registered {}

/** Every route of the signed-in stack with its parameters. Screens open each other by these names alone. */
export type RootRoutes = Registered['root'];
export type TabRoutes = Registered['tabs'];

declare global {
  // eslint-disable-next-line @typescript-eslint/no-namespace -- how the navigation library learns the routes
  namespace ReactNavigation {
    // eslint-disable-next-line @typescript-eslint/no-empty-object-type -- only an interface can be merged
    interface RootParamList extends RootRoutes {}
  }
}

export type RouteName = keyof RootRoutes;
export type TabName = keyof TabRoutes;
export type ScreenName = RouteName | TabName;

/** A route that opens without parameters. */
export type PlainRoute = { [Name in RouteName]: undefined extends RootRoutes[Name] ? Name : never }[RouteName];

/** What a screen is given: `route.params` and `navigation`, typed for its route or tab. */
export type ScreenProps<Name extends ScreenName> = Name extends RouteName
  ? NativeStackScreenProps<RootRoutes, Name>
  : Name extends TabName
    ? CompositeScreenProps<BottomTabScreenProps<TabRoutes, Name>, NativeStackScreenProps<RootRoutes>>
    : never;

/** The parameters of a route, left out where the route can do without. */
type ParamsOf<Name extends RouteName> = undefined extends RootRoutes[Name]
  ? [params?: RootRoutes[Name]]
  : [params: RootRoutes[Name]];

export const navigationRef = createNavigationContainerRef<RootRoutes>();

/**
 * Opens a screen from code that is no screen. Before the navigator stands the request is dropped; whoever must reach
 * the screen asks again.
 */
export function navigate<Name extends RouteName>(name: Name, ...[params]: ParamsOf<Name>) {
  openByName(name, params);
}

/** The same for a name that comes from outside the code; one that the shown stack does not have opens nothing. */
export function openByName(name: string, params?: object) {
  try {
    if (navigationRef.isReady() && navigationRef.getRootState()?.routeNames.includes(name as RouteName)) {
      if (name === 'MainTabs') openTab(params);
      else navigationRef.dispatch(CommonActions.navigate(name, params));
    }
  } catch {
    // A notification press must not fail because its screen cannot open.
  }
}

/** Who has a fleet has no alerts tab: the day's alarms stand on a page of their own. */
function openTab(params: { screen?: string; params?: object } = {}) {
  const tabs = navigationRef.getRootState()?.routes.find(({ name }) => name === 'MainTabs')?.state?.routeNames;
  const action =
    params.screen === 'Alerts' && tabs && !tabs.includes('Alerts')
      ? CommonActions.navigate('VehicleAlerts', params.params)
      : // There is one set of tabs: whoever leads there from a screen above it closes that screen.
        CommonActions.navigate('MainTabs', params, { pop: true });
  navigationRef.dispatch(action);
}
