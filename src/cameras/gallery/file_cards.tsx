/*
 * Draws files as a grid of cards and gives the menu for one card. linesOf cuts the listing into
 * lines, FileCards lays out one line, and a card passes its entry up through onPlay or onMenu.
 * CardMenu sits apart from the cards: whoever holds the asked entry passes it in, and clearing
 * that entry closes the sheet. Nothing here keeps state, so what is busy, playing or asked for
 * comes from the caller.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { ListRow, Sheet, Text, TONES, useTones } from '@/kit';

import { SHADE } from '../frame/overlays';
import {
  extractYearMonth,
  shortTitleOf,
  sizeText,
  spokenNameOf,
  titleOf,
  whenOf,
  type CameraFileEntry,
} from './entries';
import { actionsOn, type FileActions } from './file_actions';
import { FileThumb } from './file_thumb';
import { OPENING } from './look';

/**
 * Shared by linesOf, which cuts by it, and FileCards, which fills up to it. FileCards must
 * therefore never get more entries than this at once.
 */
const COLUMNS = 3;

/**
 * Seven files make three lines, since 7 / 3 rounds up to 3: they take the places 0 to 2, 3 to 5
 * and 6. The last slice is simply shorter, and an empty listing gives no lines. The order of the
 * entries is kept.
 */
export const linesOf = (entries: readonly CameraFileEntry[]) =>
  Array.from({ length: Math.ceil(entries.length / COLUMNS) }, (_, line) =>
    entries.slice(line * COLUMNS, (line + 1) * COLUMNS),
  );

interface CardHandlers {
  actions: FileActions;
  onPlay: (entry: CameraFileEntry) => void;
  onMenu: (entry: CameraFileEntry) => void;
}

/** One line of the grid. */
export function FileCards({
  entries,
  busy,
  ...handlers
}: CardHandlers & { entries: readonly CameraFileEntry[]; busy: readonly string[] }) {
  // Cards share the width by flex, so a short line is filled with empty ones. Without them a last
  // line of one file would stretch that card over the whole width; with two gaps it keeps a third.
  return (
    <View style={styles.line}>
      {entries.map((entry) => (
        <FileCard key={entry.path} entry={entry} busy={busy.includes(entry.path)} {...handlers} />
      ))}
      {Array.from({ length: COLUMNS - entries.length }, (_, gap) => (
        <View key={gap} style={styles.card} />
      ))}
    </View>
  );
}

function FileCard({ entry, busy, actions, onPlay, onMenu }: CardHandlers & { entry: CameraFileEntry; busy: boolean }) {
  const t = useT();
  const { colors, ink } = useTones();
  const name = spokenNameOf(entry);
  // Undefined for a file without an event, and the title then keeps the default colour of the
  // text.
  const color = entry.event?.color;
  return (
    <View style={[styles.card, { backgroundColor: colors.surface }]}>
      <Pressable
        role="button"
        accessibilityLabel={`${t(OPENING[entry.type])}: ${name} ${sizeText(entry.size)}`.trim()}
        onPress={() => onPlay(entry)}
        onLongPress={() => actions.confirmDelete(entry)}
        style={({ pressed }) => pressed && styles.pressed}
      >
        <FileThumb entry={entry} busy={busy} />
        <View style={styles.texts}>
          <Text numberOfLines={1} variant="note" weight="semibold" color={color && ink(color)}>
            {shortTitleOf(entry)}
          </Text>
          <Text variant="tiny" tone="quiet">
            {[whenOf(entry) || extractYearMonth(entry.path), sizeText(entry.size)].filter(Boolean).join('\n')}
          </Text>
        </View>
      </Pressable>
      {/* A long press is nothing that a mouse or a keyboard would think of. */}
      <Pressable
        role="button"
        accessibilityLabel={`${t('Actions')}: ${name}`}
        onPress={() => onMenu(entry)}
        style={({ pressed }) => [styles.menu, pressed && styles.pressed]}
      >
        <View style={styles.dots}>
          <Icon name="dots-three-vertical" size={12} color={TONES.white} />
        </View>
      </Pressable>
    </View>
  );
}

interface CardMenuProps {
  entry: CameraFileEntry | undefined;
  actions: FileActions;
  onClose: () => void;
}

/**
 * An undefined entry means closed: the sheet stays mounted but invisible and has no rows.
 */
export function CardMenu({ entry, actions, onClose }: CardMenuProps) {
  const t = useT();
  const { ink } = useTones();
  return (
    <Sheet
      visible={!!entry}
      title={entry && titleOf(entry)}
      subtitle={entry && whenOf(entry)}
      scroll={false}
      onClose={onClose}
    >
      {entry &&
        actionsOn(entry, actions).map(({ label, glyph, color, onPress }) => (
          <ListRow
            key={label}
            title={t(label)}
            glyph={glyph}
            glyphColor={ink(color)}
            onPress={() => {
              // Closing first takes the sheet away before the action can raise a question or a
              // message of its own. The action still has its file, because actionsOn bound the
              // entry when the rows were drawn.
              onClose();
              onPress();
            }}
          />
        ))}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: 8, paddingHorizontal: 12, paddingTop: 8 },
  card: { flex: 1, minWidth: 0, borderRadius: 8 },
  texts: { padding: 4, gap: 1 },
  menu: { position: 'absolute', top: 0, right: 0, width: 44, height: 44, padding: 4, alignItems: 'flex-end' },
  dots: { padding: 5, borderRadius: 11, backgroundColor: SHADE },
  pressed: { opacity: 0.6 },
});
