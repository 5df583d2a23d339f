import { ChipRow } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import type { BankAccount } from '../api/banks';
import { METHODS } from './labels';

interface PaidByProps {
  /** See `METHODS`. */
  method: number;
  onMethod: (method: number) => void;
  banks: readonly BankAccount[];
  /** 0 for none. */
  bankid: number;
  onBank: (bankid: number) => void;
}

/** How a payment was made, and which of the company's banks got it, as far as it has any. */
export function PaidBy({ method, onMethod, banks, bankid, onBank }: PaidByProps) {
  const choices = [{ value: 0, label: '—' }, ...banks.map(({ id, name }) => ({ value: id, label: name }))];
  return (
    <>
      <FieldFrame label="Method">
        <ChipRow<number> scroll={false} options={METHODS} value={method} onChange={onMethod} />
      </FieldFrame>
      {banks.length > 0 && (
        <FieldFrame label="Bank">
          <ChipRow scroll={false} options={choices} value={bankid} onChange={onBank} />
        </FieldFrame>
      )}
    </>
  );
}
