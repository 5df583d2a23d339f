import type { ReactElement } from 'react';
import { FlatList, StyleSheet } from 'react-native';

import { Text } from '@/kit';

interface FoundListProps<Item> {
  data: readonly Item[];
  renderItem: (item: Item) => ReactElement;
  /** Stands where nothing was found. */
  none: string;
}

/** Below a sheet's search: it keeps its height, so that the sheet stays where it is while the user types. */
export function FoundList<Item extends { key: string }>({ data, renderItem, none }: FoundListProps<Item>) {
  return (
    <FlatList
      data={data}
      keyExtractor={({ key }) => key}
      keyboardShouldPersistTaps="handled"
      initialNumToRender={8}
      windowSize={5}
      style={styles.list}
      ListEmptyComponent={
        <Text tone="quiet" style={styles.none}>
          {none}
        </Text>
      }
      renderItem={({ item }) => renderItem(item)}
    />
  );
}

const styles = StyleSheet.create({
  list: { height: 340, flexGrow: 0, flexShrink: 1 },
  none: { textAlign: 'center', padding: 24 },
});
