import { Fragment, useDeferredValue, useEffect, useEffectEvent, useRef, useState, type ReactElement } from 'react';
import { ScrollView, StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { IconButton } from '../buttons/icon_button';
import { useScrollReach } from '../frame/width';
import { UNANCHORED } from '../lists/list';
import { useTones } from '../look/tones';

interface EndListProps<Item> {
  items: readonly Item[];
  /** How many of them were written by somebody. The list shows its end when there are more or fewer. */
  count?: number;
  renderItem: (item: Item) => ReactElement;
  /** Rows come by themselves all the time: they don't take whoever reads older ones away from there. */
  streams?: boolean;
  /** Above the first row: what asks for older ones. */
  header?: ReactElement | false;
  /** In place of the rows when there are none. */
  empty?: ReactElement;
}

/** Rows that the first drawing has: more than a screen holds. */
const FIRST = 15;
/** Rows that are drawn from the end on; as many again whenever the user comes near the first of them. */
const SHARE = 60;
/** Further than this above its end, the list has been scrolled away from it. */
const AWAY = 240;
/** In a stream the next row would soon take the user back. */
const AWAY_FROM_STREAM = 40;
const ARRIVED = 8;
/** New rows have been laid out by then. */
const SCROLL_AFTER = 80;

/**
 * Starts at its end and stays there. A list of the system's kind knows the place of its last row only when all rows
 * before it have been drawn, and one that stands upside down takes no mouse wheel: so this one draws its last rows, and
 * those above them as the user comes to them.
 */
export function EndList<Item extends { key: string | number }>({
  items,
  count = items.length,
  renderItem,
  streams = false,
  header,
  empty,
}: EndListProps<Item>) {
  const reach = useScrollReach();
  const list = useRef<ScrollView>(null);
  const [share, setShare] = useState(SHARE);
  const [isAway, setAway] = useState(false);
  const drawn = useDeferredValue(share, FIRST);

  /** On its way to the end, until it arrives or the user turns back. What comes in above would stop it short. */
  const isReturning = useRef(false);
  const last = useRef({ height: 0, above: 0 });

  const returnToEnd = () => {
    isReturning.current = true;
    list.current?.scrollToEnd({ animated: true });
  };
  const stayAtEnd = () => {
    if (!isAway) list.current?.scrollToEnd({ animated: false });
    else if (isReturning.current) returnToEnd();
  };
  const follow = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    const [above, visible] = [contentOffset.y, layoutMeasurement.height];
    const below = contentSize.height - above - visible;
    const hasTurned = last.current.height === contentSize.height && above < last.current.above;
    if (below < ARRIVED || hasTurned) isReturning.current = false;
    // Tall rows that have come in since are no reason: only the user leaves the end.
    const hasLeft = isAway || above < last.current.above;
    last.current = { height: contentSize.height, above };
    setAway(hasLeft && below > (streams ? AWAY_FROM_STREAM : AWAY));
    if (!isReturning.current && above < visible && drawn < items.length) setShare(drawn + SHARE);
  };

  const newest = items.at(-1)?.key;
  const showNewest = useEffectEvent(() => {
    if (!streams || !isAway) returnToEnd();
  });
  useEffect(() => {
    if (count === 0) return;
    const timer = setTimeout(() => showNewest(), SCROLL_AFTER);
    return () => clearTimeout(timer);
  }, [count, newest]);

  // In a stream a first row goes for each that comes: held in place, the rows would drift away from the end.
  const holdsRows = !streams || isAway;
  return (
    <View style={[styles.fill, reach.outer]}>
      <ScrollView
        ref={list}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={64}
        onScroll={follow}
        onContentSizeChange={stayAtEnd}
        onLayout={stayAtEnd}
        // What comes in above leaves the rows before the user where they are.
        maintainVisibleContentPosition={holdsRows ? { minIndexForVisible: 1 } : undefined}
        style={!holdsRows && UNANCHORED}
        contentContainerStyle={[styles.content, reach.content]}
      >
        <View>{header}</View>
        {items.length === 0
          ? empty
          : items.slice(-drawn).map((item) => <Fragment key={item.key}>{renderItem(item)}</Fragment>)}
      </ScrollView>
      {isAway && <ToEnd onPress={returnToEnd} />}
    </View>
  );
}

function ToEnd({ onPress }: { onPress: () => void }) {
  const { colors, tint } = useTones();
  return (
    <IconButton
      glyph="arrow-down2"
      label="To the latest message"
      color={tint}
      onPress={onPress}
      style={[styles.toEnd, { backgroundColor: colors.surface, borderColor: colors.border }]}
    />
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { flexGrow: 1, justifyContent: 'flex-end', paddingVertical: 8 },
  toEnd: { position: 'absolute', right: 12, bottom: 12, borderWidth: StyleSheet.hairlineWidth },
});
