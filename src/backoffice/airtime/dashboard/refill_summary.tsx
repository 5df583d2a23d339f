import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { fmtAmount, fmtDateTime, Pill, Pills, RecordCard, Text, TONES } from '@/kit';

import type { AirtimeRefill } from '../../api/airtime/refills';
import { REFILL_GLYPH, SCRIPT_COLOR, vehicleName } from '../look';

interface RefillSummaryProps {
  refill: AirtimeRefill;
  /** Of the list that it stands in. */
  color: string;
  onPress: () => void;
}

export function RefillSummary({ refill, color, onPress }: RefillSummaryProps) {
  const t = useT();
  const { smsno, carrier, amount, script_name, retry, date } = refill;
  return (
    <RecordCard
      title={vehicleName(refill)}
      subtitle={[smsno || '—', carrier].filter(Boolean).join(' · ')}
      sign={{ glyph: REFILL_GLYPH, color }}
      marks={<Text weight="bold">{fmtAmount(amount)}</Text>}
      onPress={onPress}
    >
      <View style={styles.line}>
        <Pills>
          {script_name ? <Pill title={script_name} color={SCRIPT_COLOR} /> : null}
          {retry > 1 && <Pill title={`${t('Retries')} ${retry}`} color={TONES.red} filled />}
        </Pills>
        <Text variant="note" tone="quiet" style={styles.date}>
          {fmtDateTime(date)}
        </Text>
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap', gap: 8 },
  date: { marginLeft: 'auto' },
});
