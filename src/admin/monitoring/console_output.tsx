import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { InDarkTheme } from '@/core/theme/theme';
import { Text, TONES } from '@/kit';
import { EndList } from '@/kit/conversation/end_list';

import type { AdminVehicle } from '../socket/types';
import { colorOfLine, consoleLines, type ConsoleLine } from './console_lines';
import { nameOf } from './devices';

interface ConsoleOutputProps {
  lines: readonly string[];
  /** Only what is said of it. */
  device: AdminVehicle | undefined;
}

/** A terminal: dark in both themes, its end in sight. */
export function ConsoleOutput({ lines, device }: ConsoleOutputProps) {
  const t = useT();
  return (
    <InDarkTheme>
      <View style={styles.output}>
        {device && (
          <Text variant="note" weight="semibold" color={TONES.amber} style={styles.banner}>
            {`${t('Filtered on')} ${nameOf(device)} (#${device.vindex})`}
          </Text>
        )}
        <EndList
          streams
          items={consoleLines(lines, device?.vindex)}
          renderItem={(line) => <Line line={line} />}
          empty={
            <Text variant="caption" tone="quiet" style={styles.empty}>
              {t(device ? 'No output for this device yet' : 'No output yet')}
            </Text>
          }
        />
      </View>
    </InDarkTheme>
  );
}

const Line = ({ line: { text } }: { line: ConsoleLine }) => (
  <Text selectable variant="caption" color={colorOfLine(text)} style={styles.line}>
    {text}
  </Text>
);

const styles = StyleSheet.create({
  output: { flex: 1, backgroundColor: '#0b1020' },
  banner: { paddingHorizontal: 12, paddingTop: 8 },
  line: { fontFamily: 'monospace', paddingHorizontal: 12, paddingVertical: 1 },
  empty: { textAlign: 'center', padding: 24 },
});
