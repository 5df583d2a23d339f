import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import {
  Block,
  Button,
  CardText,
  fmtAmount,
  fmtDateTime,
  InfoRow,
  OverlayScreen,
  Panel,
  SaveBar,
  Text,
  UI_GLYPHS,
  useTones,
} from '@/kit';

import type { AirtimeRefill } from '../../api/airtime/refills';
import { placeText, statusLook, vehicleName } from '../look';

interface RefillDetailProps {
  refill: AirtimeRefill;
  /** Another change of the queue is under way. */
  busy: boolean;
  onRecord: () => void;
  onRemove: () => void;
  onClose: () => void;
}

/** All that it takes to dial a refill's code, and what to do after that. */
export function RefillDetail({ refill, busy, onRecord, onRemove, onClose }: RefillDetailProps) {
  const t = useT();
  const { error } = useTones();
  const { amount, carrier, ussd, sms } = refill;
  const facts = [
    { label: 'Status', value: t(statusLook(refill).label) },
    { label: 'SIM', value: refill.smsno },
    { label: 'Carrier', value: carrier },
    { label: 'Script', value: refill.script_name },
    { label: 'Amount', value: fmtAmount(amount, { decimals: [0, 2] }) },
    { label: 'Queued on', value: refill.date && fmtDateTime(refill.date) },
    { label: 'Last connection', value: refill.last_connect && fmtDateTime(refill.last_connect) },
    { label: 'Location', value: placeText(refill) },
  ] as const;
  return (
    <OverlayScreen
      title={vehicleName(refill)}
      subtitle={[fmtAmount(amount), carrier].filter(Boolean).join(' · ')}
      onClose={onClose}
      footer={<SaveBar title={t('Record result')} glyph={UI_GLYPHS.check} disabled={busy} onPress={onRecord} />}
    >
      <Panel style={styles.facts}>
        {facts.map((fact) => (fact.value ? <InfoRow key={fact.label} {...fact} whole selectable /> : null))}
      </Panel>
      {ussd ? (
        <Block title={t('USSD code to dial')}>
          <Text selectable variant="heading" weight="heavy">
            {ussd}
          </Text>
          <CardText lines={3}>
            {t('The code is sent by the ZEQ device from the operator desk — not from this screen.')}
          </CardText>
        </Block>
      ) : null}
      {sms ? (
        <Block title={t('Last reply')}>
          <Text selectable>{sms}</Text>
        </Block>
      ) : null}
      <Button
        title={t('Remove from the queue')}
        variant="secondary"
        icon={<Icon glyph={UI_GLYPHS.del} size={16} color={error} />}
        disabled={busy}
        onPress={onRemove}
      />
    </OverlayScreen>
  );
}

const styles = StyleSheet.create({ facts: { paddingHorizontal: 14, paddingVertical: 4 } });
