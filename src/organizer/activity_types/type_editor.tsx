/*
 * Edits one type, new or existing, and hands the finished record to `RecordEditor` to be stored.
 * With a row the fields begin with its values, without one with those of `NEW`. The amount is text
 * while it is typed and is read as a number on each render; an error in it, or a missing name, is
 * passed on as what is lacking.
 */
import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { FormField, NumberField, numberText, readNumber, RecordEditor, type Editing } from '@/kit';

import { createType, updateType, type ActivityTypeFields, type OrganizerActivityType } from '../api/activity_types';
import { ClassificationField } from '../shared/classification_field';

const NEW: ActivityTypeFields = { typename: '', category: 1, amount: 0 };

export function TypeEditor({ editing }: { editing: Editing<OrganizerActivityType> }) {
  const t = useT();
  const { toast } = useAppAlert();
  const { row } = editing;
  const { typename, category, amount } = row ?? NEW;
  // This text is both what the field begins with and what tells later whether the amount was
  // touched.
  const opened = { typename, category, amount: numberText(amount) };
  const { values, field, changed } = useDraft(row?.id ?? 0, opened);
  // As long as nobody touches it, the amount stays what the server sent.
  const typed =
    values.amount === opened.amount ? { value: amount, error: '' as const } : readNumber(values.amount, WHOLE);
  // A name of nothing but blanks counts as missing.
  const name = values.typename.trim();
  // Wraps the handler from `editing` and takes its place in the object passed below, so it has to
  // pass the changes on.
  const onStored: typeof editing.onStored = (changes) => {
    editing.onStored(changes);
    // A new one can stand far below what is in sight.
    toast(t(row ? 'Updated' : 'Type created'), { type: 'success' });
  };

  return (
    <RecordEditor
      title={t(row ? 'Edit type' : 'New type')}
      editing={{ ...editing, onStored }}
      changed={changed}
      lacking={name ? typed.error || undefined : 'Name is required.'}
      record={{ typename: name, category: values.category, amount: typed.value ?? 0 }}
      create={createType}
      update={updateType}
      failure={{ refused: 'Could not save' }}
    >
      <FormField
        label="Name"
        {...field('typename')}
        placeholder={t('Type name…')}
        autoCapitalize="sentences"
        autoFocus={!row}
      />
      <ClassificationField label="Classification" {...field('category')} />
      <NumberField label="Amount" {...field('amount')} {...WHOLE} placeholder="0" />
    </RecordEditor>
  );
}

/**
 * Shared by the field and `readNumber`, so that both follow the same rules: "12,500" is read as
 * 12500, and "12.5" is an error.
 */
const WHOLE = { whole: true, thousands: true };
