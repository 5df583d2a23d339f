/*
 * Shows a sheet with a tab for each emoji category and a grid of the chosen one. The picker keeps
 * the chosen category, while its owner decides when it is visible and what happens to an emoji
 * that was pressed.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Sheet, Text, useTones } from '@/kit';

import { EMOJI_CATEGORIES, type EmojiCategory } from './emojis';

interface EmojiPickerProps {
  visible: boolean;
  onClose: () => void;
  /** The picker stays until its owner closes it. */
  onPick: (emoji: string) => void;
}

/** Opens on the category that was looked at last. */
export function EmojiPicker({ visible, onClose, onPick }: EmojiPickerProps) {
  const t = useT();
  const { colors } = useTones();
  // This state lives outside the sheet's content, so the choice outlasts a closing as long as the
  // picker stays mounted. Tabs compare the category objects themselves, not copies.
  const [chosen, choose] = useState(EMOJI_CATEGORIES[0]);
  // A window 800 high gives a grid of 336; the hook renders anew when the window's size changes.
  const height = useWindowDimensions().height * 0.42;
  // The icon is the key of the scroll view: another category mounts a new one, which starts at the
  // top instead of keeping the old position. Icons must therefore differ.
  return (
    <Sheet visible={visible} onClose={onClose} title={t('Emoji')} scroll={false}>
      <View accessibilityRole="tablist" style={[styles.tabs, { borderBottomColor: colors.divider }]}>
        {EMOJI_CATEGORIES.map((category) => (
          <Tab key={category.icon} {...category} selected={category === chosen} onPress={() => choose(category)} />
        ))}
      </View>
      <ScrollView
        key={chosen.icon}
        keyboardShouldPersistTaps="handled"
        style={{ height }}
        contentContainerStyle={styles.grid}
      >
        {chosen.emojis.map((emoji) => (
          <Pressable
            key={emoji}
            accessibilityRole="button"
            onPress={() => onPick(emoji)}
            style={({ pressed }) => [styles.cell, pressed && { backgroundColor: colors.surfaceSecondary }]}
          >
            <Text allowFontScaling={false} variant="bigFigure">
              {emoji}
            </Text>
          </Pressable>
        ))}
      </ScrollView>
    </Sheet>
  );
}

function Tab({ icon, label, selected, onPress }: EmojiCategory & { selected: boolean; onPress: () => void }) {
  const t = useT();
  // The 26 added to this colour below is a hex alpha, 38 of 255 or about 15 percent, so tint has
  // to be a six-digit hex colour.
  const { tint } = useTones();
  return (
    <Pressable
      accessibilityRole="tab"
      accessibilityLabel={t(label)}
      aria-selected={selected}
      onPress={onPress}
      style={[styles.tab, selected && { backgroundColor: `${tint}26` }]}
    >
      <Text allowFontScaling={false} variant="headline">
        {icon}
      </Text>
    </Pressable>
  );
}

/**
 * A cell takes a ninth of the row, about 11.1 percent, which makes nine columns at any width.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', flexWrap: 'wrap', padding: 6, borderBottomWidth: 1 },
  tab: { flexGrow: 1, minWidth: 36, height: 40, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', padding: 6 },
  cell: { width: `${100 / 9}%`, aspectRatio: 1, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
});
