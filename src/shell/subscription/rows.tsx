import { Pressable, StyleSheet, Text, View } from 'react-native';

import type { glyphMap } from '@/core/theme/glyph_map';
import { Icon } from '@/core/theme/icon';
import type { ThemeColors } from '@/core/theme/theme';
import { Chevron, useTones } from '@/kit';

interface RowProps {
  label: string;
  value: string;
  colors: ThemeColors;
}

/** One line of what is known about the account. */
export function Row({ label, value, colors }: RowProps) {
  const { quiet } = useTones();
  return (
    <View accessible style={[styles.row, { borderBottomColor: colors.divider }]}>
      <Text style={[styles.label, { color: quiet }]}>{label}</Text>
      <Text numberOfLines={1} style={[styles.value, { color: colors.text }]}>
        {value}
      </Text>
    </View>
  );
}

interface ActionRowProps {
  label: string;
  sub: string;
  icon: keyof typeof glyphMap;
  onPress: () => void;
  colors: ThemeColors;
  last?: boolean;
}

export function ActionRow({ label, sub, icon, onPress, colors, last = false }: ActionRowProps) {
  const { quiet, tint } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [
        styles.action,
        !last && { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.divider },
        pressed && { backgroundColor: colors.surfaceSecondary },
      ]}
    >
      <View style={[styles.circle, { backgroundColor: `${colors.primary}22` }]}>
        <Icon name={icon} size={18} color={tint} />
      </View>
      <View style={styles.texts}>
        <Text style={[styles.title, { color: colors.text }]}>{label}</Text>
        <Text numberOfLines={1} style={[styles.sub, { color: quiet }]}>
          {sub}
        </Text>
      </View>
      <Chevron />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    minHeight: 48,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  label: { flexShrink: 1, fontSize: 14 },
  value: { maxWidth: '60%', fontSize: 14, fontWeight: '600' },
  action: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 64,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  circle: { width: 38, height: 38, borderRadius: 19, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  title: { fontSize: 15, fontWeight: '600' },
  sub: { fontSize: 12 },
});
