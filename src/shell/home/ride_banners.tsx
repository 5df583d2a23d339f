import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { HomeFeed } from '@/core/taxi/taxi_api';
import { Icon } from '@/core/theme/icon';
import { useTones } from '@/kit/look/tones';

import type { TaxiOptions } from './taxi_app';

interface RideBannersProps {
  feed: HomeFeed | undefined;
  onOpenTaxi: (options?: TaxiOptions) => void;
}

/** The ride under way, or else the last one to rate. */
export function RideBanners({ feed, onOpenTaxi }: RideBannersProps) {
  const t = useT();
  const { colors, fill, quiet } = useTones();
  if (feed?.active_ride) {
    const { status_label: status, dropoff_address: goal } = feed.active_ride;
    return (
      <Banner color={fill} onPress={() => onOpenTaxi()}>
        <Icon name="car_search" size={26} color="#ffffff" />
        <View style={styles.texts}>
          <Text style={[styles.title, styles.white]}>{status}</Text>
          <Text numberOfLines={1} style={[styles.detail, styles.white]}>{`→ ${goal || t('On the way')}`}</Text>
        </View>
        <Text aria-hidden style={[styles.arrow, styles.white]}>
          →
        </Text>
      </Banner>
    );
  }
  if (feed?.last_ride_to_rate) {
    const { id } = feed.last_ride_to_rate;
    return (
      <Banner color={colors.surface} onPress={() => onOpenTaxi({ screen: 'ride', rideId: id })}>
        <Text aria-hidden style={styles.star}>
          ⭐
        </Text>
        <View style={styles.texts}>
          <Text style={[styles.title, { color: colors.text }]}>{t('Rate your last ride')}</Text>
          <Text style={[styles.detail, { color: quiet }]}>{t('Help us improve the service')}</Text>
        </View>
      </Banner>
    );
  }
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

const styles = StyleSheet.create({
  banner: { flexDirection: 'row', alignItems: 'center', gap: 14, padding: 16, borderRadius: 18 },
  pressed: { opacity: 0.85 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  title: { fontSize: 16, fontWeight: '700' },
  detail: { fontSize: 13 },
  white: { color: '#ffffff' },
  arrow: { fontSize: 22 },
  star: { fontSize: 24 },
});
