/*
 * Lets one value be picked from a list that opens in a sheet. The sheet can be used by itself,
 * with the caller deciding when it shows, or through the form field, which keeps that state and
 * passes the rest on. The chosen value stays with the caller throughout: a pressed row reports it
 * upwards, and it is marked once it comes back as `value`. Values are compared with `===`, so an
 * object must stay the same one between renders to be found again.
 */
import { useDeferredValue, useState, type ReactElement } from 'react';
import {
  FlatList,
  Pressable,
  StyleSheet,
  useWindowDimensions,
  View,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { titleOf, useT, type Called } from '@/core/i18n';
import { finder } from '@/core/text/finder';
import { Icon, type Glyph } from '@/core/theme/icon';

import { Button } from '../buttons/button';
import { UI_GLYPHS } from '../look/glyphs';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { Sheet } from '../sheets/sheet';
import { FieldFrame, useFieldBox, type FieldProps } from './field_frame';
import { SearchField } from './search_field';

export type PickerOption<Value> = Called & {
  value: Value;
  /** A second line, in a colour of its own. */
  sub?: string;
  /**
   * Goes through `ink` before it colours the second line, which is quiet without it. Has no effect
   * when `sub` is missing.
   */
  color?: string;
};

/**
 * The least height of a row, at the normal size of letters.
 */
const ROW_HEIGHT = 48;

interface PickerSheetProps<Value> {
  visible: boolean;
  title: string;
  options: readonly PickerOption<Value>[];
  value?: Value;
  onSelect: (value: Value) => void;
  onClose: () => void;
  searchable?: boolean;
  accent?: string;
  /** In place of the list while there are no options, such as a `LoadedView` of them. */
  empty?: ReactElement;
}

/**
 * `empty` is shown only when `options` itself has nothing in it; a search without a match shows
 * `NoOptions` instead.
 */
export function PickerSheet<Value>({
  visible,
  title,
  options,
  value,
  onSelect,
  onClose,
  searchable = false,
  accent,
  empty,
}: PickerSheetProps<Value>) {
  const t = useT();
  const { colors, tint, quiet, ink } = useTones(accent);
  // Rows grow with the system's letters but do not go below 48: a scale of 1.5 gives 72, one of
  // 0.8 stays at 48. The list works out its offsets from this same number, so a row drawn at
  // another height would make it open and scroll to the wrong place.
  const height = ROW_HEIGHT * Math.max(1, useWindowDimensions().fontScale);
  // It is reset during the render below. React allows that for a component's own state as long as
  // a condition ends it, and here the next pass finds the text empty.
  const [search, setSearch] = useState('');
  // Opened again with the old one, it would seem to lack what was there.
  if (!visible && search) setSearch('');
  // The letter shows at once; the rows follow without holding up the next one.
  const wanted = useDeferredValue(search);
  // Built from the deferred text, so the rows and the list's key change together, a moment after
  // the field.
  const isFound = finder(wanted);
  // Only the translated title is searched, not `sub`. The list opens two rows above the chosen
  // one: position 7 opens at 5, while position 1, or no match at all, opens at 0.
  const found = options.filter((option) => isFound(titleOf(t, option)));
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title={title}
      scroll={false}
      footer={<Button title={t('Cancel')} variant="secondary" block onPress={onClose} />}
    >
      {searchable && <SearchField value={search} onChange={setSearch} placeholder={t('Search...')} />}
      <FlatList
        // What another search finds begins at its top, wherever the list stood.
        key={wanted}
        data={found}
        keyExtractor={(_, position) => String(position)}
        keyboardShouldPersistTaps="handled"
        initialNumToRender={10}
        getItemLayout={(_, index) => ({ index, length: height, offset: height * index })}
        // Opens where the present choice is in sight, with its neighbours.
        initialScrollIndex={wanted ? 0 : Math.max(0, found.findIndex((option) => option.value === value) - 2)}
        style={styles.list}
        ListEmptyComponent={options.length || !empty ? <NoOptions /> : empty}
        renderItem={({ item }) => {
          const chosen = item.value === value;
          return (
            <Pressable
              accessibilityRole="radio"
              accessibilityLabel={titleOf(t, item)}
              aria-checked={chosen}
              onPress={() => {
                // The choice is reported before the sheet is asked to close, and also when this
                // row was chosen already, so `onSelect` has to bear the same value again.
                onSelect(item.value);
                onClose();
              }}
              style={({ pressed }) => [
                styles.row,
                { height },
                { borderBottomColor: colors.divider },
                pressed && { backgroundColor: colors.surfaceSecondary },
              ]}
            >
              <View style={styles.label}>
                <Text numberOfLines={1} weight={chosen ? 'bold' : undefined} color={chosen ? tint : colors.text}>
                  {titleOf(t, item)}
                </Text>
                {item.sub ? (
                  <Text numberOfLines={1} variant="note" color={item.color ? ink(item.color) : quiet}>
                    {item.sub}
                  </Text>
                ) : null}
              </View>
              {chosen && <Icon glyph={UI_GLYPHS.check} size={16} color={tint} />}
            </Pressable>
          );
        }}
      />
    </Sheet>
  );
}

