/** A line as it is typed. */
import { AMOUNT, amountText, numberText, readNumber, type NumberLimits } from '@/kit';

import type { BillingProduct } from '../api/products';
import type { InvoiceLine } from '../shared/lines';

export interface LineDraft extends Pick<InvoiceLine, 'name' | 'mode' | 'code'> {
  qty: string;
  price: string;
  vehicles: string;
}

export const NEW_LINE: InvoiceLine = {
  qty: 1,
  name: '',
  details: '',
  vehicles: 0,
  price: 0,
  mode: 'P',
  usage: '',
  code: '',
};

export const lineOf = ({ name, price = 0, mode, usage, code }: BillingProduct): InvoiceLine => ({
  ...NEW_LINE,
  name,
  price,
  mode: mode || NEW_LINE.mode,
  usage: usage || mode,
  code,
});

export const VEHICLES: NumberLimits = { whole: true, min: 0 };

/** A price of 0 leaves its field empty: digits typed beside a 0 would make another number. */
export const typedLine = ({ name, qty, price, mode, vehicles, code }: InvoiceLine): LineDraft => ({
  name,
  mode,
  code,
  qty: amountText(qty),
  price: price ? amountText(price) : '',
  vehicles: numberText(vehicles || 1),
});

/** The line that was typed over the opened one; with `wrong`, a text among it that is no number counts as 0. */
export function readLine(draft: LineDraft, opened: InvoiceLine) {
  const { name, mode, code } = draft;
  const untouched = typedLine(opened);
  const read = (field: 'qty' | 'price' | 'vehicles', limits: NumberLimits) =>
    draft[field] === untouched[field] ? { value: opened[field], error: '' } : readNumber(draft[field], limits);
  const qty = read('qty', AMOUNT);
  const price = read('price', AMOUNT);
  const vehicles = mode === 'M' ? read('vehicles', VEHICLES) : { value: 0, error: '' };
  const line: InvoiceLine = {
    name: name.trim(),
    details: opened.details,
    code: code.trim(),
    mode,
    qty: qty.value ?? 0,
    price: price.value ?? 0,
    // Without a vehicle a line by month would bill nothing.
    vehicles: mode === 'M' ? vehicles.value || 1 : 0,
    // A unit that was only the way of counting goes with it: nobody buys twelve pieces of a month.
    usage: !opened.usage || opened.usage === opened.mode ? mode : opened.usage,
  };
  return { line, wrong: Boolean(qty.error || price.error || vehicles.error) };
}
