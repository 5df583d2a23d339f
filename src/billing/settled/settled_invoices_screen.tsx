import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBillingAccess } from '@/core/billing/billing';
import { fill, useT, type TextKey } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages } from '@/core/state/pages';
import { useWrite } from '@/core/state/write';
import { presetDays } from '@/core/time/periods';
import { atLeast, ChipRow, Empty, fmtAmount, ListPage, type PickerOption } from '@/kit';

import { aggregateFinances, FINANCE_PAGES, listFinances, setInvoiceDotax } from '../api/finances';
import { CURRENCY, MONEY } from '../kit';
import type { Highlight } from '../route_params';
import { METHODS, PAYMENT_METHOD_LABELS } from '../shared/labels';
import { PeriodChoice } from '../shared/period_choice';
import { useRereading } from '../shared/use_billing';
import { HIGHLIGHTS, narrowed, splitPayments } from './rules';
import { SettledCard } from './settled_card';
import { SplitBar } from './split_bar';

const MODES: readonly PickerOption<number>[] = [{ value: 0, label: 'All' }, ...METHODS];

/** The settled invoices of a period with their taxes: all of them, or those behind one figure of the overview. */
export function SettledInvoicesScreen({ route, navigation }: ScreenProps<'SettledInvoices'>) {
  const t = useT();
  const { canWrite } = useBillingAccess();
  const { date1, date2, filter, viewtype, modes, highlight, ...opened } = route.params ?? {};
  const [period, setPeriod] = useState(() =>
    date1 && date2 ? { firstDay: date1, lastDay: date2 } : presetDays('thismonth'),
  );
  const { firstDay, lastDay } = period;
  const [mode, setMode] = useState(opened.mode ?? 0);
  const [search, setSearch] = useState('');
  // The letter shows at once; thousands of rows follow without holding up the next one.
  const wanted = useDeferredValue(search);

  const invoices = usePages(
    [firstDay, lastDay],
    (asked) => listFinances({ date1: firstDay, date2: lastDay, filter, viewtype, modes }, asked),
    FINANCE_PAGES,
  );
  const { hasMore } = invoices;
  // Each page is a request: those of a long period are read again only for whoever looks at them.
  useRereading(['invoice', 'payment', 'customer'], invoices, {
    whenSeen: (invoices.data?.length ?? 0) > FINANCE_PAGES.size,
  });
  const rows = invoices.data && narrowed(invoices.data, { highlight, mode, search: wanted });
  const sums = aggregateFinances(rows ?? []);
  const paid = atLeast(fmtAmount(sums.total_paid_amount, { unit: CURRENCY }), hasMore);
  const { byStatus, byMethod } = splitPayments(rows ?? []);

  const { write, running } = useWrite({ parallel: true });
  const declare = (number: string) =>
    write(() => setInvoiceDotax(number), {
      key: number,
      title: t('VAT pending'),
      refused: 'Failed',
      ask: {
        title: t('VAT pending'),
        text: fill(t('Mark VAT as declared for invoice {0}?'), number),
      },
      done: () => invoices.change((all) => all.map((row) => (row.number === number ? { ...row, dotax: 1 } : row))),
    });

  return (
    <ListPage
      title={t(titleOf(opened.mode, highlight))}
      subtitle={(shown, more) => `${fmtAmount(shown)}${more} ${t('invoices')} · ${t('Paid')} ${paid}`}
      bar={<PeriodChoice period={period} onChange={setPeriod} />}
      figures={[
        { label: 'HT', value: fmtAmount(sums.total_ht_full) },
        { label: 'VAT', value: fmtAmount(sums.total_tva_recue + sums.total_tva_ret), color: MONEY.paid },
        { label: 'IS', value: fmtAmount(sums.total_is_recue + sums.total_is_ret), color: MONEY.incomeTax },
      ]}
      of={invoices}
      // Where a press takes an invoice off the list, none may be held there.
      live={highlight !== 'vat_pending'}
      filter={{ chips: null, rows, chosen: String(mode) }}
      placeholder={t('Search client or invoice number...')}
      search={{ value: search, onChange: setSearch }}
      header={
        <>
          <ChipRow options={MODES} value={mode} onChange={setMode} />
          <View style={styles.splits}>
            <SplitBar title="By status" parts={byStatus} unit={CURRENCY} hasMore={hasMore} />
            <SplitBar title="By payment mode" parts={byMethod} unit={CURRENCY} hasMore={hasMore} />
          </View>
        </>
      }
      heavy
      renderCard={(invoice) => {
        const { id, number, payments } = invoice;
        return (
          <SettledCard
            invoice={invoice}
            onDeclare={canWrite && number ? () => declare(number) : undefined}
            busy={running.includes(number)}
            onPress={id ? () => navigation.navigate('InvoiceDetail', { id, payments }) : undefined}
          />
        );
      }}
      empty={<Empty title={t('No invoice for these filters.')} />}
    />
  );
}

function titleOf(mode?: number, highlight?: Highlight): TextKey {
  if (mode) return PAYMENT_METHOD_LABELS[mode] ?? 'Mode';
  return highlight ? HIGHLIGHTS[highlight].title : 'Settled invoices';
}

const styles = StyleSheet.create({ splits: { paddingHorizontal: 12, paddingTop: 10, gap: 10 } });
