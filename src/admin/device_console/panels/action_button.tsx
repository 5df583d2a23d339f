import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';
import { Button, SectionTitle } from '@/kit';

import { DK } from '../palette';

interface ActionButtonProps {
  title: string;
  glyph: Glyph;
  danger?: boolean;
  /** Just pressed; it can be pressed again. */
  busy?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/** One of two in a row. */
export function ActionButton({ title, glyph, danger, busy, disabled, onPress }: ActionButtonProps) {
  return (
    <Button
      title={title}
      variant="secondary"
      disabled={disabled}
      onPress={onPress}
      icon={<Icon glyph={glyph} size={15} color={danger ? DK.red : DK.neon} />}
      style={[styles.half, danger && styles.danger, busy && styles.busy]}
    />
  );
}

export function ActionGroup({ title, children }: { title?: TextKey; children: ReactNode }) {
  const t = useT();
  return (
    <View>
      {title && <SectionTitle title={t(title)} />}
      <View style={styles.buttons}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  half: { flexGrow: 1, flexBasis: '45%', paddingHorizontal: 8, backgroundColor: DK.panel2 },
  danger: { borderColor: DK.red },
  busy: { backgroundColor: DK.busy },
});
