import type { RouteTable } from '@/core/navigation/route_table';

/** The billing customer whose papers are shown; without one, everybody's. */
interface OfCustomer {
  customerId?: number;
  customerName?: string;
  currency?: string;
}

export type BillingRoutes = {
  InvoicesMenu: undefined;
  CustomersManager: undefined;
  CustomerDetail: OfCustomer;
  InvoicesList: OfCustomer | undefined;
  /** All but `id` are what the opener saw in its own row, for documents that lack the field. */
  InvoiceDetail: { id: number; valid?: number; payments?: number; paid?: boolean | number };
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
  SettledInvoices: {
    date1: string;
    date2: string;
    filter?: number;
    viewtype?: number;
    modes?: number[];
    currency?: string;
    highlight?: 'fiscal' | 'vat_received' | 'vat_retained' | 'is_received' | 'is_retained' | 'vat_pending';
    mode?: number;
  };
  PaymentsList: OfCustomer | undefined;
  ProductsList: undefined;
  BanksList: undefined;
  BankOperations: { bankid: number; name?: string; editable?: number };
  BankSynthesis: { bankid: number; name?: string };
  CommercialActions: OfCustomer;
  CyclicSettings: OfCustomer;
};

export const billingRoutes: RouteTable<BillingRoutes> = {
  InvoicesMenu: { soon: 'Invoices' },
  CustomersManager: { soon: 'Customers Manager' },
  CustomerDetail: { soon: 'Customer' },
  InvoicesList: { soon: 'Invoices' },
  InvoiceDetail: { soon: 'Invoice' },
  InvoiceEdit: { soon: 'Invoice' },
  SettledInvoices: { soon: 'Settled invoices' },
  PaymentsList: { soon: 'Payments' },
  ProductsList: { soon: 'Products' },
  BanksList: { soon: 'Banks' },
  BankOperations: { soon: 'Bank operations' },
  BankSynthesis: { soon: 'Bank synthesis' },
  CommercialActions: { soon: 'Commercial actions' },
  CyclicSettings: { soon: 'Cyclic settings' },
};
