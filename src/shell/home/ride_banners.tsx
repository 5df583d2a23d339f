/*
 * Shows at most one banner about a ride, chosen from the feed. A ride under way wins over one that
 * waits to be rated; with neither, or before the feed has come, nothing is drawn. Both cases share
 * `Banner` for the look and the press, and differ in colour, contents and the options handed to
 * `onOpenTaxi`.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { HomeFeed } from '@/core/taxi/taxi_api';
import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Text } from '@/kit/look/text';
import { useTones } from '@/kit/look/tones';

import type { TaxiOptions } from './taxi_app';

interface RideBannersProps {
  feed: HomeFeed | undefined;
  onOpenTaxi: (options?: TaxiOptions) => void;
}

/** The ride under way, or else the last one to rate. */
export function RideBanners({ feed, onOpenTaxi }: RideBannersProps) {
  const t = useT();
  const { colors, fill } = useTones();
  if (feed?.active_ride) {
    // The address is tested with `||` further down, so an empty one gives way to "On the way" just
    // as a missing one does.
    const { status_label: status, dropoff_address: goal } = feed.active_ride;
    // `Banner` passes its handler straight to `Pressable`, which calls it with the press event.
    // The wrapping function keeps that event from arriving as the taxi options.
    return (
      <Banner color={fill} onPress={() => onOpenTaxi()}>
        <Icon name="car_search" size={26} color={TONES.white} />
        <View style={styles.texts}>
          <Text variant="title" weight="bold" tone="white">
            {status}
          </Text>
          <Text numberOfLines={1} variant="small" tone="white">{`→ ${goal || t('On the way')}`}</Text>
        </View>
        <Text aria-hidden variant="figure" tone="white">
          →
        </Text>
      </Banner>
    );
  }
  if (feed?.last_ride_to_rate) {
    // Together with `screen: 'ride'` the id becomes part of the link's path: ride 42 is opened as
    // `ride/42`.
    const { id } = feed.last_ride_to_rate;
    return (
      <Banner color={colors.surface} onPress={() => onOpenTaxi({ screen: 'ride', rideId: id })}>
        <Text aria-hidden variant="bigFigure">
          ⭐
        </Text>
        <View style={styles.texts}>
          <Text variant="title" weight="bold">
            {t('Rate your last ride')}
          </Text>
          <Text variant="small" tone="quiet">
            {t('Help us improve the service')}
          </Text>
        </View>
      </Banner>
    );
  }
  // A null child takes no room, so the `gap` of the blocks around it leaves no hole.
  return null;
}

function Banner({ color, onPress, children }: { color: string; onPress: () => void; children: ReactNode }) {
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.banner, { backgroundColor: color }, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

/**
 * `flex: 1` with `minWidth: 0` lets the texts give way inside the row, so a long address is cut to
 * its one line instead of pushing the arrow out.
 */
const styles = StyleSheet.create({
  banner: { flexDirection: 'row', alignItems: 'center', gap: 14, padding: 16, borderRadius: 18 },
  pressed: { opacity: 0.85 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
