import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { useTones } from '@/kit';

interface SectionProps {
  icon: string;
  /** An English text. */
  title: string;
  accent?: string;
  children?: ReactNode;
}

export function Section({ icon, title, accent, children }: SectionProps) {
  const { colors } = useTones();
  return (
    <View style={[styles.section, { backgroundColor: colors.surface }]}>
      <SectionTitle icon={icon} title={title} accent={accent} />
      {children}
    </View>
  );
}

function SectionTitle({ icon, title, accent }: Omit<SectionProps, 'children'>) {
  const t = useT();
  const { colors, tint } = useTones(accent);
  return (
    <View style={styles.title}>
      <Icon name={icon} size={15} color={tint} />
      <Text accessibilityRole="header" style={[styles.titleText, { color: accent ? tint : colors.text }]}>
        {t(title)}
      </Text>
    </View>
  );
}

interface RowProps {
  label: string;
  value: string | number;
  accent?: string;
  /** For figures that are compared digit by digit. */
  isFixedWidth?: boolean;
}

export function Row({ label, value, accent, isFixedWidth }: RowProps) {
  const t = useT();
  const { colors, quiet, ink } = useTones();
  return (
    <View style={styles.row}>
      <Text style={[styles.label, { color: quiet }]}>{t(label)}</Text>
      <Text
        selectable
        numberOfLines={2}
        style={[styles.value, { color: accent ? ink(accent) : colors.text }, isFixedWidth && styles.fixedWidth]}
      >
        {value}
      </Text>
    </View>
  );
}

/** A figure that stands out. */
export function KPI({ icon, label, value }: { icon: string; label: string; value: string }) {
  const t = useT();
  const { colors, quiet } = useTones();
  return (
    <View style={styles.figure}>
      <Icon name={icon} size={18} color={quiet} />
      <View style={styles.figureTexts}>
        <Text numberOfLines={1} style={[styles.figureLabel, { color: quiet }]}>
          {t(label)}
        </Text>
        <Text numberOfLines={1} style={[styles.figureValue, { color: colors.text }]}>
          {value}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 2, padding: 12, borderRadius: 12 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 4 },
  titleText: { fontSize: 14, fontWeight: 'bold' },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 16, minHeight: 28, paddingVertical: 5 },
  label: { flexShrink: 0, maxWidth: '45%', fontSize: 13 },
  value: { flex: 1, fontSize: 13, fontWeight: '600', textAlign: 'right' },
  fixedWidth: { fontFamily: 'monospace', fontWeight: 'normal' },
  figure: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  figureTexts: { flexShrink: 1 },
  figureLabel: { fontSize: 11 },
  figureValue: { fontSize: 14, fontWeight: 'bold', fontVariant: ['tabular-nums'] },
});
