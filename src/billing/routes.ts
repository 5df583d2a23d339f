import { fromBelow, inLook, type RouteTable } from '@/core/navigation/route_table';

import { BILLING_ACCENT } from './kit';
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

const table: RouteTable<BillingRoutes> = {
  InvoicesMenu: { load: () => import('./menu/invoices_menu_screen').then((m) => m.InvoicesMenuScreen) },
  CustomersManager: {
    load: () => import('./customers/customers_manager_screen').then((m) => m.CustomersManagerScreen),
  },
  CustomerDetail: { load: () => import('./customer/customer_detail_screen').then((m) => m.CustomerDetailScreen) },
  InvoicesList: { load: () => import('./invoices/invoices_list_screen').then((m) => m.InvoicesListScreen) },
  InvoiceDetail: { load: () => import('./invoice/invoice_detail_screen').then((m) => m.InvoiceDetailScreen) },
  InvoiceEdit: {
    load: () => import('./editor/invoice_edit_screen').then((m) => m.InvoiceEditScreen),
    options: fromBelow,
  },
  SettledInvoices: { load: () => import('./settled/settled_invoices_screen').then((m) => m.SettledInvoicesScreen) },
  PaymentsList: { load: () => import('./payments/payments_list_screen').then((m) => m.PaymentsListScreen) },
  ProductsList: { load: () => import('./products/products_list_screen').then((m) => m.ProductsListScreen) },
  BanksList: { load: () => import('./banks/banks_list_screen').then((m) => m.BanksListScreen) },
  BankOperations: { load: () => import('./banks/bank_operations_screen').then((m) => m.BankOperationsScreen) },
  BankSynthesis: { load: () => import('./synthesis/bank_synthesis_screen').then((m) => m.BankSynthesisScreen) },
  CommercialActions: {
    load: () => import('./actions/commercial_actions_screen').then((m) => m.CommercialActionsScreen),
  },
  CyclicSettings: { load: () => import('./cyclic/cyclic_settings_screen').then((m) => m.CyclicSettingsScreen) },
};

export const billingRoutes = inLook({ accent: BILLING_ACCENT }, table);
