import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { formatDate, readDate, startOf, today } from '@/core/time/days';
import { AMOUNT, amountText, DateField, FormField, NumberField, RecordEditor, Segments, type Editing } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import { updateBankOperation, type BankOperation, type EditedOperation } from '../api/banks';
import { readPaid } from '../shared/money';
import { flowOf, FLOWS, nameOf, type Flow } from './ledger';
import { bookOperation } from './stored_operations';

const KINDS = (['credit', 'debit'] as const).map((value) => ({ value, ...FLOWS[value] }));

/** An operation by its type and amount: a colleague may have changed the one, and the user the other. */
interface Entry extends BankOperation {
  kind: Flow;
  amount: number;
}

interface OperationForm {
  kind: Flow;
  /** As typed. */
  amount: string;
  day: string;
  check_label: string;
  description: string;
}

interface OperationEditorProps {
  bankid: number;
  /** What a new one begins as. */
  kind?: Flow;
  editing: Editing<BankOperation>;
}

export function OperationEditor({ bankid, kind, editing }: OperationEditorProps) {
  const t = useT();
  const { row: operation } = editing;
  const { values, set, field, changed } = useDraft(operation?.id ?? 0, formOf(operation, kind));
  const amount = readPaid(values.amount);
  const { day, check_label, description } = values;
  const record = {
    bankid,
    trans_date: day,
    // What the form doesn't show is sent back as it was read.
    value_date: operation?.value_date ?? '',
    check_label,
    description,
    kind: values.kind,
    amount: amount ?? 0,
  };
  return (
    <RecordEditor
      title={t(operation ? 'Edit operation' : 'New operation')}
      editing={{
        ...editing,
        row: operation && entryOf(operation),
        reread: async (id) => (await editing.reread(id)).map(entryOf),
        listed: editing.listed?.map(entryOf),
        called: (entry) => nameOf({ ...entry, ...sidesOf(entry) }),
        onStored: (changes) => editing.onStored({ ...changes, ...sidesOf({ ...record, ...changes }, operation) }),
      }}
      changed={changed}
      lacking={amount ? undefined : 'Invalid amount.'}
      record={record}
      create={(created, agree) =>
        bookOperation(editedOperation(created), (found) =>
          agree({
            title: t('The record already exists'),
            text: [found.length > 1 && `${found.length} ×`, nameOf(found[0]!)].filter(Boolean).join(' · '),
            accept: t('Add'),
            of: found.map(({ id }) => id),
          }),
        )
      }
      update={({ id, ...changed }, _, now) => updateBankOperation({ ...editedOperation(changed, now), id })}
    >
      <FieldFrame label="Type">
        <Segments options={KINDS} {...field('kind')} />
      </FieldFrame>
      <NumberField label="Amount" required {...AMOUNT} {...field('amount')} autoFocus={!operation} />
      <DateField label="Date" value={startOf(values.day)} onChange={(day) => day && set('day', formatDate(day))} past />
      <FormField
        label="Label"
        {...field('check_label')}
        placeholder={t('Check / reference / payer')}
        autoCapitalize="sentences"
      />
      <FormField
        label="Description"
        {...field('description')}
        placeholder={t('Optional')}
        autoCapitalize="sentences"
        multiline
      />
    </RecordEditor>
  );
}

function formOf(operation: BankOperation | undefined, asked: Flow = 'credit'): OperationForm {
  if (!operation) return { kind: asked, amount: '', day: today(), check_label: '', description: '' };
  const { trans_date, check_label, description } = operation;
  const kind = flowOf(operation);
  const date = readDate(trans_date);
  return {
    kind,
    check_label,
    description,
    amount: amountText(operation[kind]),
    day: date ? formatDate(date) : today(),
  };
}

function entryOf(operation: BankOperation): Entry {
  const kind = flowOf(operation);
  return { ...operation, kind, amount: operation[kind] };
}

/** Some have an amount on the other side as well, which stays. */
function sidesOf({ kind, amount }: Pick<Entry, 'kind' | 'amount'>, before?: BankOperation) {
  const { credit, debit } = before && flowOf(before) === kind ? before : { credit: 0, debit: 0 };
  return { credit, debit, [kind]: amount };
}

function editedOperation(
  { kind, amount, ...rest }: Omit<EditedOperation, Flow> & Pick<Entry, 'kind' | 'amount'>,
  now?: BankOperation,
): EditedOperation {
  return { ...rest, ...sidesOf({ kind, amount }, now) };
}
