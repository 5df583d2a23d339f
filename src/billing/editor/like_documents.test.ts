import { useDemoServer } from '@/core/testing';

import { ledgerOf } from '../../../demo_server/answers/invoicing/books';
import { INVOICE, PROPOSITION } from '../shared/labels';
import { documentMaker } from './create_document';
import { newDocument } from './document';
import { NEW_LINE } from './line_draft';

const server = useDemoServer();

test.each([
  ['another text', { descript: 'Box for LT 101' }, { descript: 'Box for LT 102' }],
  ['another kind', { type: PROPOSITION }, { type: INVOICE }],
])('two documents of one number and total, but of %s, both exist', async (_, his, mine) => {
  await server.signIn('partner');
  const { invoice } = newDocument({ customerId: 100, vat: 0.1925 });
  const [colleague, me] = [documentMaker(), documentMaker()];
  await Promise.all([colleague.number(), me.number()]);
  const { documents } = ledgerOf(server.demo.world);
  const before = documents.length;
  const lines = [{ ...NEW_LINE, name: 'Box', price: 60_000 }];
  await colleague.create({ ...invoice, descript: 'Boxes', ...his }, lines);
  await me.create({ ...invoice, descript: 'Boxes', ...mine }, lines);
  expect(documents.length - before).toBe(2);
});
