/*
 * Draws the search field and, where there are groups to choose from, a button beside it that names
 * the chosen one. The text, the group and whether the panel is open all belong to the caller;
 * typing and presses go back through the callbacks.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { SearchField, Text, useTones } from '@/kit';

interface SearchBarProps {
  search: string;
  onSearch: (text: string) => void;
  /** Opens and closes the panel of groups; left out where there is only one. */
  onGroups?: () => void;
  /**
   * Only told to screen readers, as the button's expanded state; nothing drawn here changes with
   * it.
   */
  groupsOpen: boolean;
  /** The chosen group's name. */
  group?: string;
}

export function SearchBar({ search, onSearch, onGroups, groupsOpen, group }: SearchBarProps) {
  const t = useT();
  const { colors, tint } = useTones();
  // A chosen group tints the name, arrow and border and fills the button, so that a narrowed list
  // is seen at once.
  const color = group ? tint : colors.text;
  const name = group ?? t('All');
  // The outer Pressable is at least 44 wide and as high as the bar, so it can be hit beyond the
  // smaller pill drawn inside it.
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface }]}>
      <View style={styles.search}>
        <SearchField value={search} onChange={onSearch} placeholder={t('Search...')} />
      </View>
      {onGroups && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${t('Groups')}: ${name}`}
          aria-expanded={groupsOpen}
          onPress={onGroups}
          style={({ pressed }) => [styles.reach, { borderBottomColor: colors.divider }, pressed && styles.pressed]}
        >
          <View
            style={[
              styles.group,
              { borderColor: group ? tint : colors.border },
              group ? { backgroundColor: colors.primaryLight } : undefined,
            ]}
          >
            <Text numberOfLines={1} variant="small" weight="semibold" color={color} style={styles.name}>
              {name}
            </Text>
            <Icon name="arrow-down" size={12} color={color} />
          </View>
        </Pressable>
      )}
    </View>
  );
}

/**
 * The button ends at 40% of the bar and its name may shrink, so a long group name is cut and the
 * search field keeps its room.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row' },
  search: { flex: 1, minWidth: 0 },
  reach: {
    minWidth: 44,
    maxWidth: '40%',
    justifyContent: 'center',
    paddingRight: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  pressed: { opacity: 0.6 },
  group: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 34,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: 17,
  },
  name: { flexShrink: 1 },
});
