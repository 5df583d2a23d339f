import { useT } from '@/core/i18n';
import { Block, FormField, FormSwitch, NumberField } from '@/kit';

import { MASKED, type StepProps } from './step';

export function NetworkStep({ setup }: StepProps) {
  const t = useT();
  return (
    <>
      <Block title={t('Server')}>
        <FormField label="Server IP" {...setup.text('gprs_ip')} />
        <NumberField {...setup.figure('gprs_port')} />
        <FormSwitch
          label="UDP"
          hint="Off = TCP/IP. UDP costs less airtime but loses the delivery guarantee"
          {...setup.flag('gprs_udp')}
        />
      </Block>
      <Block title={t('APN')}>
        <FormField label="APN" {...setup.text('gprs_apn')} />
        <FormField label="APN user" {...setup.text('gprs_user')} autoComplete="off" importantForAutofill="no" />
        <FormField label="APN password" {...setup.text('gprs_passw')} {...MASKED} />
        <FormSwitch label="Roaming" hint="Required when the vehicle crosses a border" {...setup.flag('roaming')} />
      </Block>
    </>
  );
}
