/*
 * Checks printed documents and uploaded receipts from the outside, by sending requests as a
 * signed-in user and reading the texts back out of the PDF. `desk` signs somebody in and offers
 * the requests, and `textsOf` unpacks what `print` receives. The tests share one demo, so a
 * receipt that one of them uploads stays for those after it.
 */
import { inflateSync } from 'node:zlib';

import { start } from '../../testing';
import type { DemoFile } from '../../types';

type Row = Record<string, string | number>;

const PICTURE: DemoFile = { name: 'recu.jpg', type: 'image/jpeg', content: new Uint8Array([255, 216, 255]) };

const { ask, demo, signIn } = start();

function desk(user: string) {
  const { own } = signIn(user);
  // Parameters travel as texts, as they would in a real request, and files turn it into a POST.
  const send = (params: object, files?: Record<string, DemoFile>) => {
    const texts = Object.entries({ ...own, ...params }).map(([name, value]) => [name, String(value)]);
    return demo.answer({ method: files ? 'POST' : 'GET', path: '/Helper', params: Object.fromEntries(texts), files });
  };
  return {
    // The high limit is there to get the whole list on one page, since the tests search it.
    invoices: () => (ask({ ...own, plug: 'Invoices', task: 'list', limit: 20_000 }) as { rows: Row[] }).rows,
    upload: (params: object, files = { file: PICTURE }) =>
      send({ plug: 'BankJustificatifs', task: 'upload', ...params }, files).body as Row,
    /** All that the PDF says, or the status that stands in its place. */
    async print(id: unknown, repmode: number) {
      // A refused print has a plain text as its body, so only status 200 is read as a PDF.
      const { status, body } = send({ plug: 'InvoicePreview', package: 'Invoices', id, repmode, target: 1 });
      return status === 200 ? textsOf(Buffer.from((await body) as Uint8Array)) : status;
    },
  };
}

function textsOf(pdf: Buffer) {
  // Latin-1 maps each byte to one character and back, so the compressed streams survive the way
  // through a string.
  const raw = pdf.toString('latin1');
  expect(raw).toMatch(/^%PDF-/);
  // Takes each stream up to its first `endstream`, inflates it, and decodes the hexadecimal texts
  // in front of the `Tj` operators. A stream that is not compressed would make `inflateSync`
  // throw.
  return [...raw.matchAll(/stream\r?\n([^]*?)\r?\nendstream/g)]
    .map(([, stream = '']) => inflateSync(Buffer.from(stream, 'latin1')).toString('latin1'))
    .flatMap((page) => [...page.matchAll(/<(\w+)> Tj/g)])
    .map(([, code = '']) => Buffer.from(code, 'hex').toString('latin1'));
}

test('an invoice prints what is due and paid, its delivery note no price', async () => {
  const { invoices, print } = desk('partner');
  const paid = invoices().find(({ customer_name, paid, type }) => customer_name === 'Demo Fleet' && type === 1 && paid);
  // Groups the digits as `amountText` does for whole sums: 1234567 becomes "1 234 567".
  const due = `${String(paid?.due).replace(/\B(?=(\d{3})+$)/g, ' ')} XAF`;
  const invoice = await print(paid?.id, 3);
  expect(invoice).toEqual(expect.arrayContaining([`Facture n° ${paid?.number}`, 'Demo Fleet', due, 'Facture soldée']));
  const note = await print(paid?.id, 2);
  expect(note).toContain(`Bon de livraison n° ${paid?.number}`);
  expect(String(note)).not.toMatch(/XAF|TVA|Total/);
});

test('nobody prints another customer’s document', async () => {
  const [own, other] = [desk('demo'), desk('client1')];
  const [mine] = own.invoices();
  expect(await own.print(mine?.id, 3)).toContain('Levant Partners');
  expect(await other.print(mine?.id, 3)).toBe(404);
});

test('a receipt is kept with the invoice that was paid, and nowhere without one', async () => {
  const { invoices, print, upload } = desk('partner');
  const bill = invoices().find(({ type, valid }) => type === 1 && valid);
  const invoice_number = bill?.number;
  expect(upload({ invoice_number: 1 })).toMatchObject({ success: false });
  expect(upload({ invoice_number }, { file: { ...PICTURE, type: 'text/html' } })).toMatchObject({ success: false });
  // Asked after the refused uploads and before the accepted one, which shows that a refusal leaves
  // nothing behind.
  expect(await print(bill?.id, 3)).not.toContain('recu.jpg');
  expect(upload({ invoice_number, bankid: 51, description: 'Payment' })).toMatchObject({ success: true });
  expect(await print(bill?.id, 3)).toContain('recu.jpg');
  expect(desk('demo').upload({ invoice_number })).toMatchObject({ success: false });
});
