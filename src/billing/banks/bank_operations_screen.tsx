import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBillingAccess } from '@/core/billing/billing';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { removeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { presetDays } from '@/core/time/periods';
import { Empty, IconButton, ListPage, Segments, type PickerOption } from '@/kit';

import {
  deleteBankOperation,
  getBankSummary,
  listBankOperations,
  MOST_OPERATIONS,
  type BankOperation,
} from '../api/banks';
import { MONEY } from '../kit';
import { fmtMoney } from '../shared/money';
import { PeriodChoice } from '../shared/period_choice';
import { useBillingLoad } from '../shared/use_billing';
import { findOperations, FLOWS, nameOf, sumOperations, withoutBalances, type Flow, type Ledger } from './ledger';
import { OperationCard } from './operation_card';
import { OperationEditor } from './operation_editor';
import { findOperation, newOperations } from './stored_operations';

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
  const [period, setPeriod] = useState(() => presetDays('thisyear'));
  const [flow, setFlow] = useState<Flow>();
  const [search, setSearch] = useState('');
  const [editing, setEditing] = useState<{ row?: BankOperation }>();

  const shownPeriod = { bankid, date1: period.firstDay, date2: period.lastDay };
  const ledger = useBillingLoad(['bank', 'payment'], [bankid, period.firstDay, period.lastDay], () =>
    readLedger(shownPeriod),
  );
  const { write, running } = useWrite({ parallel: true });
  const { operations, closing } = ledger.data ?? {};
  const shown = findOperations(operations ?? [], flow, useDeferredValue(search));
  const totals = sumOperations(shown, closing);
  // There are older ones that were not read: it is at least so much.
  const more = (operations?.length ?? 0) < MOST_OPERATIONS ? '' : '+';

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
      done: () => ledger.change((last) => withoutBalances(last.operations.filter(({ id }) => id !== operation.id))),
    });

  return (
    <ListPage
      title={name || t('Bank')}
      subtitle={(count) => `${count}${more}`}
      actions={
        <IconButton
          glyph="dashboard"
          label="Synthesis"
          onPress={() => navigation.navigate('BankSynthesis', { bankid, name })}
        />
      }
      figures={[
        { label: 'Credits', value: fmtMoney(totals.credits) + more, color: MONEY.paid },
        { label: 'Debits', value: fmtMoney(totals.debits) + more, color: MONEY.owed },
        { label: 'Balance', value: fmtMoney(totals.balance) },
      ]}
      // A balance that has just changed is on its way: that shows, though nobody pulled the list.
      of={{ ...ledger, data: operations, loading: ledger.reading }}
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
            onStored: (changes) =>
              ledger.change(({ operations: last }) =>
                withoutBalances(last.map((row) => (row.id === editing.row?.id ? { ...row, ...changes } : row))),
              ),
            onClose: () => setEditing(undefined),
          }}
        />
      )}
    </ListPage>
  );
}

async function readLedger(period: Parameters<typeof listBankOperations>[0]): Promise<Ledger> {
  const [operations, closing] = await Promise.all([
    listBankOperations(period),
    getBankSummary(period).catch(() => undefined),
  ]);
  return { operations, closing };
}

const styles = StyleSheet.create({ flows: { paddingHorizontal: 12, paddingVertical: 8 } });
