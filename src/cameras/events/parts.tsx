/*
 * Small pieces shared by the event card and the event sheet, which differ only in the size or text
 * variant they pass.
 */
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/theme/icon';
import { Text, TONES, useTones } from '@/kit';

import type { EventMeta } from './rules';

/** A category's pictogram on a tint of its colour. */
export function CategoryTile({ icon, color, size }: EventMeta & { size: number }) {
  const { ink } = useTones();
  // The tint appends an alpha of hex 15, about 8%, so `color` must be a hash sign and six digits.
  // A 44 tile gets a 24 icon, a 52 tile a 29 one.
  return (
    <View style={[styles.tile, { width: size, height: size, backgroundColor: `${color}15` }]}>
      <Icon name={icon} size={Math.round(size * 0.55)} color={ink(color)} />
    </View>
  );
}

/** Nothing for a vehicle that stood. */
export function Speed({ kmh, variant }: { kmh: number; variant: 'caption' | 'small' }) {
  const { ink } = useTones();
  // A negative speed is dropped like zero.
  if (kmh <= 0) return null;
  return <Text variant={variant} weight="bold" color={ink(TONES.red)}>{`${Math.round(kmh)} km/h`}</Text>;
}

const styles = StyleSheet.create({
  tile: { borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
});
