/*
 * Joins the saved choices, the reading of the taxes and the parts that show them. Choices come
 * from the billing prefs, with defaults for what is unset; useTaxes turns them into sums, and a
 * change in TaxChoices goes back into the prefs, which starts the round again.
 */
import { ActivityIndicator } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { Icon } from '@/core/theme/icon';
import { startOf, today } from '@/core/time/days';
import { useEachSecond } from '@/core/time/each_second';
import { presetDays } from '@/core/time/periods';
import { atLeast, Button, fmtAmount, useTones } from '@/kit';

import type { Highlight } from '../route_params';
import { Age } from '../shared/age';
import { METHODS } from '../shared/labels';
import { useBillingPrefs } from '../shared/prefs';
import { ByMethod } from './by_method';
import { TaxChoices } from './tax_choices';
import { TaxFigures } from './tax_figures';
import { useTaxes } from './use_taxes';

const ALL_METHODS = METHODS.map(() => 1);

/** The taxes of a period, as a part of the billing overview. Each figure leads to the invoices behind it. */
export function TaxesTab() {
  const t = useT();
  const { colors, tint } = useTones();
  // Derived from the current day, so a tab left open past midnight moves on to the new period.
  const thisMonth = presetDays('thismonth', startOf(useEachSecond(today)));
  const [prefs, setPrefs] = useBillingPrefs();
  // Defaults are filled in here and not saved. An unset date therefore goes on following the
  // calendar, while a chosen one stays.
  const choices = {
    date1: prefs.taxDate1 ?? thisMonth.firstDay,
    date2: prefs.taxDate2 ?? thisMonth.lastDay,
    filter: prefs.taxFilter ?? 'all',
    viewtype: prefs.taxViewType ?? 'payments',
    modes: prefs.taxModes ?? ALL_METHODS,
  };
  const { taxes, hasMore, ...read } = useTaxes(choices);
  // The list opens with the very choices the figures were summed for; `behind` comes last and adds
  // the highlight or the mode.
  const open = (behind?: { highlight?: Highlight; mode?: number }) =>
    navigate('SettledInvoices', { ...choices, ...behind });

  return (
    <>
      <TaxChoices choices={choices} onChange={setPrefs} />
      <Age {...read} />
      {!taxes && read.reading ? (
        <ActivityIndicator accessibilityLabel={t('Loading')} size="small" color={tint} />
      ) : null}
      <TaxFigures taxes={taxes} hasMore={hasMore} onPress={open} />
      <ByMethod taxes={taxes} hasMore={hasMore} onPress={(mode) => open({ mode })} />
      <Button
        title={`${t('View invoices')} (${atLeast(fmtAmount(taxes?.invoices), hasMore)})`}
        icon={<Icon glyph="document1" size={16} color={colors.text} />}
        variant="secondary"
        block
        onPress={() => open()}
      />
    </>
  );
}
