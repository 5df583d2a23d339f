import type { FinanceFilter, FinanceView } from './api/finances';

/** The billing customer whose papers are shown; without one, everybody's. */
interface OfCustomer {
  customerId?: number;
  customerName?: string;
  currency?: string;
}

/** The figure whose invoices are shown. */
export type Highlight = 'fiscal' | 'vat_received' | 'vat_retained' | 'is_received' | 'is_retained' | 'vat_pending';

/** A link tells the days at most; without them the page shows this month. */
interface SettledInvoices {
  date1?: string;
  date2?: string;
  filter?: FinanceFilter;
  viewtype?: FinanceView;
  modes?: readonly number[];
  highlight?: Highlight;
  /** Of the payments: see `METHODS`. */
  mode?: number;
}

export type BillingRoutes = {
  InvoicesMenu: undefined;
  CustomersManager: undefined;
  CustomerDetail: OfCustomer;
  InvoicesList: OfCustomer | undefined;
  /** All but `id` are what the opener saw in its own row, for documents that lack the field. */
  InvoiceDetail: { id: number; valid?: number; payments?: number; paid?: boolean };
  InvoiceEdit: {
    id?: number;
    convertFromId?: number;
    /** 1 makes an invoice, 0 a proposition. */
    type?: 0 | 1;
    customerId?: number;
    customerName?: string;
    vat?: number;
    unit?: string;
    vat_reg?: string;
    phone?: string;
    email?: string;
  };
  SettledInvoices: SettledInvoices | undefined;
  PaymentsList: OfCustomer | undefined;
  ProductsList: undefined;
  BanksList: undefined;
  BankOperations: { bankid: number; name?: string; editable?: boolean };
  BankSynthesis: { bankid: number; name?: string };
  CommercialActions: OfCustomer;
  CyclicSettings: OfCustomer;
};
