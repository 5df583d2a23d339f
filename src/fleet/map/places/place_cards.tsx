import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { useColors } from '@/core/theme/theme';
import { useTones } from '@/kit';

import type { Geozone } from '../../api/geozones';
import type { Waypoint } from '../../api/waypoints';
import { Floating } from '../panels/floating';
import { zoneColor } from './geozone_shape';

const ZONE_TYPES: Readonly<Record<number, string | undefined>> = {
  2: 'Parking',
  3: 'Garage',
  4: 'Urban road',
  5: 'Interurban road',
};

export function GeozoneCard({ zone, onClose }: { zone: Geozone; onClose: () => void }) {
  const t = useT();
  const { quiet, ink } = useTones();
  const limit = ink('#ef4444');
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
          <Text style={[styles.small, { color: limit }]}>{`${zone.max_speed} km/h`}</Text>
        </View>
      )}
      <Text style={[styles.small, { color: quiet }]}>{t(ZONE_TYPES[zone.type] ?? 'Zone')}</Text>
    </PlaceCard>
  );
}

export function WaypointCard({ point, onClose }: { point: Waypoint; onClose: () => void }) {
  const t = useT();
  const { quiet } = useTones();
  return (
    <PlaceCard
      mark={<Icon name="new_seo" size={16} color="#f59e0b" />}
      name={point.name}
      detail={`${point.latitude.toFixed(6)}, ${point.longitude.toFixed(6)}`}
      onClose={onClose}
    >
      {point.priv === 1 && <Text style={[styles.small, { color: quiet }]}>{t('Private')}</Text>}
      <Text style={[styles.small, { color: quiet }]}>WayPoint</Text>
    </PlaceCard>
  );
}

interface PlaceCardProps {
  mark: ReactNode;
  name: string;
  detail?: string;
  onClose: () => void;
  children: ReactNode;
}

function PlaceCard({ mark, name, detail, onClose, children }: PlaceCardProps) {
  const t = useT();
  const colors = useColors();
  const { quiet } = useTones();
  return (
    <Floating style={styles.card}>
      <View style={styles.head}>
        {mark}
        <Text numberOfLines={1} accessibilityRole="header" style={[styles.name, { color: colors.text }]}>
          {name}
        </Text>
        <Pressable accessibilityRole="button" accessibilityLabel={t('Close')} onPress={onClose} style={styles.close}>
          <Text allowFontScaling={false} style={{ color: quiet, fontSize: 16 }}>
            ✕
          </Text>
        </Pressable>
      </View>
      {detail ? (
        <Text numberOfLines={1} style={[styles.detail, { color: quiet }]}>
          {detail}
        </Text>
      ) : null}
      <View style={styles.facts}>{children}</View>
    </Floating>
  );
}

const styles = StyleSheet.create({
  card: { alignSelf: 'stretch', marginHorizontal: 6, paddingLeft: 14, paddingBottom: 12 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  name: { flex: 1, fontSize: 15, fontWeight: '700' },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  detail: { marginTop: -4, marginBottom: 4, paddingRight: 14, fontSize: 12 },
  facts: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  limit: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  small: { fontSize: 12, fontWeight: '600' },
});
