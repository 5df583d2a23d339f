import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useAuth } from '@/core/session/session';
import { useColors } from '@/core/theme/theme';
import { useInsets } from '@/kit/frame/insets';
import { Screen } from '@/kit/frame/screen';

import { Discover } from './discover';
import { displayName } from './feed_rules';
import { Greeting } from './greeting';
import { ModeSwitch } from './mode_switch';
import { RideBanners } from './ride_banners';
import { Shortcuts } from './shortcuts';
import { Suggestions } from './suggestions';
import { useHomeFeed } from './use_home_feed';
import { useTaxi } from './use_taxi';
import { useUserMode } from './user_mode';

/** The first tab: who is signed in, what the taxi service has for them, and the way to what they do every day. */
export function HomeScreen({ navigation }: ScreenProps<'Home'>) {
  const { user } = useAuth();
  const { effectiveMode } = useUserMode();
  const { feed, refreshing, refresh } = useHomeFeed();
  const goToTaxi = useTaxi();
  const { top } = useInsets();
  const backgroundColor = useColors().background;
  const suggestions = feed?.suggestions ?? [];
  const isMoving = useMoving([effectiveMode, !!(feed?.active_ride ?? feed?.last_ride_to_rate), !!suggestions.length]);
  if (!user) return null;
  return (
    <View style={[styles.window, { paddingTop: top, backgroundColor }]}>
      <Screen onRefresh={() => void refresh()} refreshing={refreshing}>
        <View style={styles.column}>
          <Greeting name={displayName(user, feed)} feed={feed} onOpenAccount={() => navigation.navigate('More')} />
          <View style={[styles.blocks, isMoving && styles.untouchable]}>
            <RideBanners feed={feed} onOpenTaxi={goToTaxi} />
            <Suggestions suggestions={suggestions} onOpenTaxi={goToTaxi} />
            <Shortcuts
              mode={effectiveMode}
              onOpenTab={(tab) => navigation.navigate(tab)}
              onOpenTaxi={() => void goToTaxi()}
            />
            {effectiveMode === 'public' && <Discover feed={feed} />}
          </View>
          <ModeSwitch />
        </View>
      </Screen>
    </View>
  );
}

const GLANCE = 350;

/**
 * True for a moment after blocks have come or gone. On a slow network they come while a finger is on its way to a
 * shortcut, and it must not open what has taken the shortcut's place.
 */
function useMoving(blocks: readonly unknown[]) {
  const layout = blocks.join();
  const [settled, setSettled] = useState(layout);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(layout), GLANCE);
    return () => clearTimeout(timer);
  }, [layout]);
  return settled !== layout;
}

const styles = StyleSheet.create({
  window: { flex: 1 },
  // On a wide window the square cards would fill it one by one.
  column: { width: '100%', maxWidth: 528, alignSelf: 'center', gap: 12 },
  blocks: { gap: 12 },
  untouchable: { pointerEvents: 'none' },
});
