import { currentWire, setWire } from '@/core/server/wire';
import { useDemoServer } from '@/core/testing';

import { movementsOf } from '../../../demo_server/answers/banking/movements';
import { ledgerOf } from '../../../demo_server/answers/invoicing/books';
import { bookOperation } from '../banks/stored_operations';
import { paymentRecorder, recordPayment } from './record_payment';

const server = useDemoServer();

const TODAY = '2026-12-29';
const PAYMENT = {
  userid: 100,
  date: TODAY,
  amount: 5000,
  method: 1,
  invoices: '',
  bankid: 0,
  descript: '',
  payment_type: 1,
  hold_vat: false,
  hold_is: false,
};
const OPERATION = {
  bankid: 51,
  trans_date: TODAY,
  value_date: '',
  check_label: 'Rent',
  description: '',
  credit: 0,
  debit: 5000,
};

type Again = () => Promise<void>;

test.each([
  ['payment', (again: Again) => recordPayment(paymentRecorder(100), PAYMENT, again)],
  ['bank operation', (again: Again) => bookOperation(OPERATION, again)],
])('a %s that is entered again while the first is on its way is asked about', async (_, enter) => {
  await server.signIn('partner');
  const stored = () => ledgerOf(server.demo.world).payments.length + movementsOf(server.demo.world).length;
  const before = stored();
  const wire = currentWire();
  setWire({
    ...wire,
    async send(sent) {
      if (/task=new/.test(String(sent.body))) await new Promise((done) => setTimeout(done, 100));
      return wire.send(sent);
    },
  });
  const again = () => Promise.reject(new Error('No'));
  const first = enter(again);
  await expect(enter(again)).rejects.toThrow('No');
  await first;
  expect(stored() - before).toBe(1);
});
