import { useT } from '@/core/i18n';
import { agreeToEffects } from '@/core/state/effects';
import { useDraft } from '@/core/state/forms';
import { useWrite, type Agree } from '@/core/state/write';
import { Editor, fmtAmount, FormField, FormSwitch, InfoRow, Look, SaveBar, TONES } from '@/kit';
import { Notice } from '@/kit/states/notice';

import type { AirtimeRefill } from '../../api/airtime/refills';
import { vehicleName } from '../look';
import { isDone } from './queue';
import { RECORD_AGAIN, recordResult } from './record_result';

interface ResultFormProps {
  customer: { id: number; label: string };
  refills: readonly AirtimeRefill[];
  /** Whether it was recorded or not. */
  onSent: () => void;
  onRecorded: (success: boolean) => void;
  onClose: () => void;
}

/** What came of refills once their codes were dialled. */
export function ResultForm({ customer, refills, onSent, onRecorded, onClose }: ResultFormProps) {
  const t = useT();
  const { values, field, changed } = useDraft('result', { success: true, msg: '', sms: '', doemail: false });
  const { write, busy } = useWrite();
  const { success } = values;
  const names = refills.map(vehicleName).join(', ');

  const store = async (agree: Agree) => {
    const accept = t('Record as failed');
    const paid = success ? [] : refills.filter(isDone).map(vehicleName);
    const says = t('Already paid. Recorded as failed, they will be dialled and paid again');
    const known = await agreeToEffects(agree, { title: accept, accept }, [{ says, names: paid }]);
    const result = { ...values, msg: values.msg.trim(), sms: values.sms.trim() };
    await recordResult(customer.id, refills, result, known);
  };

  const record = () =>
    write(store, {
      title: t('Airtime'),
      about: names,
      refused: 'Failed',
      unreachable: RECORD_AGAIN,
      ended: onSent,
      done: () => onRecorded(success),
      back: onClose,
    });

  return (
    <Editor
      title={t('Record result')}
      subtitle={`${refills.length} ${t('refill(s)')} · ${customer.label}`}
      changed={changed}
      saving={busy}
      onClose={onClose}
      footer={
        <Look value={{ accent: success ? TONES.green : TONES.red }}>
          <SaveBar
            title={t(success ? 'Record as succeeded' : 'Record as failed')}
            saving={busy}
            disabled={success && refills.every(isDone)}
            onPress={record}
          />
        </Look>
      }
    >
      <Notice>{t('This records what happened after the USSD was dialled. It does not send anything.')}</Notice>
      {success && refills.some(isDone) && (
        <Notice>
          {t('What is done already is not recorded again, and the carrier balance pays for it only once.')}
        </Notice>
      )}
      <InfoRow label="Vehicles" value={names} />
      <InfoRow label="Amount" value={fmtAmount(refills.reduce((sum, { amount }) => sum + amount, 0))} />
      <FormSwitch
        label="Succeeded"
        hint="A success closes the refill and updates the carrier balance."
        {...field('success')}
      />
      <FormField
        label="Message"
        hint="What the carrier answered, or why it failed."
        autoCapitalize="sentences"
        {...field('msg')}
      />
      <FormField label="SMS received" multiline autoCapitalize="sentences" {...field('sms')} />
      <FormSwitch label="Notify by email" hint="Only if the account is configured for it." {...field('doemail')} />
    </Editor>
  );
}
