import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { AMOUNT, ChipRow, FormField, NumberField, OldNotice, optionOf } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import type { BankAccount } from '../api/banks';
import { CASH, METHODS, MOBILE_MONEY } from './labels';
import { useBillingPrefs } from './prefs';

interface Field<Value> {
  value: Value;
  onChange: (value: Value) => void;
}

/** `unit` is the currency. */
export const AmountField = ({ unit, ...amount }: Field<string> & { unit: string }) => (
  <NumberField label="Amount" {...AMOUNT} min={0} required unit={unit} {...amount} />
);

interface PaymentFieldsProps {
  banks: Loaded<BankAccount[]>;
  /** See `METHODS`. */
  method: Field<number>;
  /** Which of the company's banks got it, as far as it has any; 0 for none. */
  bank: Field<number>;
  notes: Field<string>;
}

/** What the forms of all payments ask besides the amount. */
export function PaymentFields({ banks, method, bank, notes }: PaymentFieldsProps) {
  const t = useT();
  const choices = [{ value: 0, name: '—' }, ...(banks.data ?? []).map(optionOf)];
  return (
    <>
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

/**
 * The bank of a new payment: the chosen one, else that of the last payment of its method, since cash rarely goes where
 * transfers do; else the first, and none for what no bank takes. `keep` remembers it for the next one.
 */
export function useBankOf(method: number, { data: banks = [] }: Loaded<BankAccount[]>, chosen: number | undefined) {
  const [{ payBanks = {} }, setPrefs] = useBillingPrefs();
  const last = payBanks[method];
  const first = method === CASH || method === MOBILE_MONEY ? 0 : banks[0]?.id;
  const usual = last === 0 || banks.some(({ id }) => id === last) ? last : first;
  const bankid = chosen ?? usual ?? 0;
  return { bankid, keep: () => setPrefs({ payBanks: { ...payBanks, [method]: bankid } }) };
}
