import { listed } from './requests';

test.each([
  [{ success: false, rows: [], totalCount: 0 }, 0],
  [{ success: false, rows: [{ id: 1 }] }, 1],
  [[{ id: 1 }], 1],
  [{ success: true }, 0],
])('%j is a list', (reply, count) => {
  expect(listed(reply).rows).toHaveLength(count);
});

test.each([
  [{ success: false, msg: 'Busy' }, 'Busy'],
  [false, ''],
  [null, ''],
  ['', 'Empty response'],
])('%j is no empty list', (reply, message) => {
  expect(() => listed(reply)).toThrow(expect.objectContaining({ message }));
});
