import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';

import { IconButton } from '../buttons/icon_button';
import { useTones } from '../look/tones';
import { useBubbleInks } from './bubble_inks';

interface BubbleProps {
  /** The user's own stand at the right. */
  mine: boolean;
  /** Its text or the beginning of it, by which the button beside it is known from the others. */
  preview?: string;
  /** A long press, or the button beside it. Left out where there is nothing that can be done with it. */
  onSelect?: () => void;
  /** What was chosen for it is on its way. */
  busy?: boolean;
  /** Who wrote it. */
  avatar?: ReactNode;
  /** Below the bubble: reactions. */
  below?: ReactNode;
  children: ReactNode;
}

/** What somebody wrote, in a conversation. */
export function Bubble({ mine, preview, onSelect, busy, avatar, below, children }: BubbleProps) {
  const t = useT();
  const { colors } = useTones();
  const { bubble } = useBubbleInks(mine);
  return (
    <View style={[styles.row, mine && styles.mine]}>
      {avatar ? <View style={styles.avatar}>{avatar}</View> : null}
      <View style={[styles.column, mine && styles.atEnd]}>
        <Pressable
          focusable={false}
          delayLongPress={250}
          onLongPress={onSelect}
          style={[styles.bubble, { backgroundColor: bubble, borderColor: colors.divider }]}
        >
          {children}
        </Pressable>
        {below}
      </View>
      {/* For a mouse, a keyboard, a screen reader and whoever does not think of a long press. */}
      {onSelect && (
        <IconButton
          glyph="dots-three-vertical"
          name={`${t('Actions')}: ${preview}`}
          size={15}
          color={colors.textTertiary}
          busy={busy}
          onPress={onSelect}
        />
      )}
    </View>
  );
}

/** The time or age of what was written, and how far it has come. */
export function BubbleFoot({ children }: { children: ReactNode }) {
  return <View style={styles.foot}>{children}</View>;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 10, paddingVertical: 3 },
  mine: { flexDirection: 'row-reverse' },
  avatar: { alignSelf: 'flex-start', marginRight: 8 },
  column: { maxWidth: '80%', flexShrink: 1, alignItems: 'flex-start' },
  atEnd: { alignItems: 'flex-end' },
  bubble: {
    maxWidth: '100%',
    paddingHorizontal: 11,
    paddingTop: 8,
    paddingBottom: 5,
    gap: 4,
    borderRadius: 16,
    borderWidth: StyleSheet.hairlineWidth,
    cursor: 'auto',
  },
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 5 },
});
