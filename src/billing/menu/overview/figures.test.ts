import { readCustomer } from '../../api/customers';
import { paidRate, sumCustomers, sumOwnInvoices } from './figures';

test('customers are counted once each, and debts of others are not lowered on the list of who owes most', () => {
  const rows = [
    { id: 1, balance: 500, tovalid: 2, vehicles: '3', packageid: '0', acctype: 0 },
    { id: 2, balance: '1500.5', vehicles: null, packageid: 4, acctype: 1 },
    { id: 3, balance: -700, packageid: 4, acctype: 1, active: 0 },
    { id: 4, packageid: '', acctype: 1, disabled: 1 },
  ];
  const figures = sumCustomers(rows.map(readCustomer));
  expect(figures).toMatchObject({
    clients: 4,
    balance: 1300.5,
    toValidate: 2,
    vehicles: 3,
    debtors: 2,
    withoutPackage: 2,
    personal: 1,
    corporate: 1,
    disabled: 2,
    topDebtors: [{ id: 2 }, { id: 1 }],
  });
  const many = Array.from({ length: 30 }, (_, id) => readCustomer({ id, balance: id }));
  expect(sumCustomers(many).topDebtors.map(({ id }) => id)).toEqual(Array.from({ length: 25 }, (_, at) => 29 - at));
});

test('only validated invoices are owed or paid; all documents count', () => {
  const document = { type: 1, valid: 1, payments: 0, due: 0, date: '' };
  const figures = sumOwnInvoices(
    [
      { ...document, due: 1000, payments: 400, date: '2027-01-05' },
      { ...document, due: 1000, payments: 1200, date: '2026-12-31' },
      { ...document, due: 9000, valid: 0 },
      { ...document, due: 9000, type: 0, date: '2027-02-01' },
    ].map((row) => row as never),
  );
  expect(figures).toEqual({ documents: 4, toValidate: 1, toPay: 600, paid: 1600, lastDate: '2027-02-01' });
});

test.each([
  [3000, 1000, 75],
  [399, 601, 40],
  [0, 0, undefined],
])('with %d paid and %d to pay the rate is %s', (paid, toPay, rate) => expect(paidRate({ paid, toPay })).toBe(rate));
