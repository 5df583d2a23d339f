import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { TripRow } from '@/fleet/api/history';
import { Fact, Text, TEXT_SIZES, TONES, useTones } from '@/kit';

import { HISTORY_COLORS } from '../kit';
import { formatMinutes } from '../shared/format';
import { Place } from '../shared/place';
import { momentText } from './trip_texts';

interface TripCardProps {
  trip: TripRow;
  position: number;
  /** The page holds several days. */
  withDay: boolean;
  onPress: () => void;
}

export function TripCard({ trip, position, withDay, onPress }: TripCardProps) {
  const t = useT();
  const { colors, ink } = useTones();
  const { startDate, stopDate, startLoc, stopLoc, dist, elapRun, elapStp, maxSpeed, avgSpeed, driverName } = trip;
  const times = `${momentText(startDate, withDay)} → ${momentText(stopDate, withDay)}`;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${t('Trip')} ${position + 1}, ${times}, ${dist.toFixed(1)} km`}
      onPress={onPress}
      style={({ pressed }) => [
        styles.card,
        { backgroundColor: pressed ? colors.surfaceSecondary : colors.surface, borderColor: colors.border },
      ]}
    >
      <View style={styles.top}>
        <View style={styles.badge}>
          <Text maxFontSizeMultiplier={1.2} variant="small" weight="bold" color={ink(HISTORY_COLORS.distance)}>
            {position + 1}
          </Text>
        </View>
        <View style={styles.middle}>
          <Text weight="bold" style={styles.times}>
            {times}
          </Text>
          <Place raw={trip.starLoc || startLoc} style={styles.place} />
        </View>
        <View style={styles.figures}>
          <Text weight="heavy" color={ink(HISTORY_COLORS.distance)} style={styles.distance}>
            {dist.toFixed(1)} km
          </Text>
          <Text variant="caption" tone="quiet" style={styles.duration}>
            {formatMinutes(elapRun)}
          </Text>
        </View>
      </View>
      <View style={styles.facts}>
        <Fact glyph="maxspeed_summary" glyphColor={TONES.green} text={`${Math.round(maxSpeed)} km/h max`} />
        <Fact glyph="speedometer" glyphColor={TONES.blue} text={`${Math.round(avgSpeed)} km/h moy`} />
        {elapStp > 1 && <Fact glyph="clock" glyphColor={TONES.amber} text={`${formatMinutes(elapStp)} ${t('Stop')}`} />}
        {driverName && driverName !== '?' ? <Fact glyph="user" text={driverName} /> : null}
      </View>
      <View style={[styles.footer, { borderTopColor: colors.divider }]}>
        <Text tone="quiet">→ </Text>
        <Place raw={stopLoc} style={styles.place} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    marginHorizontal: 12,
    marginTop: 10,
    padding: 12,
    gap: 8,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: 14,
  },
  top: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  badge: {
    minWidth: 30,
    height: 30,
    paddingHorizontal: 4,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: `${HISTORY_COLORS.distance}20`,
  },
  middle: { flex: 1, minWidth: 0, gap: 2 },
  times: { fontVariant: ['tabular-nums'] },
  place: { flexShrink: 1, fontSize: TEXT_SIZES.caption },
  figures: { alignItems: 'flex-end', gap: 2 },
  distance: { fontVariant: ['tabular-nums'] },
  duration: { fontVariant: ['tabular-nums'] },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 14, rowGap: 4 },
  footer: { flexDirection: 'row', alignItems: 'center', paddingTop: 8, borderTopWidth: StyleSheet.hairlineWidth },
});
