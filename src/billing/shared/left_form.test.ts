import { currentWire, setWire } from '@/core/server/wire';
import { useDemoServer } from '@/core/testing';

import { ledgerOf } from '../../../demo_server/answers/invoicing/books';
import { paymentRecorder } from './record_payment';

const server = useDemoServer();

test('a payment that is entered again while the first is on its way is asked about', async () => {
  await server.signIn('partner');
  const { payments } = ledgerOf(server.demo.world);
  const before = payments.length;
  const payment = {
    userid: 100,
    date: '2026-12-29',
    amount: 5000,
    method: 1,
    invoices: '',
    bankid: 0,
    descript: '',
    payment_type: 1,
    hold_vat: false,
    hold_is: false,
  };
  const again = jest.fn(() => Promise.reject(new Error('no')));
  const wire = currentWire();
  const slow = async (sent: Parameters<typeof wire.send>[0]) => {
    if (/task=new/.test(String(sent.body))) await new Promise((done) => setTimeout(done, 500));
    return wire.send(sent);
  };
  setWire({ ...wire, send: slow });
  const first = paymentRecorder(100)(payment, again);
  await new Promise((done) => setTimeout(done, 200));
  const second = paymentRecorder(100)(payment, again).catch((failure: Error) => failure.message);
  await first;
  expect(await second).toBe('no');
  expect(payments.length - before).toBe(1);
});
