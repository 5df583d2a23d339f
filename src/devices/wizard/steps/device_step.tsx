import { useT } from '@/core/i18n';
import { text } from '@/core/server/read';
import { Block, FormField, FormSwitch, SelectField } from '@/kit';

import { DEV_GLYPHS } from '../../kit';
import { MASKED, type StepProps } from './step';

export function DeviceStep({ setup, types }: StepProps) {
  const t = useT();
  const type = text(setup.record.dev_type);
  return (
    <>
      <Block title={t('Hardware identity')}>
        <FormField
          label="Device serial"
          hint="IMEI or serial printed on the tracker — 15 characters max"
          {...setup.text('vehiculeid')}
        />
        <SelectField
          label="Device type"
          glyph={DEV_GLYPHS.serial}
          options={types.options.map(({ code, name }) => ({ value: code, name: `${code} — ${name}` }))}
          value={type}
          placeholder={type || undefined}
          onChange={(dev_type) => setup.set({ dev_type })}
          onOpen={types.retry}
          searchable
        />
        <FormField label="Registration" {...setup.text('tag')} autoCapitalize="words" />
        <FormField label="Second registration" {...setup.text('tag2')} autoCapitalize="words" />
        <FormField label="VIN" {...setup.text('vin')} autoCapitalize="words" />
      </Block>
      <Block title={t('SIM card')}>
        <FormField
          label="SIM number"
          hint="Used for SMS commands and airtime top-up"
          {...setup.text('smsno')}
          keyboardType="phone-pad"
        />
        <FormField
          label="PIN code"
          hint="Leave empty if the SIM has no PIN"
          {...setup.text('pincode')}
          keyboardType="numeric"
          {...MASKED}
        />
        <FormField label="Carrier code" {...setup.text('carrier_code')} />
      </Block>
      <Block title={t('Status')}>
        <FormSwitch
          label="Active"
          hint="An inactive vehicle stops being tracked and billed"
          {...setup.flag('actived')}
        />
        <FormSwitch
          label="Maintenance"
          hint="Suspends alerts while the vehicle is in the workshop"
          {...setup.flag('maintenance')}
        />
      </Block>
    </>
  );
}
