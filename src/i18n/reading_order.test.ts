import { inReadingOrder } from './reading_order';
import { readInOrder, typeset } from './typeset';

beforeAll(() => readInOrder(inReadingOrder));

/** Shows the marks: ⟨ ⟩ around what reads from left to right, { } around what has an order of its own, > for a direction set, _ for a blank that doesn't break. */
function marked(text: string) {
  const open: string[] = [];
  return typeset(text)
    .replace('\u200e', '>')
    .replace(/[\u2066\u2068\u2069\u00a0]/g, (mark) => {
      if (mark === '\u00a0') return '_';
      if (mark === '\u2069') return open.pop() ?? '?';
      open.push(mark === '\u2066' ? '⟩' : '}');
      return mark === '\u2066' ? '⟨' : '{';
    });
}

test.each([
  ['Supprimer ? Non !', 'Supprimer_? Non_!'],
  ['−20,000 · LT 101 AA', '−20,000 · LT 101 AA'],
  ['באיחור 26 h', 'באיחור ⟨26 h⟩'],
  ['סה"כ (כולל מע"מ): 500,850 XAF', 'סה"כ (כולל מע"מ): ⟨500,850 XAF⟩'],
  ['שמן ב-50,000 ק"מ', 'שמן ב-⟨50,000⟩ ק"מ'],
  ['29.12 · 3 כלי רכב, 45 km', '>29.12 · {3 כלי רכב, ⟨45 km⟩}'],
  ['עבודות: 171,000 · −20,000', 'עבודות: 171,000 · {−20,000}'],
  ['مجموع: ۵۰۰٬۸۵۰ XAF', 'مجموع: ⟨۵۰۰٬۸۵۰ XAF⟩'],
  ['1 חודש × 45 כלי רכב × 8,000', '1 חודש × 45 כלי רכב × 8,000'],
])('"%s" is drawn in its order', (text, expected) => {
  expect(marked(text)).toBe(expected);
});
