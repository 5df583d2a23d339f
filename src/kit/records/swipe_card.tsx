import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { RowButton, SwipeRow, type RowAction } from '../lists/swipe_row';
import { useTones } from '../look/tones';
import { CardHead, type CardHeadProps } from './cards';

interface SwipeCardProps extends CardHeadProps {
  /** What tells it from the other cards, where its title alone does not; shown nowhere. */
  name?: string;
  /** Under its right end; see `SwipeRow`. */
  actions: readonly RowAction[];
  busy?: boolean;
  disabled?: boolean;
  onPress?: () => void;
  /** What is pressed by itself, below the rest: a `RowButton`. */
  foot?: ReactNode;
  children?: ReactNode;
}

/** One record of a list, as a `RecordCard`, whose actions a swipe uncovers. */
export function SwipeCard({ name, actions, busy, disabled, onPress, foot, children, ...head }: SwipeCardProps) {
  const { colors } = useTones();
  const content = (
    <View style={styles.content}>
      <CardHead {...head} />
      {children}
    </View>
  );
  return (
    <SwipeRow
      name={name ?? head.title}
      actions={actions}
      busy={busy}
      disabled={disabled}
      onPress={foot ? undefined : onPress}
      style={[styles.card, { borderColor: colors.divider }]}
    >
      {foot && onPress ? <RowButton onPress={onPress}>{content}</RowButton> : content}
      {foot}
    </SwipeRow>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: 12, borderWidth: 1, overflow: 'hidden' },
  content: { padding: 12, gap: 8 },
});
