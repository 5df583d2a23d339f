import { useState } from 'react';

import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useDraft } from '@/core/state/forms';
import { recordMaker } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { CheckBox, ChoicesSheet, Editor, FormField, NumberField, numberText, PickerButton, readNumber } from '@/kit';

import { getCustomer, listCustomers, storeCustomer, TOWNS, type Customer } from './sample_customers';

const CREDIT = { min: 0, required: true };
const TOWN_OPTIONS = TOWNS.map((town) => ({ value: town, name: town }));

const asTyped = (customer: Customer) => ({ ...customer, credit: numberText(customer.credit) });
const asStored = ({ name, credit, ...others }: ReturnType<typeof asTyped>): Customer => ({
  ...others,
  name: name.trim(),
  credit: readNumber(credit, CREDIT).value ?? 0,
});
const newest = async () => (await listCustomers('', false, { page: 1, start: 0, limit: 25 })).rows;

interface SampleEditorProps {
  customer: Customer;
  onSaved: () => void;
  onClose: () => void;
}

/**
 * The pattern of an editor. Numbers are kept as they are typed, and read when the form is saved. A change is laid over the
 * record of by then, and a new one is made once, however often that is tried.
 */
export function SampleEditor({ customer, onSaved, onClose }: SampleEditorProps) {
  const t = useT();
  const { id } = customer;
  const { values, set, field, changed, store } = useDraft(id, asTyped(customer), async () => {
    const now = await getCustomer(id);
    return now && asTyped(now);
  });
  const [make] = useState(() => recordMaker(newest));
  const { write, busy } = useWrite();
  const [choosing, setChoosing] = useState(false);

  const { error } = readNumber(values.credit, CREDIT);
  const missing = !values.name.trim() ? 'A name is needed' : error && `Credit: ${t(error)}`;
  const change = () => store((merged) => storeCustomer(asStored(merged)));
  const create = () => make(asStored(values), storeCustomer, storeCustomer);
  const save = () =>
    write(id ? change : create, { unreachable: id ? undefined : MAY_EXIST, ended: onSaved, back: onClose });

  return (
    <Editor
      title={customer.name || 'New customer'}
      changed={changed}
      missing={missing}
      saving={busy}
      onSave={save}
      onClose={onClose}
    >
      <FormField label="Name" {...field('name')} autoCapitalize="words" />
      <NumberField label="Credit" unit="FCFA" {...field('credit')} {...CREDIT} />
      <PickerButton title={values.towns.join(', ') || 'Towns'} glyph="location" onPress={() => setChoosing(true)} />
      <CheckBox title={t('Active')} {...field('active')} />
      <ChoicesSheet
        visible={choosing}
        title="Towns"
        options={TOWN_OPTIONS}
        values={values.towns}
        onApply={(towns) => set('towns', towns)}
        onClose={() => setChoosing(false)}
      />
    </Editor>
  );
}
