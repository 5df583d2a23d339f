import { memo, useEffect, useRef, type ReactElement } from 'react';
import { FlatList, RefreshControl, StyleSheet, View, type ViewStyle } from 'react-native';

import { useBottomInset } from '../frame/insets';
import { useScrollReach } from '../frame/width';
import { useTones } from '../look/tones';
import { useHeldRows, WaitingRows } from './held_rows';

interface ListProps<Item> {
  data: readonly Item[];
  renderItem: (item: Item, position: number) => ReactElement | null;
  keyOf: (item: Item, position: number) => string | number;
  /** The rows are cards, which stand apart from each other. */
  cards?: boolean;
  /** Shown in place of the rows when there are none. */
  empty?: ReactElement;
  header?: ReactElement;
  footer?: ReactElement;
  onRefresh?: () => void;
  refreshing?: boolean;
  /** The last rows come into sight. */
  onEnd?: () => void;
  /** For tall rows that take long to draw: fewer are drawn at once, and fewer stand ready beyond the screen. */
  heavy?: boolean;
  /** How many rows the first drawing has, for rows that each hold several cards. */
  first?: number;
  /** What the rows were narrowed by: with another search or filter the list begins at its top again. */
  narrowedBy?: string;
  /** New rows come in at the top by themselves: they wait while somebody reads further down. */
  live?: boolean;
}

/** A browser would keep a list's end in sight when a page comes in above it, and so read all of them. */
export const UNANCHORED = { overflowAnchor: 'none' } as ViewStyle;

/** A list of any length: only the rows near the screen are drawn. It stands in a Screen with `scroll={false}`. */
export function List<Item>({
  data,
  renderItem,
  keyOf,
  cards = false,
  empty,
  header,
  footer,
  onRefresh,
  refreshing = false,
  onEnd,
  heavy = false,
  first = heavy ? 7 : 12,
  narrowedBy,
  live = false,
}: ListProps<Item>) {
  const { tint } = useTones();
  const bottom = useBottomInset();
  const reach = useScrollReach();
  const { rows, waiting, follow, release } = useHeldRows(data, keyOf, narrowedBy);
  const keys = keysOf(rows, keyOf);
  const list = useRef<FlatList<Item>>(null);
  const toTop = () => list.current?.scrollToOffset({ offset: 0, animated: false });
  useEffect(() => toTop(), [narrowedBy]);
  return (
    // In a browser the list's own style is given to the refresh control around it as well.
    <View style={[{ flexGrow: 1, flexShrink: 1 }, reach.outer]}>
      <FlatList
        ref={list}
        data={rows}
        onScroll={live ? follow : undefined}
        renderItem={({ item, index }) => (
          <Row item={item} position={index} isCard={cards} render={renderItem as RowProps['render']} />
        )}
        keyExtractor={(_, index) => keys[index]!}
        ListEmptyComponent={empty}
        ListHeaderComponent={header}
        ListFooterComponent={footer}
        onEndReached={onEnd}
        onEndReachedThreshold={0.5}
        initialNumToRender={first}
        maxToRenderPerBatch={heavy ? 3 : 10}
        windowSize={heavy ? 5 : 9}
        keyboardShouldPersistTaps="handled"
        style={UNANCHORED}
        contentContainerStyle={[{ flexGrow: 1, paddingBottom: bottom + 16 }, reach.content]}
        refreshControl={onRefresh && <RefreshControl refreshing={refreshing} onRefresh={onRefresh} colors={[tint]} />}
      />
      {waiting > 0 && (
        <WaitingRows
          count={waiting}
          onPress={() => {
            toTop();
            release();
          }}
        />
      )}
    </View>
  );
}

/** A server may give two rows the same id, or none. With the same key one of them would stay on the screen for good. */
function keysOf<Item>(data: readonly Item[], keyOf: ListProps<Item>['keyOf']) {
  const taken = new Set<string>();
  return data.map((item, index) => {
    const own = String(keyOf(item, index));
    const key = own && !taken.has(own) ? own : `${own}#${index}`;
    taken.add(key);
    return key;
  });
}

interface RowProps {
  item: unknown;
  position: number;
  isCard: boolean;
  render: (item: unknown, position: number) => ReactElement | null;
}

/** In a browser the list would draw all its rows again each time that a few more come within reach. */
const Row = memo(function Row({ item, position, isCard, render }: RowProps) {
  const row = render(item, position);
  return isCard ? <View style={styles.card}>{row}</View> : row;
});

const styles = StyleSheet.create({ card: { marginHorizontal: 12, marginTop: 10 } });
