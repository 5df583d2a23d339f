import { act, render, renderHook, screen } from '@testing-library/react-native';

import { ThemeProvider } from '@/core/theme/theme';

import { Text } from '../look/text';
import { settle } from '../testing';
import { useHeldRows } from './held_rows';
import { List } from './list';

const listOf = (rows: readonly [id: string, text: string][]) => (
  <ThemeProvider>
    <List data={rows} keyOf={([id]) => id} renderItem={([, text]) => <Text>{text}</Text>} />
  </ThemeProvider>
);

test.each(['', '7'])('rows that all have the id "%s" leave no copy behind', async (id) => {
  render(
    listOf([
      [id, 'first'],
      [id, 'second'],
      [id, 'third'],
    ]),
  );
  await settle();
  screen.rerender(listOf([['8', 'new']]));
  // React itself no longer knows of such a copy.
  expect(JSON.stringify(screen.toJSON())).not.toMatch(/first|second|third/);
});

test.each([
  { name: 'new rows wait', data: [1, 2, 3, 4, 5], rows: [3, 4, 5], waiting: 2 },
  { name: 'the last ones, dropped for them, stay', data: [1, 2, 3, 4], rows: [3, 4, 5], waiting: 2 },
  { name: 'a further page comes', data: [3, 4, 5, 6], rows: [3, 4, 5, 6], waiting: 0 },
  { name: 'one that is deleted goes', data: [3, 4], rows: [3, 4], waiting: 0 },
  { name: 'another list takes its place', data: [7, 8], rows: [7, 8], waiting: 0 },
])('while somebody reads further down, $name', ({ data, rows, waiting }) => {
  const { result, rerender } = renderHook((all: number[]) => useHeldRows(all, (row) => row), {
    initialProps: [3, 4, 5],
  });
  act(() => result.current.follow({ nativeEvent: { contentOffset: { y: 120 } } } as never));
  rerender(data);
  expect(result.current).toMatchObject({ rows, waiting });
});
