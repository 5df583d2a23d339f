import { failureInWords } from '@/core/server/failure_texts';
import { useDemoServer } from '@/core/testing';
import { files } from '@/platform/files/index.fake';
import { shareSheet } from '@/platform/share/index.fake';

import { shareDeliveryNote, sharePdf } from './papers';

const server = useDemoServer();
const isPreview = ({ params }: { params: Readonly<Record<string, string>> }) => params.plug === 'InvoicePreview';
const PROPOSITION = { id: 7, number: '../12 B', type: 0 };

beforeEach(() => server.signIn('partner'));
afterEach(() => {
  files.reset();
  shareSheet.reset();
});

test('a document is shared as a file whose name leads nowhere else', async () => {
  server.reply(isPreview, '%PDF-1.7');
  await Promise.all([sharePdf(PROPOSITION), shareDeliveryNote({ ...PROPOSITION, number: '' })]);
  expect(server.asked(isPreview).map(({ params }) => params.repmode)).toEqual(['0', '2']);
  expect(shareSheet.shared.map(({ filename }) => filename)).toEqual(['invoice-.._12_B.pdf', 'invoice-7.pdf']);
});

test.each([
  ['an error', 'Failed', () => server.reply(isPreview, '%PDF-', 500)],
  ['a page in its place', 'Failed', () => server.reply(isPreview, '<html>acc_token=1</html>')],
  [
    'an ended session',
    'Session expired, please log in again.',
    () => server.reply(isPreview, '{"success":false,"msg":"NOT_AUTHENTICATED"}'),
  ],
  ['no connection', 'Connection error', () => (server.offline = true)],
  ['a phone that shares nothing', 'Failed', () => [server.reply(isPreview, '%PDF-'), (shareSheet.failures = 1)]],
])('%s is told as "%s"', async (_, told, disturb) => {
  jest.spyOn(console, 'error').mockImplementation();
  disturb();
  const failure = await sharePdf(PROPOSITION).catch((reason: unknown) => reason);
  expect(failureInWords(failure, { refused: 'Failed' })).toBe(told);
  expect(shareSheet.shared).toEqual([]);
});
