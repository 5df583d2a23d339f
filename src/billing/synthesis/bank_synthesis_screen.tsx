import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { presetDays, type Days } from '@/core/time/periods';
import { Empty, LoadedView, PeriodBar, Screen, Segments } from '@/kit';

import { getBankSynthesis } from '../api/banks';
import { Balances } from './balances';
import { ByCategory } from './by_category';
import { ByMonth } from './by_month';
import { ByPerson, TopExpenses } from './by_person';

const SPANS = {
  month: { label: 'Month', days: () => presetDays('thismonth') },
  year: { label: 'Year', days: () => presetDays('thisyear') },
  all: { label: 'All', days: () => ({ firstDay: '', lastDay: '' }) },
} satisfies Record<string, { label: string; days: () => Days }>;

type Span = keyof typeof SPANS;

const OPTIONS = (['month', 'year', 'all'] as const).map((value) => ({ value, label: SPANS[value].label }));

/** What a bank account's period comes to, and what the money was spent on. */
export function BankSynthesisScreen({ route }: ScreenProps<'BankSynthesis'>) {
  const t = useT();
  const { bankid, name } = route.params;
  const [span, setSpan] = useState<Span>('year');
  const [period, setPeriod] = useState(SPANS.year.days);
  const { firstDay: date1, lastDay: date2 } = period;
  const synthesis = useLoad(['bank synthesis', bankid, date1, date2], () => getBankSynthesis({ bankid, date1, date2 }));

  const chooseSpan = (chosen: Span) => {
    setSpan(chosen);
    setPeriod(SPANS[chosen].days());
  };
  const choosePeriod = (chosen: Days) => {
    setSpan('all');
    setPeriod(chosen);
  };

  return (
    <Screen
      title={`${t('Synthesis')} · ${name || synthesis.data?.bank_name || t('Bank')}`}
      onRefresh={synthesis.reload}
      refreshing={synthesis.loading}
      bar={
        <>
          <View style={styles.spans}>
            <Segments options={OPTIONS} value={span} onChange={chooseSpan} />
          </View>
          <PeriodBar period={period} onChange={choosePeriod} />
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
