import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/theme/icon';
import { Text, TONES, useTones } from '@/kit';

import type { AlarmLook } from './looks';

interface CountBadgeProps {
  count: number | string;
  color?: string;
  /** Of the number, for light colours; white without it. */
  ink?: string;
}

/** A number of alarms in full, where the kit's badge ends at 99. */
export function CountBadge({ count, color = TONES.red, ink }: CountBadgeProps) {
  const { fill } = useTones(color);
  return (
    <View style={[styles.badge, { backgroundColor: ink ? color : fill }]}>
      <Text
        maxFontSizeMultiplier={1.3}
        variant="caption"
        weight="bold"
        tone="white"
        style={[styles.count, ink ? { color: ink } : undefined]}
      >
        {count}
      </Text>
    </View>
  );
}

/** An alarm's icon on a tint of its colour. */
export function AlarmTile({ look, size = 44, square }: { look: AlarmLook; size?: number; square?: boolean }) {
  const { ink } = useTones();
  const shape = { width: size, height: size, borderRadius: square ? 12 : size / 2 };
  return (
    <View style={[styles.tile, shape, { backgroundColor: `${look.color}26` }]}>
      <Icon name={look.icon} size={size * 0.46} color={ink(look.color)} />
    </View>
  );
}

/** The drawing of a switch; what it says is said by the control that it stands in. */
export function SwitchMark({ on, color, size = 14 }: { on: boolean; color: string; size?: number }) {
  const { colors } = useTones();
  const knob = size - 4;
  return (
    <View
      style={[
        styles.track,
        { width: size * 1.85, height: size, borderRadius: size / 2 },
        { backgroundColor: on ? `${color}80` : colors.textTertiary, justifyContent: on ? 'flex-end' : 'flex-start' },
      ]}
    >
      <View style={{ width: knob, height: knob, borderRadius: knob / 2, backgroundColor: on ? color : '#cccccc' }} />
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    minWidth: 26,
    minHeight: 22,
    borderRadius: 11,
    paddingHorizontal: 7,
    alignItems: 'center',
    justifyContent: 'center',
  },
  count: { fontVariant: ['tabular-nums'] },
  tile: { alignItems: 'center', justifyContent: 'center' },
  track: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 2 },
});
