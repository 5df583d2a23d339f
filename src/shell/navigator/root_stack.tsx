import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useEffect } from 'react';

import { useT } from '@/core/i18n';
import type { RootRoutes, RouteName } from '@/core/navigation/navigation';
import type { RouteEntry } from '@/core/navigation/route_table';
import { setNavigator } from '@/core/navigation/waiting_route';
import { lazyScreen } from '@/kit/pages/lazy_screen';
import { returnFocus } from '@/platform/keyboard_focus';

import { routeTables } from '../routes';
import { RootTabs } from '../tabs/root_tabs';
import { openLink, openRequestedRoute } from './open_route';
import { themedHeader } from './themed_header';

const Stack = createNativeStackNavigator<RootRoutes>();

const screens = routeTables.flatMap((table) =>
  Object.entries<RouteEntry>(table).map(([name, entry]) => ({
    name: name as RouteName,
    entry,
    component: lazyScreen(entry),
  })),
);

/** Every screen of the application by its route name, for whoever is signed in. */
export function RootStack() {
  const t = useT();

  useEffect(() => {
    setNavigator(openLink);
    openRequestedRoute();
    return () => setNavigator(undefined);
  }, []);

  return (
    <Stack.Navigator
      initialRouteName="MainTabs"
      screenOptions={{
        headerShown: false,
        header: themedHeader,
        animation: 'slide_from_right',
        animationDuration: 250,
      }}
      screenListeners={{ focus: returnFocus }}
    >
      <Stack.Screen name="MainTabs" component={RootTabs} options={{ animation: 'none' }} />
      {screens.map(({ name, entry, component }) => (
        <Stack.Screen
          key={name}
          name={name}
          component={component}
          options={{ ...(entry.header && { headerShown: true, title: t(entry.header) }), ...entry.options }}
        />
      ))}
    </Stack.Navigator>
  );
}
