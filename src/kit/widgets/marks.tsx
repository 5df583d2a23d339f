import { Image, StyleSheet, View } from 'react-native';

import { useColors } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';

import { readable } from '../look/ink';
import { Text } from '../look/text';

interface BadgeProps {
  count?: number;
  color?: string;
  size?: 'md' | 'sm';
  /** A plain dot without a number. */
  dot?: boolean;
}

export function Badge({ count = 0, color, size = 'md', dot = false }: BadgeProps) {
  const colors = useColors();
  const backgroundColor = readable(color ?? colors.danger, TONES.white);
  if (dot) return <View style={[styles.dot, { backgroundColor }]} />;
  if (!(count > 0)) return null;
  const side = size === 'sm' ? 16 : 20;
  return (
    <View style={[styles.badge, { backgroundColor, minWidth: side, height: side, borderRadius: side / 2 }]}>
      <Text allowFontScaling={false} weight="bold" tone="white" style={{ fontSize: size === 'sm' ? 9 : 11 }}>
        {count > 99 ? '99+' : count}
      </Text>
    </View>
  );
}

export type VehicleStatus = 'online' | 'offline' | 'alert' | 'idle';

/** What it means is said by the row around it. */
export function StatusDot({
  status,
  size = 10,
  pulse = false,
}: {
  status: VehicleStatus;
  size?: number;
  pulse?: boolean;
}) {
  const backgroundColor = useColors()[status];
  const circle = (across: number) => ({ width: across, height: across, borderRadius: across / 2, backgroundColor });
  return (
    <View style={[styles.center, { width: size, height: size }]}>
      {pulse && status === 'online' && <View style={[styles.halo, circle(size * 2)]} />}
      <View style={circle(size)} />
    </View>
  );
}

interface AvatarProps {
  name?: string;
  /** Address of a picture, shown in place of the initials. */
  uri?: string;
  size?: number;
  color?: string;
}

export function Avatar({ name, uri, size = 40, color }: AvatarProps) {
  const colors = useColors();
  const circle = { width: size, height: size, borderRadius: size / 2 };
  if (uri) {
    return <Image accessibilityLabel={name} source={{ uri }} style={[circle, { backgroundColor: '#e5e7eb' }]} />;
  }
  return (
    <View style={[styles.center, circle, { backgroundColor: readable(color ?? colors.primary, TONES.white) }]}>
      <Text aria-hidden allowFontScaling={false} weight="bold" tone="white" style={{ fontSize: size * 0.38 }}>
        {initials(name)}
      </Text>
    </View>
  );
}

function initials(name: string | undefined) {
  const letters = (name || '?').split(' ').flatMap((part) => [...part].slice(0, 1));
  return letters.slice(0, 2).join('').toUpperCase() || '?';
}

export function Divider({ spacing = 0 }: { spacing?: number }) {
  return <View style={{ height: 0.5, marginVertical: spacing, backgroundColor: useColors().divider }} />;
}

const styles = StyleSheet.create({
  dot: { width: 8, height: 8, borderRadius: 4 },
  badge: { alignItems: 'center', justifyContent: 'center', paddingHorizontal: 5 },
  center: { alignItems: 'center', justifyContent: 'center' },
  halo: { position: 'absolute', opacity: 0.25 },
});
