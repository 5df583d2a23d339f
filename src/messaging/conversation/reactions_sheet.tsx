/*
 * Lists the reactions to one message in a sheet, with a row for each emoji and the people who
 * chose it.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Sheet, Text } from '@/kit';

import type { Reaction } from '../chat/records';

interface ReactionsSheetProps {
  /** Undefined while it is closed. */
  reactions: readonly Reaction[] | undefined;
  onClose: () => void;
}

/** Who has answered a message with which sign. */
export function ReactionsSheet({ reactions, onClose }: ReactionsSheetProps) {
  // The emoji is the key of its row, so the list must hold each one once. Names come before the
  // number: 'Awa, Issa' is shown as it is, and only without names does the count take its place.
  const t = useT();
  return (
    <Sheet visible={reactions !== undefined} onClose={onClose} title={t('Reactions')}>
      {reactions?.map(({ emoji, users, count }) => (
        <View key={emoji} accessible style={styles.row}>
          <Text variant="bigFigure">{emoji}</Text>
          <Text numberOfLines={2} style={styles.users}>
            {users || count}
          </Text>
        </View>
      ))}
    </Sheet>
  );
}

/**
 * `flex` gives the names the width left beside the emoji, so that long ones wrap there.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 14, minHeight: 40 },
  users: { flex: 1 },
});
