/*
 * Ties each billing route to the screen it opens. Every entry imports its screen's module only
 * when `load` is called, so none of them is loaded with this table, and `inLook` then gives the
 * whole table the billing accent.
 */
import { fromBelow, inLook, type RouteTable } from '@/core/navigation/route_table';

import { BILLING_ACCENT } from './kit';
import type { BillingRoutes } from './route_params';

/**
 * Typed by `BillingRoutes`, so a new route needs its parameters there and its screen here. Each
 * `then` picks a named export from the module, so renaming a screen means changing its entry too.
 */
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

/**
 * Only the table with the accent is exported; the bare one stays private to this module.
 */
export const billingRoutes = inLook({ accent: BILLING_ACCENT }, table);
