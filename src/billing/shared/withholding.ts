import { hasCents, toCents } from './money';

/** Of the amount before tax: income tax that a customer may keep back. */
const IS_RATE = 0.022;

interface Withheld {
  hold_vat: boolean;
  hold_is: boolean;
}

/** What a customer owes who settles `base` and gives the taxes that he keeps back to the State himself. */
export function dueFrom(base: number, vat: number, { hold_vat, hold_is }: Withheld) {
  const beforeTax = base / (1 + Math.max(0, vat));
  const withVat = hold_vat ? beforeTax : base;
  return Math.max(0, hold_is ? withVat - beforeTax * IS_RATE : withVat);
}

/** What he pays of it: what stands on the invoice, or without the taxes an amount that there are coins for. */
export function amountToPay(unit: string, ...[base, vat, withheld]: Parameters<typeof dueFrom>) {
  const due = toCents(dueFrom(base, vat, withheld));
  return (withheld.hold_vat || withheld.hold_is) && !hasCents(unit) ? Math.round(due) : due;
}
