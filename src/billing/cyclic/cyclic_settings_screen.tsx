import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages } from '@/core/state/pages';
import { ChipRow, Empty, fmtAmount, ListPage, type PickerOption } from '@/kit';

import { listCyclicSettings } from '../api/products';
import { MONEY } from '../kit';
import { ChooseCustomer } from '../shared/choose_customer';
import { useShownCustomer } from '../shared/shown_customer';
import { useRereading } from '../shared/use_billing';
import { DeviceCard } from './device_card';
import { monthlyCost } from './rules';

const CHOICES: readonly PickerOption<boolean>[] = [
  { value: false, label: 'Active devices only' },
  { value: true, label: 'Show all' },
];

/** What a customer is billed again and again, for each of its devices. */
export function CyclicSettingsScreen({ route }: ScreenProps<'CyclicSettings'>) {
  const t = useT();
  const { id, label, currency } = useShownCustomer(route.params);
  const [showsAll, setShowsAll] = useState(false);
  const devices = usePages(id || null, (asked) => listCyclicSettings(id, asked), {
    size: 500,
    keyOf: (device) => device.id,
    whole: true,
  });
  useRereading(['cyclic', 'customer', 'invoice'], devices);
  if (!id) return <ChooseCustomer title={t('Cyclic settings')} />;

  const all = devices.data ?? [];
  const active = all.filter(({ actived }) => actived);
  const none =
    showsAll || !all.length ? 'No cyclic billing for this customer.' : 'No active device — enable “Show all”.';
  return (
    <ListPage
      title={t('Cyclic settings')}
      subtitle={devices.data ? (shown, more) => `${label} · ${shown}/${all.length}${more}` : label}
      figures={[
        { label: 'Monthly recurring', value: fmtAmount(monthlyCost(all), { unit: currency }) },
        { label: 'Active devices', value: active.length, color: MONEY.paid },
      ]}
      of={devices}
      filter={{
        chips: <ChipRow options={CHOICES} value={showsAll} onChange={setShowsAll} />,
        rows: devices.data && (showsAll ? all : active),
        chosen: String(showsAll),
      }}
      placeholder={t('Search device...')}
      about={id}
      searched={({ tag, model, smsno, gprsid }) => [tag, model, smsno, gprsid]}
      renderCard={(device) => <DeviceCard device={device} currency={currency} />}
      empty={<Empty glyph="cycle" title={t(none)} />}
      notFound={t('No result.')}
    />
  );
}
