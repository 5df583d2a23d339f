import { createContext, use, useRef, useState, type ReactNode, type RefObject } from 'react';
import {
  ActivityIndicator,
  Pressable,
  StyleSheet,
  View,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import Swipeable from 'react-native-gesture-handler/Swipeable';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { UI_GLYPHS } from '../look/glyphs';
import { readable } from '../look/ink';
import { Text } from '../look/text';
import { useTones } from '../look/tones';

export interface RowAction {
  label: TextKey;
  glyph: Glyph;
  /** Default: the area's accent. */
  color?: string;
  onPress: () => void;
}

/** How the actions look that most rows have: `{ ...DELETE, onPress }`. */
export const EDIT = { label: 'Edit', glyph: UI_GLYPHS.edit, color: TONES.blue } as const;
export const DELETE = { label: 'Delete', glyph: UI_GLYPHS.del, color: TONES.darkRed } as const;

interface SwipeRowProps {
  /** Of what the row shows, so that a screen reader can tell the rows' buttons apart. */
  name: string;
  /** Without any the row does not move. */
  actions: readonly RowAction[];
  /** One of them is being carried out: meanwhile none can be chosen. */
  busy?: boolean;
  /** None can be chosen for now, as something else is carried out. */
  disabled?: boolean;
  /** Here, and not on the content: a mouse that lets go of the row would press that too. */
  onPress?: () => void;
  /** For a card: its margins and corners. */
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

const ACTION_WIDTH = 76;

/** In a browser the library takes the release of the key that opened a row for a tap on it, which closes it again. */
const KEEPS_ENTER: object = {
  onKeyDownCapture: (event: KeyboardEvent) => event.key === 'Enter' && event.stopPropagation(),
};

const RowPress = createContext((action: () => void) => action());

/** The row that was opened last: there is one open at most. */
let opened: RefObject<Swipeable | null> | undefined;

function openInstead(row: RefObject<Swipeable | null>) {
  if (opened !== row) opened?.current?.close();
  opened = row;
}

/** For a list that lives on out of sight. */
export const closeOpenRow = () => opened?.current?.close();

/** A row that has just come does not know its widths yet, and would open by nothing. */
function openOnceMeasured(row: RefObject<Swipeable | null>) {
  if (!row.current) return;
  const { rowWidth, rightOffset } = row.current.state;
  if (rowWidth === undefined || rightOffset === undefined) requestAnimationFrame(() => openOnceMeasured(row));
  else row.current.openRight();
}

/**
 * A row whose actions lie under its right end. A swipe or a long press uncovers them; so does the button there, for a mouse, a
 * keyboard and a screen reader. Not in the kit's index: a browser would load the gestures with every screen.
 */
export function SwipeRow({ name, actions, busy = false, disabled = busy, onPress, style, children }: SwipeRowProps) {
  const t = useT();
  const { colors, quiet } = useTones();
  const row = useRef<Swipeable>(null);
  const canOpen = actions.length > 0 && !disabled;
  /** From the beginning of a drag until the row is back in its place. */
  const [isOpen, setOpen] = useState(false);
  const wasDragged = useRef(false);
  const close = () => row.current?.close();

  const press = (action?: () => void) => {
    if (wasDragged.current) return;
    if (isOpen) close();
    else action?.();
  };
  /** The click of a mouse that lets go comes in the same turn. */
  const endDrag = () => void setTimeout(() => (wasDragged.current = false), 0);
  const uncover = () => {
    openInstead(row);
    setOpen(true);
  };
  const beginDrag = () => {
    wasDragged.current = true;
  };
  const showActions = () =>
    press(() => {
      uncover();
      openOnceMeasured(row);
    });

  return (
    <Swipeable
      ref={row}
      enabled={canOpen}
      friction={2}
      rightThreshold={40}
      overshootRight={false}
      overshootLeft={false}
      containerStyle={style}
      childrenContainerStyle={[styles.row, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}
      onSwipeableOpenStartDrag={() => {
        beginDrag();
        uncover();
      }}
      onSwipeableCloseStartDrag={beginDrag}
      onSwipeableWillOpen={() => {
        endDrag();
        setOpen(true);
      }}
      onSwipeableWillClose={endDrag}
      onSwipeableClose={() => setOpen(false)}
      renderRightActions={() => (
        <View style={[styles.actions, { width: actions.length * ACTION_WIDTH }]}>
          {isOpen &&
            actions.map((action) => (
              <Action key={action.label} name={name} close={close} isNarrow={actions.length > 4} {...action} />
            ))}
        </View>
      )}
    >
      {onPress ? (
        <Pressable
          accessibilityRole="button"
          onPress={() => press(onPress)}
          onLongPress={canOpen ? showActions : undefined}
          style={({ pressed }) => [styles.content, pressed && !isOpen && styles.pressed]}
        >
          {children}
        </Pressable>
      ) : (
        <View style={styles.content}>
          <RowPress value={press}>{children}</RowPress>
        </View>
      )}
      {actions.length > 0 && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${t('Actions')}: ${name}`}
          aria-expanded={isOpen}
          aria-busy={busy}
          disabled={disabled}
          {...KEEPS_ENTER}
          onPress={showActions}
          style={[styles.handle, disabled && styles.pressed]}
        >
          {busy ? (
            <ActivityIndicator aria-hidden size="small" color={quiet} />
          ) : (
            <Icon glyph="dots-three-vertical" size={18} color={quiet} />
          )}
        </Pressable>
      )}
    </Swipeable>
  );
}

/** A part of a row without `onPress` that is pressed by itself, but not by the end of a swipe. */
export function RowButton({ onPress, ...button }: Omit<PressableProps, 'onPress'> & { onPress: () => void }) {
  const press = use(RowPress);
  return <Pressable accessibilityRole="button" {...button} onPress={() => press(onPress)} />;
}

interface ActionProps extends RowAction {
  name: string;
  close: () => void;
  /** One of more than fit a small phone at their full width. */
  isNarrow: boolean;
}

function Action({ label, glyph, color, onPress, name, close, isNarrow }: ActionProps) {
  const t = useT();
  const { fill } = useTones();
  const backgroundColor = color ? readable(color, TONES.white) : fill;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${t(label)}: ${name}`}
      onPress={() => {
        close();
        onPress();
      }}
      style={({ pressed }) => [styles.action, { backgroundColor }, pressed && styles.pressed]}
    >
      <Icon glyph={glyph} size={18} color={TONES.white} />
      <Text
        numberOfLines={2}
        variant={isNarrow ? 'tiny' : 'note'}
        weight="semibold"
        tone="white"
        style={[styles.label, !isNarrow && styles.apart]}
      >
        {t(label)}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', borderBottomWidth: StyleSheet.hairlineWidth },
  // The line below a ListRow lies on that of the whole row.
  content: { flex: 1, minWidth: 0, marginBottom: -StyleSheet.hairlineWidth },
  pressed: { opacity: 0.6 },
  handle: { width: 44, alignItems: 'center', justifyContent: 'center' },
  // An end of the row stays in sight.
  actions: { flexDirection: 'row', maxWidth: '92%' },
  action: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 3 },
  label: { textAlign: 'center' },
  apart: { marginHorizontal: 2 },
});
