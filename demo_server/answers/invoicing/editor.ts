import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { DONE } from '../messaging/records';
import { ledgerOf, type BillingDocument, type DocumentType } from './books';
import { billing, deskOf, onClient, onDocument } from './desk';
import { headerOf } from './documents';
import { itemsText, readItems } from './items';

const PRINTED = ['unit', 'vat_reg', 'phone', 'email', 'orderno', 'orderdate', 'note'] as const;

const isAmount = (value: number) => Number.isFinite(value) && value >= 0;

/** What a form says of a document, or why it is refused. */
function readForm({ params, world }: Context, old?: BillingDocument) {
  const [number, type] = [Number(params.number), Number(params.type)];
  const [vat, discount] = [Number(params.vat), Number(params.discount)];
  const lines = readItems(params.items);
  if (!lines.length) return '_NO_ITEMS_';
  if (!params.descript?.trim()) return 'The description is missing.';
  if (!Number.isInteger(number) || number <= 0) return 'The number is missing.';
  if (ledgerOf(world).documents.some((one) => one.number === number && one !== old))
    return `The number ${number} is already taken.`;
  if (![0, 1, 2, 3].includes(type)) return 'This type of document does not exist.';
  if (!isAmount(vat) || !isAmount(discount)) return 'The VAT or the discount cannot be read.';
  if (lines.some(({ price, qty }) => !isAmount(price) || !isAmount(qty))) return 'A line has no proper amount.';
  return {
    number,
    type: type as DocumentType,
    descript: params.descript.trim(),
    lines,
    vat,
    discount,
    discountKind: Number(params.discount_deposit) || 0,
    month: Number(params.month) || 0,
    year: Number(params.year) || 0,
    printed: Object.fromEntries(PRINTED.map((name) => [name, params[name] ?? ''])),
  };
}

export const editorAnswers: Answers = {
  'plug/InvoiceEdit/list': (context) => {
    const document = deskOf(context).documents.find(({ id }) => id === Number(context.params.id));
    if (!document) return refused('This document does not exist.');
    const items = itemsText(context.world, document.client, document.lines);
    return { success: true, rows: [{ ...headerOf(document), items }] };
  },
  'plug/InvoiceEdit/getnum': (context) =>
    deskOf(context).bills
      ? ledgerOf(context.world).documents.reduce((highest, { number }) => Math.max(highest, number), 0) + 1
      : NO_RIGHT,
  'plug/InvoiceEdit/new': onClient(
    'userid',
    billing((client, context) => {
      const form = readForm(context);
      if (typeof form === 'string') return refused(form);
      const { now, world } = context;
      const state = { valid: false, autogen: false, declared: false, settled: [] };
      ledgerOf(world).documents.push({ ...form, ...state, id: world.nextId(), client, at: now });
      return DONE;
    }),
  ),
  'plug/InvoiceEdit/update': onDocument((document, context) => {
    if (document.valid) return refused('A validated document cannot be changed.');
    const form = readForm(context, document);
    if (typeof form === 'string') return refused(form);
    Object.assign(document, form);
    return DONE;
  }),
};
