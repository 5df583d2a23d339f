import { StyleSheet, View } from 'react-native';

import { useAuth } from '@/core/session';
import { useColors } from '@/core/theme';

import { Screen } from '../kit';
import { useInsets } from '../kit/insets';
import type { ScreenProps } from '../navigation';
import { useUserMode } from '../user_mode';
import { Discover } from './discover';
import { displayName } from './feed_rules';
import { Greeting } from './greeting';
import { ModeSwitch } from './mode_switch';
import { RideBanners } from './ride_banners';
import { Shortcuts } from './shortcuts';
import { Suggestions } from './suggestions';
import { useHomeFeed } from './use_home_feed';
import { useTaxi } from './use_taxi';

/** The first tab: who is signed in, what the taxi service has for them, and the way to what they do every day. */
export function HomeScreen({ navigation }: ScreenProps<'Home'>) {
  const { user } = useAuth();
  const { effectiveMode } = useUserMode();
  const { feed, refreshing, refresh } = useHomeFeed();
  const goToTaxi = useTaxi();
  const { top } = useInsets();
  const backgroundColor = useColors().background;
  if (!user) return null;
  return (
    <View style={[styles.window, { paddingTop: top, backgroundColor }]}>
      <Screen onRefresh={() => void refresh()} refreshing={refreshing} style={styles.page}>
        <Greeting name={displayName(user, feed)} feed={feed} onOpenAccount={() => navigation.navigate('More')} />
        <RideBanners feed={feed} onOpenTaxi={goToTaxi} />
        <Suggestions suggestions={feed?.suggestions ?? []} onOpenTaxi={goToTaxi} />
        <Shortcuts
          mode={effectiveMode}
          onOpenTab={(tab) => navigation.navigate(tab)}
          onOpenTaxi={() => void goToTaxi()}
        />
        {effectiveMode === 'public' && <Discover feed={feed} />}
        <ModeSwitch />
      </Screen>
    </View>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1 },
  // On a wide window the square cards would fill it one by one.
  page: { width: '100%', maxWidth: 560, alignSelf: 'center' },
});
