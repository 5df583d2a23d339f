import { render, screen } from '@testing-library/react-native';

import { ThemeProvider } from '@/core/theme/theme';

import { Text } from '../look/text';
import { settle } from '../testing';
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
