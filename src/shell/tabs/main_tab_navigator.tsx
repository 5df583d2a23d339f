import { createBottomTabNavigator, type BottomTabNavigationOptions } from '@react-navigation/bottom-tabs';
import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useT, type TextKey } from '@/core/i18n';
import type { TabRoutes } from '@/core/navigation/navigation';
import type { RouteEntry } from '@/core/navigation/route_table';
import { Icon, type Glyph } from '@/core/theme/icon';
import { TEXT_SIZES } from '@/core/theme/text_sizes';
import { useColors } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';
import { useVehicles } from '@/fleet/shared/vehicle_provider';
import { tabScene } from '@/kit/frame/kept';
import { readable } from '@/kit/look/ink';
import { Text } from '@/kit/look/text';
import { FullWindowSpinner } from '@/kit/pages/full_window_spinner';
import { lazyScreen, loadScreen } from '@/kit/pages/lazy_screen';

import { useUserMode } from '../home/user_mode';
import { openRequestedTab } from '../navigator/open_route';
import { themedHeader } from '../navigator/themed_header';
import { tabTable } from '../routes';
import { useAlertCount } from './alert_count';
import { usePhonePrompt } from './phone_prompt';

type FleetTab = keyof typeof tabTable;

const Tabs = createBottomTabNavigator<TabRoutes>();

const TABS: Record<FleetTab, { title: TextKey; glyph: Glyph }> = {
  Home: { title: 'Home', glyph: 'home3' },
  Map: { title: 'Map', glyph: 'trips_maps' },
  Vehicles: { title: 'Vehicles', glyph: 'road-truck' },
  Drive: { title: 'Drive', glyph: 'mobile_direction' },
  Alerts: { title: 'Alerts', glyph: 'school_bell' },
  More: { title: 'More', glyph: 'grid4' },
};

const LABEL_LINE = 14;

const SETS: Record<'pro' | 'public', FleetTab[]> = {
  pro: ['Home', 'Map', 'Vehicles', 'Drive', 'More'],
  public: ['Home', 'Drive', 'Alerts', 'More'],
};

const components = Object.fromEntries(
  Object.entries<RouteEntry>(tabTable).map(([name, entry]) => [name, lazyScreen(entry)]),
) as Record<FleetTab, ReturnType<typeof lazyScreen>>;

/** For a fleet that was never counted. */
const LONGEST_WAIT = 5000;

/** The fleet's tabs, by user mode. Until one can tell which they are, nothing is shown that would change under a finger. */
export function MainTabNavigator() {
  const { isKnown } = useUserMode();
  // Whoever is refused the fleet's lists need not wait for them.
  const { loading } = useVehicles('loading');
  const [hasWaited, setWaited] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setWaited, LONGEST_WAIT, true);
    return () => clearTimeout(timer);
  }, []);
  return isKnown || !loading || hasWaited ? <FleetTabs /> : <FullWindowSpinner />;
}

function FleetTabs() {
  const t = useT();
  const colors = useColors();
  const { bottom } = useSafeAreaInsets();
  const { fontScale } = useWindowDimensions();
  const { effectiveMode } = useUserMode();
  const alerts = useAlertCount(SETS[effectiveMode].includes('Alerts'));
  usePhonePrompt();
  useEffect(() => {
    // Tabs in the very first picture stand before the navigation around them can be used.
    const timer = setTimeout(() => openRequestedTab(SETS[effectiveMode]));
    return () => clearTimeout(timer);
  }, [effectiveMode]);
  useEffect(() => {
    // The other tabs open at once then, also while a slow server keeps every connection busy.
    const load = () => SETS[effectiveMode].forEach((name) => loadScreen(tabTable[name]).catch(() => {}));
    const timer = setTimeout(load);
    return () => clearTimeout(timer);
  }, [effectiveMode]);

  const spacing = bottom > 0 ? bottom : 8;
  const options: BottomTabNavigationOptions = {
    animation: 'none',
    header: themedHeader,
    tabBarActiveTintColor: colors.tabActive,
    tabBarInactiveTintColor: readable(colors.tabInactive, colors.tabBar),
    // Some scripts are higher than their share: shrunk, they would lose their lower edge.
    // Long names in large letters need the padding beside them, too.
    tabBarLabelStyle: {
      fontSize: TEXT_SIZES.note,
      fontWeight: '500',
      flexShrink: 0,
      marginHorizontal: -5,
      maxWidth: '120%',
    },
    tabBarStyle: {
      // Larger letters need a higher line.
      height: 52 + LABEL_LINE * Math.max(0, fontScale - 1) + spacing,
      paddingBottom: spacing,
      backgroundColor: colors.tabBar,
      borderTopColor: colors.tabBarBorder,
      borderTopWidth: StyleSheet.hairlineWidth,
    },
  };
  return (
    <Tabs.Navigator screenOptions={(scene) => ({ ...options, sceneStyle: tabScene(scene) })}>
      {SETS[effectiveMode].map((name) => {
        const { title, glyph } = TABS[name];
        const entry: RouteEntry = tabTable[name];
        const count = name === 'Alerts' ? alerts : 0;
        return (
          <Tabs.Screen
            key={name}
            name={name}
            component={components[name]}
            options={{
              headerShown: Boolean(entry.header),
              title: t(title),
              tabBarAccessibilityLabel: count > 0 ? `${t(title)} (${count})` : undefined,
              tabBarIcon: ({ focused, color }) => (
                <TabIcon glyph={glyph} focused={focused} color={color} count={count} />
              ),
            }}
          />
        );
      })}
    </Tabs.Navigator>
  );
}

interface TabIconProps {
  glyph: Glyph;
  focused: boolean;
  color: string;
  count: number;
}

function TabIcon({ glyph, focused, color, count }: TabIconProps) {
  return (
    <View>
      <Icon glyph={glyph} size={focused ? 24 : 22} color={count > 0 ? TONES.amber : color} />
      {count > 0 && (
        <View style={styles.badge}>
          <Text allowFontScaling={false} variant="tiny" weight="bold" tone="white">
            {count > 99 ? '99+' : count}
          </Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    top: -4,
    right: -12,
    minWidth: 18,
    height: 18,
    paddingHorizontal: 4,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: TONES.red,
  },
});
