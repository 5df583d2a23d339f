/*
 * Checks that a reader built with `fields` converts values, drops unknown fields and fills in
 * missing ones.
 */
import { fields, flag, number, optionalText, text } from './read';

test('a record is read by the names of its fields, whatever the server gives', () => {
  const readTicket = fields({ id: number, code: text, note: optionalText, place: fields({ shown: flag }) });
  expect(readTicket({ id: '7', code: 12, place: { shown: 'true' }, other: 1 })).toEqual({
    id: 7,
    code: '12',
    note: undefined,
    place: { shown: true },
  });
  // An array is no record either, and the nested reader still gives its whole shape.
  for (const nothing of [null, 'text', [], { place: 5 }]) {
    expect(readTicket(nothing)).toEqual({ id: 0, code: '', note: undefined, place: { shown: false } });
  }
});
