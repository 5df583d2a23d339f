/** The lines of a document: how they travel, and what they add up to. Nothing is rounded here, only where it is shown. */
import { number, text } from '@/core/server/read';

export interface InvoiceLine {
  qty: number;
  name: string;
  details: string;
  /** How many of them a line by month or by vehicle bills; 0 for the others. */
  vehicles: number;
  price: number;
  /** How it is counted: see `INVOICE_LINE_MODE_LABELS`. */
  mode: string;
  /** The unit of the quantity, by the same letters. */
  usage: string;
  /** Of the product. */
  code: string;
}

/** A line as the server gives it. */
export interface ReadLine extends InvoiceLine {
  /** The names of its vehicles. */
  vehiculeList: string;
  total: number;
}

/** Reads the server's text of a document's lines. */
export const parseInvoiceItems = (items: string): ReadLine[] =>
  items
    .split('*')
    .filter((record) => record.trim())
    .map((record) => {
      const [qty, name, details, vehicles, price, mode, usage, code, vehiculeList] = record.split('|');
      const line: InvoiceLine = {
        qty: number(qty),
        name: text(name),
        details: text(details),
        vehicles: number(vehicles),
        price: number(price),
        mode: mode || 'P',
        usage: text(usage),
        code: text(code),
      };
      const times = /^[MV]$/.test(line.mode) && line.vehicles > 0 ? line.vehicles : 1;
      return { ...line, vehiculeList: text(vehiculeList), total: line.qty * times * line.price };
    });

/**
 * A line as the editor holds it. Saved unchanged it must bill what it billed, but the text that is sent has a number of
 * vehicles for lines by month alone, and none there bills nothing.
 */
export function toEdited({ total: _, vehiculeList: _list, ...line }: ReadLine): InvoiceLine {
  if (line.mode === 'M') return { ...line, vehicles: line.vehicles || 1 };
  const times = line.mode === 'V' && line.vehicles > 0 ? line.vehicles : 1;
  return { ...line, qty: line.qty * times, vehicles: 0 };
}

/** What a line bills once it is saved. */
export const computeLineTotal = ({ qty, price, mode, vehicles }: InvoiceLine) =>
  qty * (mode === 'M' ? vehicles : 1) * price;

export const sumLineTotals = (lines: readonly InvoiceLine[]) =>
  lines.reduce((sum, line) => sum + computeLineTotal(line), 0);

/** The lines as the server takes them. Marks that part fields and records are written otherwise within a text. */
export const buildItemsString = (lines: readonly InvoiceLine[]) =>
  lines
    .map((line) => {
      const { qty, name, details, vehicles, price, mode, usage, code } = line;
      const counted = mode === 'M' ? vehicles : '';
      const fields = [qty, plain(name), plain(details), counted, price, mode, plain(usage), plain(code)];
      // 3 × 33.35 is 100.05000000000001 to the machine.
      const total = Number(computeLineTotal(line).toPrecision(15));
      return `${[...fields, total].join('|')}#`;
    })
    .join('');

const plain = (typed: string) => typed.replaceAll('#', '@').replaceAll('|', '/').replaceAll('*', 'x');

/** What is taken off and put on the sum of the lines. */
export interface InvoiceTerms {
  /** A ratio: 0.2 for 20 %. */
  vat: number;
  /** An amount for an advance, else a ratio of the sum. */
  discount: number;
  /** 0 discount, 1 advance, 2 deposit. */
  discount_deposit: number;
}

export interface InvoiceTotals {
  ht: number;
  discount_amount: number;
  ht_after_discount: number;
  vat_amount: number;
  ttc: number;
}

/** `ht` is the sum of the lines. */
export function computeInvoiceTotals({ vat, discount, discount_deposit }: InvoiceTerms, ht: number): InvoiceTotals {
  const discount_amount = discount_deposit === 1 ? discount : ht * discount;
  const ht_after_discount = Math.max(0, ht - discount_amount);
  const vat_amount = ht_after_discount * vat;
  return { ht, discount_amount, ht_after_discount, vat_amount, ttc: ht_after_discount + vat_amount };
}