export function NoOptions() {
  const t = useT();
  return (
    <Text variant="small" tone="quiet" style={styles.none}>
      {t('No records')}
    </Text>
  );
}

interface PickerButtonProps {
  title: string;
  /** What is chosen here, for those who do not see the heading above; shown nowhere. */
  name?: string;
  glyph?: Glyph;
  onPress: () => void;
  /**
   * Comes last among the styles, so it wins over the box and over the fading while pressed.
   */
  style?: StyleProp<ViewStyle>;
  accent?: string;
  disabled?: boolean;
}

/** Shows the present choice and opens what changes it. */
export function PickerButton({ title: label, name, glyph, onPress, style, accent, disabled }: PickerButtonProps) {
  // The accent reaches the glyph alone; the box and its text do not take it.
  const { tint } = useTones(accent);
  const box = useFieldBox({ disabled });
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={name ? `${name}: ${label}` : label}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [box, pressed && styles.pressed, style]}
    >
      {glyph ? <Icon glyph={glyph} size={13} color={tint} /> : null}
      <Text numberOfLines={1} variant="caption" weight="semibold" style={styles.choice}>
        {label}
      </Text>
      <Text tone="quiet">▾</Text>
    </Pressable>
  );
}

/**
 * Left out, `searchable` follows the number of options: eight give no search field, nine do. It is
 * worked out at each render, so a list that fills while the sheet is open can still gain the
 * field.
 */
interface SelectFieldProps<Value> extends FieldProps {
  options: readonly PickerOption<Value>[];
  /**
   * When it is missing or matches no option, the field shows the placeholder in a quiet colour, or
   * a dash if there is none.
   */
  value?: Value;
  onChange: (value: Value) => void;
  /**
   * Called at each press just before the sheet opens, which does not wait for it. A caller can
   * begin to load the options here and show the progress through `empty`.
   */
  onOpen?: () => void;
  placeholder?: string;
  glyph?: Glyph;
  /** Default: for lists that need scrolling. */
  searchable?: boolean;
  disabled?: boolean;
  /** As of a `PickerSheet`. */
  empty?: ReactElement;
}

/** A form's choice from a list, which opens in a sheet. */
export function SelectField<Value>({
  options,
  value,
  onChange,
  onOpen,
  placeholder,
  glyph,
  searchable = options.length > 8,
  disabled,
  empty,
  ...frame
}: SelectFieldProps<Value>) {
  const t = useT();
  // `frame` is what remains once the list's own props are taken out. It names both the field and
  // its sheet, goes whole to `FieldFrame`, and its error is handed to the box as well.
  const title = titleOf(t, frame);
  const { colors, quiet, tint } = useTones();
  const [open, setOpen] = useState(false);
  const box = useFieldBox({ focused: open, error: frame.error, disabled });
  const chosen = options.find((option) => option.value === value);
  const shown = chosen ? titleOf(t, chosen) : (placeholder ?? '—');
  return (
    <FieldFrame {...frame}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${title}: ${shown}`}
        aria-expanded={open}
        disabled={disabled}
        onPress={() => {
          onOpen?.();
          setOpen(true);
        }}
        style={({ pressed }) => [box, pressed && styles.pressed]}
      >
        {glyph ? <Icon glyph={glyph} size={13} color={tint} /> : null}
        <Text numberOfLines={1} color={chosen ? colors.text : quiet} style={styles.entry}>
          {shown}
        </Text>
        <Text tone="quiet">▾</Text>
      </Pressable>
      <PickerSheet
        visible={open}
        title={title}
        options={options}
        value={value}
        onSelect={onChange}
        onClose={() => setOpen(false)}
        searchable={searchable}
        empty={empty}
      />
    </FieldFrame>
  );
}

/**
 * Without growing, a short list is only as high as its rows; from 380 on it scrolls. A row has no
 * height here because that depends on the font scale and is set where the row is drawn.
 */
const styles = StyleSheet.create({
  list: { maxHeight: 380, flexGrow: 0 },
  none: { textAlign: 'center', padding: 24 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 20,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  label: { flex: 1, minWidth: 0 },
  pressed: { opacity: 0.7 },
  choice: { flex: 1, minWidth: 0 },
  entry: { flex: 1, minWidth: 0 },
});
