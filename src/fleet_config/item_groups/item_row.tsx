/*
 * Draws one line of a grouped list and the sheet of actions for a chosen item. Neither keeps state
 * or changes data: ItemRow reports presses, the page remembers which item was chosen, and
 * ItemActions passes that item on to the page's edit, move or delete. The look of the item itself
 * comes from the draw function, so geozones and waypoints share the rest.
 */
import type { ReactElement } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { IconButton, ListRow, nameOf, Sheet, UI_GLYPHS, useTones } from '@/kit';

import type { GroupedItem } from './use_item_groups';

interface ItemRowProps<Item> {
  item: Item;
  onPress: (item: Item) => void;
  /**
   * Reached by a long press as well as by the button at the end of the row.
   */
  onActions: (item: Item) => void;
  draw: (item: Item) => ReactElement;
}

/** Lists hold thousands: a row that could be swiped would take twice as long to draw. */
export function ItemRow<Item extends GroupedItem>({ item, onPress, onActions, draw }: ItemRowProps<Item>) {
  const t = useT();
  const { colors, quiet } = useTones();
  return (
    <View style={[styles.row, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <Pressable
        accessibilityRole="button"
        onPress={() => onPress(item)}
        onLongPress={() => onActions(item)}
        style={({ pressed }) => [styles.item, pressed && styles.pressed]}
      >
        {draw(item)}
      </Pressable>
      <IconButton
        glyph="dots-three-vertical"
        name={`${t('Actions')}: ${nameOf(item)}`}
        size={18}
        color={quiet}
        onPress={() => onActions(item)}
      />
    </View>
  );
}

interface ItemActionsProps<Item> {
  /** None while the sheet is closed. */
  item: Item | undefined;
  onClose: () => void;
  onEdit: (item: Item) => void;
  onMove: (item: Item) => void;
  onDelete: (item: Item) => void;
}

/**
 * Stays mounted all the time; having an item is what makes the sheet visible, so onClose must
 * clear it.
 */
export function ItemActions<Item extends GroupedItem>({
  item,
  onClose,
  onEdit,
  onMove,
  onDelete,
}: ItemActionsProps<Item>) {
  const t = useT();
  const { error } = useTones();
  // The sheet is closed first, so that the editor, picker or question that follows does not open
  // over it. The item is still at hand after onClose, because this closure holds the one from its
  // own render.
  const run = (action: (item: Item) => void) => () => {
    onClose();
    if (item) action(item);
  };
  return (
    <Sheet visible={item !== undefined} title={item && nameOf(item)} scroll={false} onClose={onClose}>
      <ListRow glyph={UI_GLYPHS.edit} title={t('Edit')} onPress={run(onEdit)} />
      <ListRow glyph="open" title={t('Move')} onPress={run(onMove)} />
      <ListRow glyph={UI_GLYPHS.del} glyphColor={error} title={t('Delete')} onPress={run(onDelete)} />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: StyleSheet.hairlineWidth },
  // The line below a ListRow lies on that of the whole row.
  item: { flex: 1, minWidth: 0, marginBottom: -StyleSheet.hairlineWidth },
  pressed: { opacity: 0.6 },
});
