import { useT, type Translate } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import type { Form } from '@/core/state/forms';
import { listSmsGateways } from '@/devices/api/hotline/gateways';
import { optionOf, SelectField } from '@/kit';

import { listHosts, USUAL_RETENTION, USUAL_SKIN, type AccountSettings } from '../../api/account_settings';

/** Months. */
const RETENTIONS = [1, 2, 3, 6, 12, 24, 36];

/** How long an account's positions are kept, such as "3 months". */
export const retentionOf = ({ purge }: Pick<AccountSettings, 'purge'>, t: Translate) =>
  inMonths(purge || USUAL_RETENTION, t);

const inMonths = (months: number, t: Translate) => `${months} ${t(months === 1 ? 'month' : 'months')}`;

export function PlatformFields({ values, field }: Pick<Form<AccountSettings>, 'values' | 'field'>) {
  const t = useT();
  const hosts = useChoices(listHosts);
  const gateways = useChoices(listSmsGateways);
  const skin = values.host || USUAL_SKIN;
  const gateway = values.gateway_id ?? 0;
  return (
    <>
      <SelectField
        label="Skin"
        glyph="screen2"
        {...field('host')}
        value={skin}
        onOpen={hosts.retry}
        options={hosts.options.map(({ name }) => ({ value: name, name }))}
        placeholder={skin}
      />
      <SelectField
        label="Positions retention"
        glyph="calendar"
        {...field('purge')}
        value={values.purge || USUAL_RETENTION}
        options={RETENTIONS.map((months) => ({ value: months, name: inMonths(months, t) }))}
        placeholder={retentionOf(values, t)}
      />
      <SelectField
        label="SMS Gateway"
        glyph="send_sms"
        {...field('gateway_id')}
        value={gateway}
        onOpen={gateways.retry}
        options={[{ value: 0, label: 'Default' }, ...gateways.options.map(optionOf)]}
        placeholder={`#${gateway}`}
      />
    </>
  );
}
