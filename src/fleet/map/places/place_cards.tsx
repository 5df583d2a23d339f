/*
 * Draws the cards for a pressed geozone or waypoint. Each of the two exported cards turns its
 * record into a mark, a name, a line of detail and a few short facts, and hands these to one
 * private card that does the layout. Nothing is held here: the record comes in from the parent,
 * and the close button only calls back.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Text, TONES, useTones } from '@/kit';

import type { Geozone } from '../../api/geozones';
import type { Waypoint } from '../../api/waypoints';
import { zoneColor } from '../../shared/geozone_shape';
import { geozoneTypeLabel } from '../../shared/geozone_types';
import { Floating } from '../panels/floating';

/**
 * The speed limit appears only when max_speed is above 0, so a zone with 0 shows just its type.
 * The dot takes the zone's own colour through zoneColor, the same function the map layer uses for
 * the outline, so card and shape match.
 */
export function GeozoneCard({ zone, onClose }: { zone: Geozone; onClose: () => void }) {
  const t = useT();
  const { ink } = useTones();
  const limit = ink(TONES.red);
  return (
    <PlaceCard
      mark={<View style={[styles.dot, { backgroundColor: zoneColor(zone.color) }]} />}
      name={zone.name}
      detail={zone.groupName}
      onClose={onClose}
    >
      {zone.max_speed > 0 && (
        <View style={styles.limit}>
          <Icon name="speedometer" size={14} color={limit} />
          <Text variant="caption" weight="semibold" color={limit}>{`${zone.max_speed} km/h`}</Text>
        </View>
      )}
      <Text variant="caption" weight="semibold" tone="quiet">
        {t(geozoneTypeLabel(zone.type))}
      </Text>
    </PlaceCard>
  );
}

/**
 * Both coordinates are written with six decimals, so 48.1 becomes "48.100000"; they must be
 * numbers, as toFixed is called on them directly. "Private" appears only when priv is exactly 1.
 */
export function WaypointCard({ point, onClose }: { point: Waypoint; onClose: () => void }) {
  const t = useT();
  return (
    <PlaceCard
      mark={<Icon name="new_seo" size={16} color={TONES.amber} />}
      name={point.name}
      detail={`${point.latitude.toFixed(6)}, ${point.longitude.toFixed(6)}`}
      onClose={onClose}
    >
      {point.priv === 1 && (
        <Text variant="caption" weight="semibold" tone="quiet">
          {t('Private')}
        </Text>
      )}
      <Text variant="caption" weight="semibold" tone="quiet">
        WayPoint
      </Text>
    </PlaceCard>
  );
}

interface PlaceCardProps {
  mark: ReactNode;
  name: string;
  /**
   * Undefined and an empty string both leave the line out.
   */
  detail?: string;
  onClose: () => void;
  /**
   * The facts, set side by side in the bottom row.
   */
  children: ReactNode;
}

/**
 * The name takes the free width and is cut to one line, which keeps the close button at the right
 * edge however long the name is. The button carries a translated label because its only content is
 * a sign.
 */
function PlaceCard({ mark, name, detail, onClose, children }: PlaceCardProps) {
  const t = useT();
  return (
    <Floating style={styles.card}>
      <View style={styles.head}>
        {mark}
        <Text numberOfLines={1} accessibilityRole="header" variant="large" weight="bold" style={styles.name}>
          {name}
        </Text>
        <Pressable accessibilityRole="button" accessibilityLabel={t('Close')} onPress={onClose} style={styles.close}>
          <Text allowFontScaling={false} variant="title" tone="quiet">
            ✕
          </Text>
        </Pressable>
      </View>
      {detail ? (
        <Text numberOfLines={1} variant="caption" tone="quiet" style={styles.detail}>
          {detail}
        </Text>
      ) : null}
      <View style={styles.facts}>{children}</View>
    </Floating>
  );
}

/**
 * The card has no padding on the right, so that the 44 wide close button can reach the edge; the
 * detail line therefore brings its own 14. That button also makes the head taller than the name,
 * and the detail's negative top margin takes back 4 of the gap.
 */
const styles = StyleSheet.create({
  card: { alignSelf: 'stretch', marginHorizontal: 6, paddingLeft: 14, paddingBottom: 12 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  name: { flex: 1 },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  detail: { marginTop: -4, marginBottom: 4, paddingRight: 14 },
  facts: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  limit: { flexDirection: 'row', alignItems: 'center', gap: 5 },
});
