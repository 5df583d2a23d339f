import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';
import { Card, Chevron, Text, UI_GLYPHS, useTones } from '@/kit';

import { HISTORY_COLORS } from '../kit';

export function Section({ glyph, title, children }: { glyph: Glyph; title: TextKey; children: ReactNode }) {
  const t = useT();
  const { tint } = useTones(HISTORY_COLORS.settings);
  return (
    <View style={styles.section}>
      <View style={styles.heading}>
        <Icon glyph={glyph} size={14} color={tint} />
        <Text accessibilityRole="header" variant="caption" weight="bold" tone="quiet" style={styles.headingText}>
          {t(title)}
        </Text>
      </View>
      <Card style={styles.card}>{children}</Card>
    </View>
  );
}

export function Warning({ text }: { text: TextKey }) {
  const t = useT();
  const { colors, ink } = useTones();
  const color = ink('#a16207');
  return (
    <View
      accessibilityLiveRegion="polite"
      style={[styles.warning, { backgroundColor: colors.warningLight, borderColor: `${color}66` }]}
    >
      <Icon glyph={UI_GLYPHS.warning} size={14} color={color} />
      <Text variant="small" color={color} style={styles.warningText}>
        {t(text)}
      </Text>
    </View>
  );
}

/** Leads to what the tracker itself is set to. */
export function TrackerLink({ onPress }: { onPress: () => void }) {
  const t = useT();
  const { tint } = useTones(HISTORY_COLORS.settings);
  return (
    <Pressable accessibilityRole="link" onPress={onPress} style={({ pressed }) => pressed && styles.pressed}>
      <Card style={styles.link}>
        <View style={[styles.square, { backgroundColor: `${tint}1f` }]}>
          <Icon glyph="cog" size={18} color={tint} />
        </View>
        <View style={styles.linkTexts}>
          <Text weight="bold">{t('Tracker setup')}</Text>
          <Text variant="caption" tone="quiet">
            {t('APN, inputs/outputs, camera')}
          </Text>
        </View>
        <Chevron />
      </Card>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  section: { gap: 8 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 4 },
  headingText: { textTransform: 'uppercase', letterSpacing: 0.4 },
  card: { gap: 14 },
  warning: { flexDirection: 'row', alignItems: 'center', gap: 10, borderWidth: 1, borderRadius: 10, padding: 10 },
  warningText: { flex: 1, lineHeight: 18 },
  pressed: { opacity: 0.7 },
  link: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  square: { width: 40, height: 40, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  linkTexts: { flex: 1, minWidth: 0, gap: 2 },
});
