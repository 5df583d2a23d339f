import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBillingAccess } from '@/core/billing/billing';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { removeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { startOf, today } from '@/core/time/days';
import { useEachSecond } from '@/core/time/each_second';
import { presetDays, type Days } from '@/core/time/periods';
import { Empty, IconButton, ListPage, Segments, type PickerOption } from '@/kit';

import { deleteBankOperation, type BankOperation } from '../api/banks';
import { MONEY } from '../kit';
import { fmtMoney } from '../shared/money';
import { PeriodChoice } from '../shared/period_choice';
import { findOperations, FLOWS, nameOf, sumOperations, type Flow } from './ledger';
import { OperationCard } from './operation_card';
import { OperationEditor } from './operation_editor';
import { findOperation, newOperations } from './stored_operations';
import { useLedger } from './use_ledger';

const SHOWN_FLOWS: readonly PickerOption<Flow | undefined>[] = [
  { value: undefined, label: 'All' },
  { value: 'credit', label: 'Credits', color: FLOWS.credit.color },
  { value: 'debit', label: 'Debits', color: FLOWS.debit.color },
];

/** What came into a bank account and left it. */
export function BankOperationsScreen({ route, navigation }: ScreenProps<'BankOperations'>) {
  const t = useT();
  const { bankid, name = '', editable = false } = route.params;
  const isWritable = useBillingAccess().isMainUser || editable;
  const thisYear = presetDays('thisyear', startOf(useEachSecond(today)));
  const [chosen, setPeriod] = useState<Days>();
  const period = chosen ?? thisYear;
  const [flow, setFlow] = useState<Flow>();
  const [search, setSearch] = useState('');
  const [editing, setEditing] = useState<{ row?: BankOperation }>();

  const wanted = useDeferredValue(search).trim();
  const isSearched = Boolean(flow || wanted);
  const ledger = useLedger({ bankid, date1: period.firstDay, date2: period.lastDay }, isSearched);
  const { write, running } = useWrite({ parallel: true });
  const shown = findOperations(ledger.data ?? [], flow, wanted);
  const totals = sumOperations(shown, ledger.closing);
  const whole = isSearched ? undefined : ledger.sums;
  const apart = whole !== undefined;
  // A balance that has just changed is on its way: that shows, though nobody pulled the list.
  const isComing = ledger.reading && shown.length > 0 && totals.balance === undefined;

  const remove = (operation: BankOperation) =>
    removeRecord(
      () => deleteBankOperation(operation.id, bankid),
      () => findOperation(bankid, operation),
    );
  const askToDelete = (operation: BankOperation) =>
    write(() => remove(operation), {
      ask: {
        title: t('Delete operation'),
        text: `${nameOf(operation)}\n${t('Delete this operation? This cannot be undone.')}`,
        accept: t('Delete'),
        danger: true,
      },
      key: String(operation.id),
      about: nameOf(operation),
      title: t('Bank'),
      refused: 'Failed',
      done: () => ledger.change((rows) => rows.filter(({ id }) => id !== operation.id)),
    });

  return (
    <ListPage
      title={name || t('Bank')}
      subtitle={(count, more) => (whole ? String(whole.count) : `${count}${more}`)}
      actions={
        <IconButton
          glyph="dashboard"
          label="Synthesis"
          onPress={() => navigation.navigate('BankSynthesis', { bankid, name })}
        />
      }
      figures={[
        { label: 'Credits', value: fmtMoney(whole?.total_credit ?? totals.credits), color: MONEY.paid, apart },
        { label: 'Debits', value: fmtMoney(whole?.total_debit ?? totals.debits), color: MONEY.owed, apart },
        { label: 'Balance', value: fmtMoney(totals.balance), apart: true },
      ]}
      of={{ ...ledger, loading: ledger.loading || isComing }}
      filter={{
        chips: (
          <>
            <PeriodChoice period={period} onChange={setPeriod} />
            <View style={styles.flows}>
              <Segments options={SHOWN_FLOWS} value={flow} onChange={setFlow} />
            </View>
          </>
        ),
        rows: shown,
        chosen: flow,
      }}
      placeholder={t('Search label or description...')}
      search={{ value: search, onChange: setSearch }}
      renderCard={(operation) => (
        <OperationCard
          operation={operation}
          name={nameOf(operation)}
          busy={running.includes(String(operation.id))}
          onEdit={isWritable ? () => setEditing({ row: operation }) : undefined}
          onDelete={() => askToDelete(operation)}
        />
      )}
      empty={<Empty glyph="document1" title={t('No operation.')} />}
      onAdd={isWritable ? () => setEditing({}) : undefined}
    >
      {editing && (
        <OperationEditor
          bankid={bankid}
          kind={flow}
          editing={{
            ...editing,
            async reread() {
              const { row } = editing;
              if (!row) return newOperations(bankid);
              const found = await findOperation(bankid, row);
              return found ? [found] : [];
            },
            screenTitle: t('Bank'),
            // A new one is among the first, and needn't wait until all the others were read again.
            onSent: editing.row ? undefined : ledger.reload,
            onStored: (changes) =>
              ledger.change((rows) => rows.map((row) => (row.id === editing.row?.id ? { ...row, ...changes } : row))),
            onClose: () => setEditing(undefined),
          }}
        />
      )}
    </ListPage>
  );
}

const styles = StyleSheet.create({ flows: { paddingHorizontal: 12, paddingVertical: 8 } });
