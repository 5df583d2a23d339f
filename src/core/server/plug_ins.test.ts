import { readPage } from './plug_ins';

test.each([
  [{ rows: [{ id: 1 }, null], totalCount: '12', total: 3 }, 1, 12],
  // Further pages may follow one that doesn't say how many rows there are.
  [[{ id: 1 }], 1, undefined],
  [{ success: true }, 0, undefined],
])('%j is a list', (reply, count, total) => {
  const page = readPage(reply);
  expect([page.rows.length, page.total]).toEqual([count, total]);
});

test.each([
  [{ success: false, msg: 'Busy', rows: [] }, 'Busy'],
  ['Busy', 'Busy'],
  ['{"rows":[{"id":1,"na', ''],
  ['', 'Empty response'],
])('%j is none', (reply, message) => {
  expect(() => readPage(reply)).toThrow(expect.objectContaining({ message }));
});
