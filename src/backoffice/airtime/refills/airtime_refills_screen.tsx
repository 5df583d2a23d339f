import { useState } from 'react';

import { useT } from '@/core/i18n';
import { useKeyName } from '@/core/state/current';
import { useLoad } from '@/core/state/load';
import { usePages } from '@/core/state/pages';
import { atLeast, ChipRow, ChoiceButton, ChoiceRow, Empty, fmtAmount, ListPage, TONES } from '@/kit';
import { toggled } from '@/kit/lists/groups';
import { screenFav } from '@/kit/menu/favourites';

import {
  listAirtimeCustomers,
  pageOfRefills,
  REFILL_PAGES,
  REFILL_STATUS,
  type AirtimeRefill,
} from '../../api/airtime/refills';
import { AIRTIME } from '../../kit';
import { REFILL_GLYPH } from '../look';
import { busiest, filtered, FILTERS, openAmount, type Filter } from './queue';
import { RefillCard } from './refill_card';
import { RefillDetail } from './refill_detail';
import { ResultForm } from './result_form';
import { SelectionBar } from './selection_bar';
import { useRemoval } from './use_removal';

const FAVOURITE = screenFav('AirtimeRefills', {
  label: 'Refills to execute',
  glyph: REFILL_GLYPH,
  color: AIRTIME.accent,
});
const NONE: ReadonlySet<number> = new Set();

/** What was chosen here belongs to whoever is signed in. */
export function AirtimeRefillsScreen() {
  return <Queue key={useKeyName('refills')} />;
}

/** The refills of one customer: their codes are dialled at the desk, and then recorded here or taken out. */
function Queue() {
  const t = useT();
  const customers = useLoad('customers', () => listAirtimeCustomers());
  const [customerId, setCustomer] = useState(0);
  const first = busiest(customers.data ?? []);
  if (!customerId && first?.id) setCustomer(first.id);
  const refills = usePages(customerId || null, (asked) => pageOfRefills(customerId, asked), REFILL_PAGES);

  const [filter, setFilter] = useState<Filter>('pending');
  const [selection, setSelection] = useState(NONE);
  const [opened, setOpened] = useState<AirtimeRefill>();
  const [recorded, setRecorded] = useState<readonly AirtimeRefill[]>();

  const all = refills.data ?? [];
  const selected = all.filter(({ id }) => selection.has(id));
  const counts = { pending: filtered(all, 'pending').length, failed: filtered(all, 'failed').length, all: all.length };
  const name = customers.data?.find(({ id }) => id === customerId)?.name;
  const label = name || (customerId ? `#${customerId}` : t('Pick a customer'));

  // Made here and not for each card, so that a press draws one of them again and not all.
  const select = ({ id }: AirtimeRefill) => setSelection((last) => toggled(last, id));
  const clear = () => setSelection(NONE);
  const { remove, busy } = useRemoval({ id: customerId, label }, refills, clear);

  return (
    <ListPage
      title={t('Refills to execute')}
      subtitle={refills.data ? (shown, more) => `${label} · ${selected.length || `${shown}${more}`}` : label}
      favourite={FAVOURITE}
      bar={
        <ChoiceRow>
          <ChoiceButton
            label="Customer"
            glyph="user1"
            shown={label}
            options={(customers.data ?? []).map(({ id, name, total }) => ({
              value: id,
              name: total ? `${name} (${total})` : name,
            }))}
            value={customerId}
            onChange={(id) => {
              setCustomer(id);
              clear();
            }}
            searchable
          />
        </ChoiceRow>
      }
      figures={[
        { label: 'To execute', value: counts.pending, color: TONES.amber },
        { label: 'Failed', value: counts.failed, color: counts.failed ? TONES.red : undefined },
        { label: 'Amount', value: fmtAmount(openAmount(all)), color: AIRTIME.accent },
      ]}
      // Without a customer there is nothing to read: what shows is how the list of customers fared.
      of={customerId ? refills : { ...customers, data: customers.data && [] }}
      filter={{
        chips: (
          <ChipRow
            options={FILTERS.map(({ value, label: kind }) => ({
              value,
              name: refills.data ? `${t(kind)} (${atLeast(counts[value], refills.hasMore)})` : t(kind),
            }))}
            value={filter}
            onChange={setFilter}
          />
        ),
        chosen: filter,
        rows: refills.data && filtered(all, filter),
      }}
      placeholder={t('Plate, SIM or carrier...')}
      about={customerId}
      searched={({ tag, smsno, carrier }) => [tag, smsno, carrier]}
      renderCard={(refill) => (
        <RefillCard refill={refill} isSelected={selection.has(refill.id)} onToggle={select} onOpen={setOpened} />
      )}
      heavy
      empty={
        <Empty
          glyph={REFILL_GLYPH}
          title={t('Nothing to execute')}
          subtitle={t('This customer has no refill waiting. Pick another account above.')}
        />
      }
    >
      {selected.length > 0 && (
        <SelectionBar
          count={selected.length}
          busy={busy}
          onClear={clear}
          onRemove={() => remove(selected)}
          onRecord={() => setRecorded(selected)}
        />
      )}
      {opened && (
        <RefillDetail
          refill={opened}
          busy={busy}
          onClose={() => setOpened(undefined)}
          onRecord={() => {
            setOpened(undefined);
            setRecorded([opened]);
          }}
          onRemove={() => {
            setOpened(undefined);
            remove([opened]);
          }}
        />
      )}
      {recorded && (
        <ResultForm
          customer={{ id: customerId, label }}
          refills={recorded}
          onSent={refills.reloadQuietly}
          onRecorded={(success) => {
            clear();
            // Until the list has come again it must not offer them once more.
            const status = success ? REFILL_STATUS.DONE : REFILL_STATUS.FAILED;
            refills.change((rows) =>
              rows.map((row) => (recorded.some(({ id }) => id === row.id) ? { ...row, status } : row)),
            );
          }}
          onClose={() => setRecorded(undefined)}
        />
      )}
    </ListPage>
  );
}
