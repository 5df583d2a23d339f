import { invoiceNumbers, type PaymentRecord } from '../api/payments';

/** What a save of a waiting payment sends, as it was read. */
export function editedPayment(payment: PaymentRecord) {
  const { date, amount = 0, method, bankid, descript, vat, hold_vat, hold_is } = payment;
  const invoices = invoiceNumbers(payment.invoices).join(',');
  return { date, amount, method: method || 1, bankid, descript, invoices, vat, hold_vat, hold_is };
}
