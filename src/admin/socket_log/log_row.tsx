import { StyleSheet, View } from 'react-native';

import { Text, TONES, useTones } from '@/kit';

import type { EntryKind, LogEntry } from './log';

const KINDS: Record<EntryKind, { label: string; color: string }> = {
  in: { label: '◀ RECV', color: TONES.green },
  out: { label: '▶ SEND', color: TONES.amber },
  err: { label: '✗ ERR', color: TONES.red },
  sys: { label: '• INFO', color: TONES.gray },
};

export function LogRow({ entry: { kind, text, time } }: { entry: LogEntry }) {
  const { ink } = useTones();
  const { color, label } = KINDS[kind];
  return (
    <View style={styles.entry}>
      <Text variant="tiny" weight="bold" color={ink(color)} style={styles.fixedWidth}>{`${time} ${label}`}</Text>
      <Text selectable variant="note" style={styles.fixedWidth}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  entry: { paddingHorizontal: 12, paddingVertical: 4 },
  fixedWidth: { fontFamily: 'monospace' },
});
