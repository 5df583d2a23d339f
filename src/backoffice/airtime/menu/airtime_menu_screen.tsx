import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { fmtAmount, OldNotice, StatBand, TONES } from '@/kit';
import type { MenuEntry } from '@/kit/menu/menu_entry';
import { MenuScreen } from '@/kit/menu/menu_screen';

import { getAirtimeWidget } from '../../api/airtime/figures';
import { AIRTIME } from '../../kit';
import { REFILL_GLYPH, SCRIPT_COLOR, SCRIPT_GLYPH } from '../look';
import { BalancesCard } from './balances_card';

const ENTRIES: readonly MenuEntry[] = [
  {
    label: 'Refills to execute',
    desc: 'The queue the operator works through',
    glyph: REFILL_GLYPH,
    color: TONES.amber,
    screen: 'AirtimeRefills',
  },
  {
    label: 'Customers',
    desc: 'Refills grouped by account',
    glyph: 'affiliateallianceaudiencebusinessbusinessmanc',
    color: '#e77b19',
    screen: 'AirtimeCustomers',
  },
  {
    label: 'Refill scripts',
    desc: 'USSD templates, amounts & streaming rights',
    glyph: SCRIPT_GLYPH,
    color: SCRIPT_COLOR,
    screen: 'AirtimeScripts',
  },
];

/** The entry to all that keeps the trackers' prepaid SIM cards topped up. */
export function AirtimeMenuScreen() {
  const widget = useLoad('widget', getAirtimeWidget);
  useReloadOnFocus(widget);
  const { data, failed, loading, reload } = widget;
  return (
    <MenuScreen
      title="Airtime"
      favourite="AirtimeMenu"
      sections={[{ items: ENTRIES }]}
      bar={
        <>
          <StatBand
            items={[
              { label: 'Pending', value: fmtAmount(data?.pending), color: AIRTIME.accent },
              { label: 'Today', value: fmtAmount(data?.today), color: TONES.darkGreen },
              { label: 'This month', value: fmtAmount(data?.month) },
            ]}
          />
          {failed && !loading && <OldNotice failed={failed} onRetry={reload} />}
        </>
      }
      top={data?.balances.length ? <BalancesCard balances={data.balances} /> : undefined}
      onRefresh={reload}
      refreshing={loading}
    />
  );
}
