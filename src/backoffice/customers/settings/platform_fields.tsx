import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import type { Form } from '@/core/state/forms';
import { listSmsGateways } from '@/devices/api/hotline/gateways';
import { SelectField } from '@/kit';
import { optionOf } from '@/kit/records/records';

import { listHosts, USUAL_SKIN, type AccountSettings } from '../../api/account_settings';

/** Months. */
const RETENTIONS = [1, 2, 3, 6, 12, 24, 36];

/** What holds where nobody has chosen. */
const USUAL_RETENTION = 3;

export function PlatformFields({ values, field }: Pick<Form<AccountSettings>, 'values' | 'field'>) {
  const t = useT();
  const hosts = useChoices(listHosts);
  const gateways = useChoices(listSmsGateways);
  const skin = values.host || USUAL_SKIN;
  const retention = values.purge || USUAL_RETENTION;
  const gateway = values.gateway_id ?? 0;
  const inMonths = (months: number) => `${months} ${t(months === 1 ? 'month' : 'months')}`;
  return (
    <>
      <SelectField
        label="Skin"
        glyph="screen2"
        {...field('host')}
        value={skin}
        onOpen={hosts.retry}
        options={hosts.options.map(({ name }) => ({ value: name, label: name }))}
        placeholder={skin}
      />
      <SelectField
        label="Positions retention"
        glyph="calendar"
        {...field('purge')}
        value={retention}
        options={RETENTIONS.map((months) => ({ value: months, label: inMonths(months) }))}
        placeholder={inMonths(retention)}
      />
      <SelectField
        label="SMS Gateway"
        glyph="send_sms"
        {...field('gateway_id')}
        value={gateway}
        onOpen={gateways.retry}
        options={[{ value: 0, label: t('Default') }, ...gateways.options.map(optionOf)]}
        placeholder={`#${gateway}`}
      />
    </>
  );
}
