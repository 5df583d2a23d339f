import { useState } from 'react';

import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { useWrite } from '@/core/state/write';
import { CheckBox, ChoicesSheet, Editor, FormField, NumberField, numberText, PickerButton, readNumber } from '@/kit';

import { storeCustomer, TOWNS, type Customer } from './sample_customers';

const CREDIT = { min: 0, required: true };
const TOWN_OPTIONS = TOWNS.map((town) => ({ value: town, label: town }));

interface SampleEditorProps {
  customer: Customer;
  onSaved: () => void;
  onClose: () => void;
}

/** The pattern of an editor. Numbers are kept as they are typed, and read when the form is saved. */
export function SampleEditor({ customer, onSaved, onClose }: SampleEditorProps) {
  const t = useT();
  const opened = { ...customer, credit: numberText(customer.credit) };
  const { values, set, field, changed } = useDraft(customer.id, opened);
  const { write, busy } = useWrite();
  const [choosing, setChoosing] = useState(false);

  const name = values.name.trim();
  const { value: credit = 0, error } = readNumber(values.credit, CREDIT);
  const missing = !name ? 'A name is needed' : error && `Credit: ${t(error)}`;
  const save = () => write(() => storeCustomer({ ...values, name, credit }), { done: onSaved, back: onClose });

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
      <PickerButton label={values.towns.join(', ') || 'Towns'} glyph="location" onPress={() => setChoosing(true)} />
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
