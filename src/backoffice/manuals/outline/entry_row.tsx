/*
 * Draws one line of the table of contents, indented and coloured by its level. Entries with
 * actions can be swiped, the others are plain rows.
 */
import { StyleSheet, View } from 'react-native';

import { ListRow, useTones } from '@/kit';
import { SwipeRow, type RowAction } from '@/kit/lists/swipe_row';

import type { GuideEntry } from '../../api/guides';
import { LEVEL_STYLE } from '../look';

interface EntryRowProps {
  entry: GuideEntry;
  /** None for readers. */
  actions: readonly RowAction[];
  onPress: () => void;
}

export function EntryRow({ entry, actions, onPress }: EntryRowProps) {
  const { ink } = useTones();
  // Label and colour stay in look, and ink turns the colour into the one used for both the border
  // and the glyph.
  const { glyph, indent, ...look } = LEVEL_STYLE[entry.level];
  const color = ink(look.color);
  const content = { title: entry.title, subtitle: entry.descript, glyph, glyphColor: color };
  // The press belongs to the outer row where there is one, so the inner row gets none.
  return (
    <View style={[styles.row, { marginLeft: indent, borderLeftColor: color }]}>
      {actions.length ? (
        <SwipeRow name={entry.title} actions={actions} onPress={onPress}>
          <ListRow {...content} />
        </SwipeRow>
      ) : (
        <ListRow {...content} onPress={onPress} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ row: { borderLeftWidth: 3 } });
