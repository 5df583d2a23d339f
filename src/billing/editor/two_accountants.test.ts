/**
 * Two accountants make and change the same invoices, over a line that loses and delays, on a server that writes as it likes.
 * Whatever happens: nothing that one has done is undone unasked, nothing is there twice, and what is told holds.
 */
import { agreeToUndo, type Question } from '@/core/state/write';
import { useDemoServer } from '@/core/testing';

import type { BillingDocument } from '../../../demo_server/answers/invoicing/books';
import { getInvoiceDetail } from '../api/invoices';
import { CUSTOMER, lineOf, plainly, openOffice } from '../testing';
import { documentChanger } from './change_document';
import { documentMaker } from './create_document';
import { ADVANCE, draftOf, newDocument, openedDocument, type DocumentDraft } from './document';

const office = openOffice(useDemoServer());
const { next } = office;

const FIELDS = ['descript', 'note', 'vat', 'kind', 'discount', 'period', 'lines'] as const;
type Field = (typeof FIELDS)[number];
type Content = Record<Field, unknown>;

const pricesOf = (lines: readonly { price: number }[]) => lines.map(({ price }) => price.toFixed(2)).join();

const contentOf = ({
  descript,
  printed,
  vat,
  discount,
  discountKind,
  month,
  year,
  lines,
}: BillingDocument): Content => ({
  descript: plainly(descript),
  note: plainly(printed.note),
  vat,
  kind: discountKind,
  discount,
  period: `${month} ${year}`,
  lines: pricesOf(lines),
});

const typedIn = ({ descript, note, vat, discount, discount_deposit, month, year, lines }: DocumentDraft): Content => ({
  descript: plainly(descript),
  note: plainly(note),
  vat: Number(vat) / 100,
  kind: discount_deposit,
  discount: Number(discount),
  period: `${month} ${year}`,
  lines: pricesOf(lines),
});

const discountOf = (kind: number) => (kind === ADVANCE ? next() * 10 : (next() + 10) / 100);

function typeIn(draft: DocumentDraft, field: Field): DocumentDraft {
  const kind = draft.discount_deposit === ADVANCE ? 2 : ADVANCE;
  const changes: Record<Field, () => Partial<DocumentDraft>> = {
    descript: () => ({ descript: `L’objet ${next()}` }),
    note: () => ({ note: `L’avis ${next()}` }),
    vat: () => ({ vat: String(next()) }),
    kind: () => ({ discount_deposit: kind, discount: String(discountOf(kind)) }),
    discount: () => ({ discount: String(discountOf(draft.discount_deposit)) }),
    period: () => ({ year: 2000 + next() }),
    lines: () => ({ lines: [lineOf(next() + 0.126)] }),
  };
  return { ...draft, ...changes[field]() };
}

/** What the colleague does to a document. */
function correct(document: BillingDocument, field: Field) {
  const kind = document.discountKind === ADVANCE ? 2 : ADVANCE;
  const changes: Record<Field, () => Partial<BillingDocument>> = {
    descript: () => ({ descript: `Son objet ${next()}` }),
    note: () => ({ printed: { ...document.printed, note: `Son avis ${next()}` } }),
    vat: () => ({ vat: next() / 100 }),
    kind: () => ({ discountKind: kind, discount: discountOf(kind) }),
    discount: () => ({ discount: discountOf(document.discountKind) }),
    period: () => ({ year: 2000 + next() }),
    lines: () => ({ lines: [lineOf(next())] }),
  };
  Object.assign(document, changes[field]());
}

