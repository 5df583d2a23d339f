import { useState } from 'react';
import { StyleSheet, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';

import { Button } from '../buttons/button';
import { useTones } from '../look/tones';

interface Held<Item> {
  rows: readonly Item[];
  narrowedBy: string | undefined;
}

/**
 * For a list that new rows enter at its top by themselves. Whoever has scrolled away from there goes on reading the rows
 * that there were; those that have come in since are only counted.
 */
export function useHeldRows<Item>(
  data: readonly Item[],
  keyOf: (item: Item, position: number) => string | number,
  narrowedBy?: string,
) {
  const [held, setHeld] = useState<Held<Item>>();
  // Another search begins at the top, and rows that are gone altogether must not seem to be there.
  const isOver = held && (!data.length || held.narrowedBy !== narrowedBy);
  if (isOver) setHeld(undefined);
  const rows = held && !isOver ? held.rows : data;
  const known = rows === data ? undefined : new Set(rows.map(keyOf));
  return {
    rows,
    waiting: known ? data.filter((item, position) => !known.has(keyOf(item, position))).length : 0,
    follow({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
      const isAway = nativeEvent.contentOffset.y > 0;
      setHeld((last) => (isAway ? (last ?? { rows: data, narrowedBy }) : undefined));
    },
    release: () => setHeld(undefined),
  };
}

/** Shows the rows that wait. */
export function WaitingRows({ count, onPress }: { count: number; onPress: () => void }) {
  const t = useT();
  const { colors } = useTones();
  return (
    <Button
      title={`${t('New¦not read yet')}: ${count}`}
      size="sm"
      icon={<Icon glyph="arrow-up2" size={13} color={colors.primaryText} />}
      onPress={onPress}
      style={styles.waiting}
    />
  );
}

const styles = StyleSheet.create({ waiting: { position: 'absolute', top: 8, alignSelf: 'center', borderRadius: 18 } });
