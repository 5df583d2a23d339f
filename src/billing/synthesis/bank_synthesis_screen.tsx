/*
 * Lets the user choose a period for one bank account, loads its synthesis and hands the report to
 * the blocks that draw it. The period lives in one state, set either by a preset or by days picked
 * by hand, and its two days go into both the load key and the request. A change of days therefore
 * leads to another load without an explicit call.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { presetDays, type Preset } from '@/core/time/periods';
import { Empty, LoadedView, PeriodBar, Screen, Segments, type PickerOption } from '@/kit';

import { getBankSynthesis, type BankSynthesisReport } from '../api/banks';
import { Balances } from './balances';
import { ByCategory } from './by_category';
import { ByMonth } from './by_month';
import { ByPerson, TopExpenses } from './entries';

const SPANS: readonly PickerOption<Preset | undefined>[] = [
  { value: 'thismonth', label: 'Month' },
  { value: 'thisyear', label: 'Year' },
  { value: undefined, label: 'All' },
];

/**
 * Gives a preset together with its days. On 11 March 2026 `thisyear` gives 2026-01-01 to
 * 2026-03-11; without a preset both days are empty strings.
 */
const daysOf = (span?: Preset) => ({ span, ...(span ? presetDays(span) : { firstDay: '', lastDay: '' }) });

/** What a bank account's period comes to, and what the money was spent on. */
export function BankSynthesisScreen({ route }: ScreenProps<'BankSynthesis'>) {
  const t = useT();
  const { bankid, name } = route.params;
  // Preset and days are set in one go, so a render can't pair one preset with the days of another.
  // The days are worked out when a preset is chosen, not again at each render.
  const [{ span, ...period }, setPeriod] = useState(() => daysOf('thisyear'));
  const { firstDay: date1, lastDay: date2 } = period;
  // Whatever the request depends on must also stand in the key, or a change of it would not count
  // as another reading.
  const synthesis = useLoad<BankSynthesisReport | null>(['bank synthesis', bankid, date1, date2], (shown) =>
    getBankSynthesis({ bankid, date1, date2 }, shown),
  );

  return (
    <Screen
      title={`${t('Synthesis')} · ${name || synthesis.data?.bank_name || t('Bank')}`}
      onRefresh={synthesis.reload}
      refreshing={synthesis.loading}
      bar={
        <>
          <View style={styles.spans}>
            <Segments options={SPANS} value={span} onChange={(chosen) => setPeriod(daysOf(chosen))} />
          </View>
          <PeriodBar period={period} onChange={(days) => setPeriod({ span: undefined, ...days })} />
        </>
      }
    >
      <LoadedView of={synthesis} failure={t('Cannot contact server.')} empty={<Empty title={t('No data')} />}>
        {(report) => (
          <>
            <Balances report={report} />
            <ByMonth months={report.by_month} />
            <ByCategory report={report} />
            <ByPerson people={report.by_person} />
            <TopExpenses expenses={report.top_expenses} />
          </>
        )}
      </LoadedView>
    </Screen>
  );
}

const styles = StyleSheet.create({ spans: { paddingHorizontal: 12, paddingVertical: 8 } });
