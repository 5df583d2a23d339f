import { useDemoServer } from '@/core/testing';

import { ledgerOf } from '../../../demo_server/answers/invoicing/books';
import { documentMaker } from './create_document';
import { newDocument } from './document';
import { NEW_LINE } from './line_draft';

const server = useDemoServer();

test('an invoice that is typed again while its form was left and still saves is asked about, and gets another number', async () => {
  await server.signIn('partner');
  const { invoice } = newDocument({ customerId: 100, vat: 0.1925 });
  const { documents } = ledgerOf(server.demo.world);
  const before = documents.length;
  const document = { ...invoice, descript: 'Two trucks' };
  const lines = [{ ...NEW_LINE, name: 'Box', price: 60_000 }];
  const release = server.hold('InvoiceEdit/new');
  const check = jest.fn(async (_: readonly string[]) => {});
  const left = documentMaker().create(document, lines, check);
  await new Promise((done) => setTimeout(done, 50));
  const again = documentMaker();
  await again.number();
  const second = again.create(document, lines, check);
  release();
  await Promise.all([left, second]);
  const numbers = documents.slice(before).map(({ number }) => String(number));
  expect(check.mock.calls).toEqual([[[]], [[numbers[0]]]]);
  expect(new Set(numbers).size).toBe(2);

  await documentMaker().create(document, lines, check);
  expect(check).toHaveBeenLastCalledWith([]);
});
