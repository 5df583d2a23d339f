/** Lists whose items stand under the headings of groups that fold. */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';

import { IconButton } from '../buttons/icon_button';
import { UI_GLYPHS } from '../look/glyphs';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { Chevron } from './rows';

export interface Group<Item> {
  id: number;
  name: string;
  items: readonly Item[];
}

/** A line of the list: the heading of a group, or one of its items. */
export interface GroupLine<Item> {
  group: Group<Item>;
  item?: Item;
}

/** A closed group shows its heading alone. */
export function linesOf<Item>(groups: readonly Group<Item>[], closed: ReadonlySet<number>): GroupLine<Item>[] {
  return groups.flatMap((group): GroupLine<Item>[] => [
    { group },
    ...(closed.has(group.id) ? [] : group.items.map((item) => ({ group, item }))),
  ]);
}

export const keyOfLine = <Item extends { id: number }>({ group, item }: GroupLine<Item>) =>
  item ? `${group.id}:${item.id}` : group.id;

export function toggled<T>(set: ReadonlySet<T>, value: T): ReadonlySet<T> {
  const next = new Set(set);
  if (!next.delete(value)) next.add(value);
  return next;
}

interface GroupHeadingProps {
  group: Group<unknown>;
  glyph: Glyph;
  closed: boolean;
  onPress: () => void;
  accent?: string;
  /** Buttons at its right. */
  children?: ReactNode;
}

export function GroupHeading({ group, glyph, closed, onPress, accent, children }: GroupHeadingProps) {
  const { colors, quiet, tint } = useTones(accent);
  const { name, items } = group;
  return (
    <View style={styles.heading}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${name} (${items.length})`}
        aria-expanded={!closed}
        onPress={onPress}
        style={({ pressed }) => [styles.fold, pressed && { backgroundColor: colors.surfaceSecondary }]}
      >
        <Chevron dir={closed ? 'right' : 'down'} size={12} color={quiet} />
        <Icon glyph={glyph} size={15} color={tint} />
        <Text numberOfLines={1} variant="caption" weight="bold" style={styles.name}>
          {name}
        </Text>
        <Text variant="caption" weight="bold" tone="quiet">
          {items.length}
        </Text>
      </Pressable>
      {children}
    </View>
  );
}

interface GroupButtonsProps {
  name: string;
  /** It can't be deleted before its items are elsewhere; a press says so. */
  isFull: boolean;
  onRename: () => void;
  onDelete: () => void;
}

export function GroupButtons({ name, isFull, onRename, onDelete }: GroupButtonsProps) {
  const t = useT();
  const { colors, quiet, error } = useTones();
  return (
    <View style={styles.buttons}>
      <IconButton glyph={UI_GLYPHS.edit} name={`${t('Rename')}: ${name}`} size={16} color={quiet} onPress={onRename} />
      <IconButton
        glyph={UI_GLYPHS.del}
        name={`${t('Delete')}: ${name}`}
        size={16}
        color={isFull ? colors.disabled : error}
        onPress={onDelete}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row' },
  heading: { flexDirection: 'row', alignItems: 'center' },
  fold: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 46,
    paddingHorizontal: 16,
  },
  name: { flex: 1, minWidth: 0, textTransform: 'uppercase', letterSpacing: 0.4 },
});
