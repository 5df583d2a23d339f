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

/** An amount that went to the other side must not stay on this one as well. */
const FLOW = [{ kinds: ['credit', 'debit'] }] as const;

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
  return (
    <RecordEditor
      title={t(operation ? 'Edit operation' : 'New operation')}
      editing={editing}
      changed={changed}
      lacking={amount ? undefined : 'Invalid amount.'}
      record={{ ...editedOperation(values, amount ?? 0, operation), bankid }}
      together={FLOW}
      create={(created, agree) =>
        bookOperation(created, (found) =>
          agree({ title: t('The record already exists'), text: nameOf(found), accept: t('Add') }),
        )
      }
      update={updateBankOperation}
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

/** What the form doesn't show is sent back as it was read. */
function editedOperation(
  { kind, day, check_label, description }: Omit<OperationForm, 'amount'>,
  amount: number,
  operation?: BankOperation,
): Omit<EditedOperation, 'bankid'> {
  const kept = operation && flowOf(operation) === kind ? operation : { credit: 0, debit: 0 };
  return {
    trans_date: day,
    value_date: operation?.value_date ?? '',
    check_label,
    description,
    credit: kept.credit,
    debit: kept.debit,
    [kind]: amount,
  };
}
