import { View } from 'react-native';

import { useT } from '@/core/i18n';
import { Button, fmtAmount, fmtDateTime, InfoRow, Pill, Sheet, TONES } from '@/kit';
import { Sign } from '@/kit/look/sign';

import type { AirtimeRefill } from '../../api/airtime/refills';
import { AIRTIME } from '../../kit';
import { linkLook, placeText, vehicleName } from '../look';

export function RefillSheet({ refill, onClose }: { refill: AirtimeRefill; onClose: () => void }) {
  const t = useT();
  const { amount, battv, last_prepaid_amount: last, retry } = refill;
  const link = linkLook(refill);
  return (
    <Sheet
      visible
      onClose={onClose}
      title={vehicleName(refill)}
      subtitle={refill.smsno || '—'}
      sign={<Sign glyph="deliveryroadtransporttransportationtruckvehic" color={AIRTIME.accent} />}
      mark={<Pill title={t(link.label)} color={link.color} filled />}
      footer={<Button title={t('Close')} variant="secondary" block onPress={onClose} />}
    >
      <View>
        <InfoRow label="Amount" value={fmtAmount(amount)} />
        <InfoRow label="Script" value={refill.script_name} />
        <InfoRow label="Carrier" value={refill.carrier} />
        <InfoRow label="Date" value={fmtDateTime(refill.date)} />
        <InfoRow label="Retries" value={retry} color={retry > 1 ? TONES.red : undefined} />
        <InfoRow label="USSD" value={refill.ussd} selectable />
        <InfoRow label="Last refill" value={fmtDateTime(refill.last_prepaid)} />
        <InfoRow label="Last amount" value={last ? fmtAmount(last) : '—'} />
        <InfoRow label="Reply¦what was answered" value={refill.sms} whole />
        <InfoRow label="Location" value={placeText(refill)} whole />
        {battv !== 0 && <InfoRow label="Battery" value={fmtAmount(battv, { decimals: 1, unit: 'V' })} />}
      </View>
    </Sheet>
  );
}
