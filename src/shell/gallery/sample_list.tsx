import { useState, type ReactNode } from 'react';

import { useT } from '@/core/i18n';
import { flag } from '@/core/server/read';
import { usePages } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { changeRecord, removeRecord } from '@/core/state/record_writes';
import { useSearch } from '@/core/state/search';
import { storedPerAccount, useStored } from '@/core/state/stored_record';
import { useWrite } from '@/core/state/write';
import {
  ChipRow,
  fmtAmount,
  ListRow,
  LoadedList,
  Screen,
  SearchField,
  TextDialog,
  UI_GLYPHS,
  type PickerOption,
} from '@/kit';
import { DELETE, SwipeRow } from '@/kit/lists/swipe_row';

import { deleteCustomer, getCustomer, listCustomers, storeCustomer, type Customer } from './sample_customers';
import { SampleEditor } from './sample_editor';

const NEW: Customer = { id: 0, name: '', credit: 0, towns: [], active: true };

const FILTERS = [
  { value: false, label: 'All' },
  { value: true, label: 'Active' },
] satisfies readonly PickerOption<boolean>[];

const storedFilter = storedPerAccount(({ accid }) => `torvane_kit_filter_${accid}`, { read: flag, missing: false });

/** The pattern of a list screen: search, pages, swipe actions and an editor, from the kit alone. */
export function SampleList({ bar }: { bar: ReactNode }) {
  const t = useT();
  const search = useSearch();
  const [onlyActive, changeFilter, isKnown] = useStored(storedFilter);
  const key = isKnown ? [search.wanted, onlyActive] : null;
  const list = usePages(key, (asked) => listCustomers(search.wanted, onlyActive, asked), {
    size: 25,
    keyOf: ({ id }) => id,
  });
  useReloadOnFocus(list);
  const { write, busy } = useWrite();
  const [edited, setEdited] = useState<Customer>();
  const [renamed, setRenamed] = useState<Customer>();

  const rename = (was: Customer, name: string) =>
    write(
      () =>
        changeRecord({
          of: was.id,
          was,
          edited: { ...was, name },
          read: () => getCustomer(was.id),
          send: storeCustomer,
        }),
      {
        ended: list.reloadQuietly,
        done: (customer) => list.change((rows) => rows.map((row) => (row.id === customer.id ? customer : row))),
        back: () => setRenamed((last) => (last?.id === was.id ? undefined : last)),
      },
    );
  const remove = ({ id, name }: Customer) =>
    write(
      () =>
        removeRecord(
          () => deleteCustomer(id),
          () => getCustomer(id),
        ),
      {
        ask: { title: t('Delete'), text: name, accept: t('Delete'), danger: true },
        refused: 'Could not delete',
        ended: list.reloadQuietly,
        done: () => list.change((rows) => rows.filter((row) => row.id !== id)),
      },
    );
  const renderCustomer = (customer: Customer) => (
    <SwipeRow
      name={customer.name}
      onPress={() => setEdited(customer)}
      actions={[
        { label: 'Rename', glyph: UI_GLYPHS.edit, onPress: () => setRenamed(customer) },
        { ...DELETE, onPress: () => remove(customer) },
      ]}
    >
      <ListRow
        title={customer.name}
        subtitle={customer.towns.join(', ')}
        detail={fmtAmount(customer.credit, { unit: 'FCFA' })}
      />
    </SwipeRow>
  );

  return (
    <Screen title={t('Customers')} count={list.total} bar={bar} scroll={false}>
      <SearchField {...search.field} placeholder={t('Search...')} />
      <ChipRow options={FILTERS} value={onlyActive} onChange={(chosen) => changeFilter(() => chosen)} />
      <LoadedList of={list} keyOf={({ id }) => id} renderItem={renderCustomer} onAdd={() => setEdited(NEW)} />
      {edited && <SampleEditor customer={edited} onSaved={list.reloadQuietly} onClose={() => setEdited(undefined)} />}
      {renamed && (
        <TextDialog
          title={t('Rename')}
          initial={renamed.name}
          busy={busy}
          onAccept={(name) => rename(renamed, name)}
          onClose={() => setRenamed(undefined)}
        />
      )}
    </Screen>
  );
}