test('a change of an invoice undoes nobody’s work, and has worked where that is told', async () => {
  await office.histories(async () => {
    const { by } = office;
    const document = office.invoice({ vat: 0.1925, discount: 0.1, printed: { note: 'Merci' } });
    const opened = openedDocument((await office.calmly(() => getInvoiceDetail(document.id, CUSTOMER)))!);
    const change = documentChanger(opened);
    let draft = draftOf(opened);
    const was = typedIn(draft);

    /** What he has ever changed. */
    const his = new Set<Field>();
    /** What he has done since the form opened, and whether my change was on its way already. */
    let theirs: { field: Field; value: unknown; isAfter: boolean }[] = [];
    office.colleague = (isAfter) => {
      if (by.random() < 0.5) return;
      const before = contentOf(document);
      correct(document, by.any(FIELDS));
      const now = contentOf(document);
      const changed = FIELDS.filter((field) => now[field] !== before[field]);
      for (const field of changed) his.add(field);
      theirs.push(...changed.map((field) => ({ field, value: now[field], isAfter })));
    };
    /** What he had done before may be replaced by my own choice of the same. */
    const goOut = () => (theirs = theirs.map((one) => ({ ...one, isAfter: false })));
    office.colleague(false);

    const touched = new Set<Field>();
    /** What of his I know that I replace. */
    const known = new Set<string>();
    for (let press = 0, told = ''; press < 4 && told !== 'done' && told !== 'left'; press++) {
      draft = typeIn(draft, by.any(FIELDS));
      const mine = typedIn(draft);
      for (const field of FIELDS) if (mine[field] !== was[field]) touched.add(field);
      goOut();
      const answer = ({ title }: Question) => {
        const isNo = by.random() < 0.3;
        // Whoever has looked at the other's lines knows what he replaces.
        if (isNo && title !== 'Lines') return false;
        const agreed: readonly Field[] = title === 'Lines' ? ['lines'] : ['kind', 'discount'];
        // Nobody is asked about what he has done himself.
        expect(agreed.some((field) => his.has(field))).toBe(true);
        for (const { field, value } of theirs) if (agreed.includes(field)) known.add(`${field} ${String(value)}`);
        goOut();
        return !isNo;
      };
      told = await office.press(
        (agree) =>
          change(draft, {
            decide: ({ lines }) => agree({ title: 'Lines', of: lines }),
            undo: agreeToUndo(agree, (key) => key ?? ''),
          }),
        { answer },
      );
      const now = contentOf(document);
      for (const field of FIELDS) {
        const last = theirs.findLast((one) => one.field === field);
        const isKnown = last && known.has(`${field} ${String(last.value)}`);
        if (last && !isKnown && (last.isAfter || !touched.has(field) || field === 'lines'))
          expect([field, now[field]]).toEqual([field, last.value]);
        else if (told === 'done' && touched.has(field)) expect([field, now[field]]).toEqual([field, mine[field]]);
      }
    }
  });
}, 60_000);

const shortly = ({ descript, lines }: Pick<BillingDocument, 'descript'> & { lines: readonly { price: number }[] }) =>
  plainly(descript, pricesOf(lines));

test('a new invoice is made once, as it was typed last', async () => {
  await office.histories(async () => {
    const { by } = office;
    const { documents } = office.books();
    const first = office.invoice();
    const his = new Map([[first, shortly(first)]]);
    /** What he has noted on mine. */
    const notes = new Map<BillingDocument, string>();
    let hasTakenNumber = false;
    office.colleague = () => {
      const mine = documents.find((one) => !his.has(one));
      if (mine && by.random() < 0.3) {
        correct(mine, 'note');
        notes.set(mine, mine.printed.note!);
      }
      if (by.random() < 0.7) return;
      const document = office.invoice({ lines: [lineOf(next() * 1000)] });
      his.set(document, shortly(document));
      hasTakenNumber = true;
    };
    const { number, create } = documentMaker();
    if (by.random() < 0.7) await office.calmly(number);
    office.colleague(false);

    const { invoice } = newDocument({ customerId: CUSTOMER, vat: 0.1925 });
    const typeNew = () => ({ descript: `L’objet ${next()}`, lines: [lineOf(next() + 0.126)] });
    let mine = typeNew();
    const typed = new Set<string>();
    for (let press = 0, told = ''; press < 5 && told !== 'done' && told !== 'left'; press++) {
      typed.add(shortly(mine));
      const { descript, lines } = mine;
      told = await office.press(() => create({ ...invoice, descript }, lines), {
        orElse: (failure) => hasTakenNumber && failure.includes('taken'),
      });
      // The next try has another one, unless it couldn't be found out whose it was.
      if (told.includes('taken') && !office.isFaulty) hasTakenNumber = false;
      const made = documents.filter((one) => !his.has(one)).map(shortly);
      expect(made.length).toBeLessThan(2);
      expect(made.filter((one) => !typed.has(one))).toEqual([]);
      if (told === 'done') expect(made).toEqual([shortly(mine)]);
      for (const [one, content] of his) expect(shortly(one)).toBe(content);
      // What I have typed since takes the place of all that was sent.
      if (typed.size === 1) for (const [one, note] of notes) expect(one.printed.note).toBe(note);
      if (by.random() < 0.3) mine = { ...mine, lines: typeNew().lines };
      else if (by.random() < 0.3) mine = { ...mine, descript: typeNew().descript };
    }
  });
}, 60_000);
