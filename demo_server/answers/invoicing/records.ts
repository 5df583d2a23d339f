import type { Client } from '../../world/clients';
import type { Mode } from './catalogue';

/**
 * One truth for all accounts. What a customer owes, what an invoice still lacks, the taxes of a month or a bank's
 * ledger are never stored: they are computed from these documents and payments whenever somebody asks.
 */
export interface Books {
  /** Oldest first. */
  documents: BillingDocument[];
  /** Oldest first. */
  payments: Payment[];
  banks: Bank[];
}

/** An invoice, or one of the papers before and beside it. */
export interface BillingDocument {
  id: number;
  number: number;
  type: DocumentType;
  client: Client;
  at: number;
  descript: string;
  lines: readonly Line[];
  /** A ratio. */
  vat: number;
  /** An amount when `discountKind` is 1 (an advance), else a ratio. */
  discount: number;
  discountKind: number;
  /** Billing period, `month` from 1. */
  month: number;
  year: number;
  valid: boolean;
  autogen: boolean;
  /** Whether its VAT was declared. */
  declared: boolean;
  /** What its payments have settled of it. */
  settled: readonly Settlement[];
  /** What is printed on it, where that differs from the customer's record. */
  printed: Partial<Record<'unit' | 'vat_reg' | 'phone' | 'email' | 'orderno' | 'orderdate' | 'note', string>>;
}

export const [PROPOSITION, INVOICE, DELIVERY, DEPOSIT] = [0, 1, 2, 3] as const;
export type DocumentType = 0 | 1 | 2 | 3;

export interface Line {
  qty: number;
  name: string;
  details: string;
  /** How many it counts for, 0 when it doesn't say. */
  vehicles: number;
  price: number;
  mode: Mode;
  usage: string;
  code: string;
}

/** What one payment does for one invoice: `amount` includes the taxes that the customer keeps for the State. */
export interface Settlement {
  payment: Payment;
  amount: number;
  heldVat: number;
  heldIs: number;
}

export interface Payment {
  id: number;
  client: Client;
  at: number;
  /** What reaches the bank. */
  amount: number;
  /** 1 cheque, 2 transfer, 3 cash, 4 mobile money, 5 card. */
  method: number;
  /** Numbers of the invoices that it is for, as they were written. */
  invoices: string;
  /** 0 for none. */
  bankid: number;
  descript: string;
  /** 1 payment, 2 deposit, 3 advance. */
  type: number;
  status: PaymentStatus;
  vat: number;
  holdVat: boolean;
  holdIs: boolean;
}

export const [PENDING, APPLIED, REJECTED, CANCELLED] = [0, 1, 2, 3] as const;
export type PaymentStatus = 0 | 1 | 2 | 3;

export interface Bank {
  id: number;
  /** The account whose bank it is. */
  owner: number;
  name: string;
  /** What it held when these books began. */
  opening: number;
  rib: string;
  manager: string;
  phone: string;
  /** Whether a sub-user may write in its ledger. */
  editable: boolean;
}
