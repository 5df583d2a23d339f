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
 * For a list that new rows enter at its top by themselves. While somebody reads further down they are only counted, and the
 * last ones, which a server may drop for them, stay.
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
  const places = held && !isOver ? new Map(held.rows.map((item, at) => [keyOf(item, at), at])) : undefined;
  /** Where each row stood. */
  const former = places ? data.map((item, at) => places.get(keyOf(item, at))) : [];
  const waiting = Math.max(0, former.findIndex(Number.isInteger));
  const last = former.at(-1);
  const dropped = waiting && last !== undefined ? held!.rows.slice(last + 1) : [];
  return {
    rows: waiting ? [...data.slice(waiting), ...dropped] : data,
    waiting,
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
