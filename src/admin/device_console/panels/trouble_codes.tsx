import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, Fact, Text } from '@/kit';

import { alarmMeta, SEVERITY_COLORS } from '../alarm_codes';
import { DK } from '../palette';
import type { Happening } from '../use_happenings';

const SHOWN = 12;

export function TroubleCodes({ happenings }: { happenings: readonly Happening[] }) {
  const t = useT();
  return (
    <Block
      title={t('Trouble codes & events')}
      sign={{ glyph: 'warning', color: DK.border }}
      pill={happenings.length ? { title: String(happenings.length), color: DK.red } : undefined}
    >
      {happenings.length === 0 ? (
        <Text variant="caption" tone="quiet">
          {t('No event received yet')}
        </Text>
      ) : (
        happenings.slice(0, SHOWN).map((happening) => <Row {...happening} key={happening.key} />)
      )}
    </Block>
  );
}

function Row({ code, date }: Happening) {
  const { label, severity, glyph } = alarmMeta(code);
  const color = SEVERITY_COLORS[severity];
  return (
    <View style={styles.row}>
      <Fact small bold glyph={glyph} text={code} color={color} tint={color} />
      <Text numberOfLines={1} variant="small" style={styles.label}>
        {label}
      </Text>
      <Text numberOfLines={1} variant="note" tone="quiet">
        {date}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  label: { flex: 1, minWidth: 0 },
});
