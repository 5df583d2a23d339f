import { Pressable, StyleSheet, View } from 'react-native';

import { Icon } from '@/core/theme/icon';

import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { StatusDot } from './marks';

interface VehicleCardProps {
  tag: string;
  speed?: number;
  driver?: string;
  lastUpdate?: string;
  connected?: boolean;
  alert?: boolean;
  onPress?: () => void;
}

export function VehicleCard({
  tag,
  speed = 0,
  driver,
  lastUpdate,
  connected = false,
  alert = false,
  onPress,
}: VehicleCardProps) {
  const { colors, quiet } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, { borderBottomColor: colors.divider }, pressed && styles.pressed]}
    >
      <View>
        <Icon name="deliveryroadtransporttransportationtruckvehic" size={24} color={colors.icon} />
        <View style={styles.status}>
          <StatusDot size={8} status={alert ? 'alert' : connected ? 'online' : 'offline'} pulse={connected && !alert} />
        </View>
      </View>
      <View style={styles.middle}>
        <Text numberOfLines={1} variant="large" weight="bold">
          {tag}
        </Text>
        <Text numberOfLines={1} variant="caption" tone="quiet">
          {driver || 'Pas de conducteur'}
        </Text>
      </View>
      <View style={styles.right}>
        <Text weight="semibold" color={speed > 0 ? colors.text : quiet}>
          {speed > 0 ? `${speed} km/h` : 'Arret'}
        </Text>
        {lastUpdate ? (
          <Text variant="caption" tone="quiet">
            {lastUpdate}
          </Text>
        ) : null}
      </View>
      <Icon name="arrow-right1" size={14} color={colors.textTertiary} />
    </Pressable>
  );
}

/** Glyph and colour of each type of alert. */
const ALERT_LOOKS = {
  overspeed: ['speeding_details', '#c0392b'],
  impact: ['car_crash', '#9B59B6'],
  zone: ['map-zone', '#3498db'],
  dms: ['driver', '#ff8000'],
  sos: ['problems_alert', '#d70000'],
  fuel: ['fuelpump', '#27ae60'],
  other: ['school_bell', '#f5b80c'],
} as const;

interface AlertCardProps {
  /** A key of ALERT_LOOKS; any other type looks like "other". */
  type: string;
  title: string;
  vehicleTag?: string;
  time?: string;
  description?: string;
  read?: boolean;
  onPress?: () => void;
}

export function AlertCard({ type, title, vehicleTag, time, description, read = false, onPress }: AlertCardProps) {
  const { colors } = useTones();
  const [glyph, color] = ALERT_LOOKS[Object.hasOwn(ALERT_LOOKS, type) ? (type as keyof typeof ALERT_LOOKS) : 'other'];
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, { borderBottomColor: colors.divider }, pressed && styles.pressed]}
    >
      <View style={[styles.circle, { backgroundColor: `${color}22` }]}>
        <Icon name={glyph} size={20} color={color} />
      </View>
      <View style={styles.middle}>
        <View style={styles.line}>
          <Text numberOfLines={1} style={[styles.title, { fontWeight: read ? 'normal' : 'bold' }]}>
            {title}
          </Text>
          {time ? (
            <Text variant="caption" tone="quiet">
              {time}
            </Text>
          ) : null}
        </View>
        {vehicleTag ? (
          <Text variant="caption" tone="quiet">
            {vehicleTag}
          </Text>
        ) : null}
        {description ? (
          <Text numberOfLines={1} variant="caption" tone="quiet">
            {description}
          </Text>
        ) : null}
      </View>
      {!read && <View style={[styles.unread, { backgroundColor: colors.primary }]} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 60,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  pressed: { opacity: 0.6 },
  status: { position: 'absolute', right: -3, bottom: -3 },
  middle: { flex: 1, minWidth: 0, gap: 2 },
  right: { alignItems: 'flex-end', gap: 2 },
  circle: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1 },
  unread: { width: 8, height: 8, borderRadius: 4 },
});
