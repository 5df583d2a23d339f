import { createBottomTabNavigator, type BottomTabNavigationOptions } from '@react-navigation/bottom-tabs';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Alert } from '@/core/dialogs/alerts';
import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { useColors } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';
import { tabScene } from '@/kit/frame/kept';
import { Look } from '@/kit/look/area_look';
import { readable } from '@/kit/look/ink';
import { loadScreen } from '@/kit/pages/lazy_screen';

import type { PatrolRun } from './api/records';
import { noteToldOfEnd } from './engine/server_run';
import { useGuard } from './engine/state';
import { GuardHomeScreen } from './home/guard_home_screen';
import { GUARD_LOOK, PV_ACCENT, PV_GLYPHS } from './kit';
import { GuardLogbookScreen } from './logbook/guard_logbook_screen';
import { GuardMoreScreen } from './more/guard_more_screen';
import { GuardPatrolsScreen } from './patrols/guard_patrols_screen';
import { guardRoutes, type GuardTabs } from './routes';

const Tabs = createBottomTabNavigator<GuardTabs>();

const LABEL_SIZE = 12;
/** Letters. In French, and a dozen other languages, "Incident log" has more: a small phone would cut it off. */
const LONGEST_LABEL = 12;

export function GuardTabNavigator() {
  const t = useT();
  const colors = useColors();
  const { bottom } = useSafeAreaInsets();
  const { fontScale } = useWindowDimensions();
  const { run, instructions } = useGuard();
  const unread = instructions.filter(({ acknowledged }) => !acknowledged).length;
  useTellOfEnd(run);
  const tab = (title: TextKey, glyph: GlyphName, badge?: string | number): BottomTabNavigationOptions => ({
    title: t(title),
    tabBarBadge: badge,
    tabBarIcon: ({ focused, color }) => <Icon glyph={glyph} size={focused ? 26 : 24} color={color} />,
  });
  const logbook = t('Incident log').length > LONGEST_LABEL ? 'Log' : 'Incident log';
  const spacing = bottom > 0 ? bottom : 8;
  const options: BottomTabNavigationOptions = {
    headerShown: false,
    animation: 'none',
    tabBarActiveTintColor: readable(PV_ACCENT, colors.tabBar),
    tabBarInactiveTintColor: readable(colors.tabInactive, colors.tabBar),
    // A long name takes the whole width of its tab, with the padding; a browser keeps to the given share.
    tabBarLabelStyle: {
      fontSize: LABEL_SIZE,
      fontWeight: '700',
      marginHorizontal: -5,
      maxWidth: '112%',
    },
    tabBarBadgeStyle: { backgroundColor: PV_ACCENT, color: TONES.white },
    tabBarStyle: {
      // Larger letters need a higher line.
      height: 62 + LABEL_SIZE * Math.max(0, fontScale - 1) + spacing,
      paddingTop: 6,
      paddingBottom: spacing,
      backgroundColor: colors.tabBar,
      borderTopColor: colors.tabBarBorder,
      borderTopWidth: StyleSheet.hairlineWidth,
    },
  };
  // A browser could not fetch them any more once the guard has left the network.
  useEffect(() => {
    for (const entry of Object.values(guardRoutes)) loadScreen(entry).catch(() => {});
  }, []);

  return (
    <Look value={GUARD_LOOK}>
      <Tabs.Navigator screenOptions={(scene) => ({ ...options, sceneStyle: tabScene(scene) })}>
        <Tabs.Screen name="GuardHome" component={GuardHomeScreen} options={tab('Home', PV_GLYPHS.shield)} />
        <Tabs.Screen
          name="GuardPatrols"
          component={GuardPatrolsScreen}
          options={tab('Patrol', PV_GLYPHS.patrol, run?.state === 'IN_PROGRESS' ? '●' : undefined)}
        />
        <Tabs.Screen
          name="GuardLogbook"
          component={GuardLogbookScreen}
          options={tab(logbook, PV_GLYPHS.logbook, unread || undefined)}
        />
        <Tabs.Screen name="GuardMore" component={GuardMoreScreen} options={tab('More', PV_GLYPHS.more)} />
      </Tabs.Navigator>
    </Look>
  );
}

/** Wherever in the application the guard is: the patrol that he walks is over, and it was not he who ended it. */
function useTellOfEnd(run: PatrolRun | null) {
  const t = useT();
  const isNews = run?.ended_elsewhere && !run.told_of_end;
  const tell = useEffectEvent(() => {
    Alert.alert(run?.template.name ?? '', t('The patrol was ended by the control centre, or on another phone.'));
    noteToldOfEnd();
  });
  useEffect(() => {
    if (isNews) tell();
  }, [isNews]);
}
