import { Pressable, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { CardText, CheckMark, fmtAmount, Pill, Pills, RecordCard, Text, useTones } from '@/kit';

import type { AirtimeRefill } from '../../api/airtime/refills';
import { linkLook, SCRIPT_COLOR, statusLook, vehicleName } from '../look';

interface RefillCardProps {
  refill: AirtimeRefill;
  isSelected: boolean;
  onToggle: (refill: AirtimeRefill) => void;
  onOpen: (refill: AirtimeRefill) => void;
}

/** One refill of the queue. It can be selected, to tell of several at once what came of them. */
export function RefillCard({ refill, isSelected, onToggle, onOpen }: RefillCardProps) {
  const t = useT();
  const { fill } = useTones();
  const { smsno, carrier, amount, script_name, ussd } = refill;
  const [status, link] = [statusLook(refill), linkLook(refill)];
  const toggle = () => onToggle(refill);
  return (
    <RecordCard
      title={vehicleName(refill)}
      subtitle={[smsno, carrier].filter(Boolean).join(' · ') || '—'}
      marks={
        <Text weight="bold" style={styles.amount}>
          {fmtAmount(amount)}
        </Text>
      }
      edge={isSelected ? fill : undefined}
      onPress={() => onOpen(refill)}
      onLongPress={toggle}
      aside={
        <Pressable
          role="checkbox"
          accessibilityLabel={`${t('Select')}: ${vehicleName(refill)}`}
          aria-checked={isSelected}
          onPress={toggle}
          style={styles.box}
        >
          <CheckMark checked={isSelected} />
        </Pressable>
      }
    >
      <Pills>
        <Pill title={t(status.label)} color={status.color} />
        {script_name ? <Pill title={script_name} color={SCRIPT_COLOR} /> : null}
        <Pill title={t(link.label)} color={link.color} />
      </Pills>
      {ussd ? <CardText lines={1}>{ussd}</CardText> : null}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  amount: { fontVariant: ['tabular-nums'] },
  box: { width: 48, alignItems: 'center', justifyContent: 'center' },
});
