import type { ReactNode } from 'react';

import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { ChipRow, FormField, NumberField, OldNotice } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import type { BankAccount } from '../api/banks';
import { METHODS } from './labels';
import { AMOUNT } from './money';

interface Field<Value> {
  value: Value;
  onChange: (value: Value) => void;
}

interface PaymentFieldsProps {
  /** The currency. */
  unit: string;
  banks: Loaded<BankAccount[]>;
  amount: Field<string>;
  /** See `METHODS`. */
  method: Field<number>;
  /** Which of the company's banks got it, as far as it has any; 0 for none. */
  bank: Field<number>;
  notes: Field<string>;
  /** What stands below the amount. */
  children?: ReactNode;
}

/** What the forms of all payments ask. */
export function PaymentFields({ unit, banks, amount, method, bank, notes, children }: PaymentFieldsProps) {
  const t = useT();
  const choices = [{ value: 0, label: '—' }, ...(banks.data ?? []).map(({ id, name }) => ({ value: id, label: name }))];
  return (
    <>
      <NumberField label="Amount" {...AMOUNT} min={0} required unit={unit} {...amount} />
      {children}
      <FieldFrame label="Method">
        <ChipRow<number> scroll={false} options={METHODS} {...method} />
      </FieldFrame>
      {choices.length > 1 && (
        <FieldFrame label="Bank">
          <ChipRow scroll={false} options={choices} {...bank} />
        </FieldFrame>
      )}
      {banks.failed && !banks.data && <OldNotice failed={banks.failed} onRetry={banks.reload} />}
      <FormField label="Notes" {...notes} placeholder={t('Optional')} autoCapitalize="sentences" multiline lines={2} />
    </>
  );
}
