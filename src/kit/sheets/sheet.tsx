import { useEffect, useState, type ReactNode } from 'react';
import { Animated, KeyboardAvoidingView, ScrollView, StyleSheet, View } from 'react-native';

import { Backdrop, Overlay } from '@/core/dialogs/overlay';

import { IconButton } from '../buttons/icon_button';
import { aroundHold, Hold } from '../frame/hold';
import { useInsets } from '../frame/insets';
import { UI_GLYPHS } from '../look/glyphs';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { useLeaveQuestion } from './leave_question';

interface SheetProps {
  visible: boolean;
  /** A tap on the backdrop, the system's back button and the close button. */
  onClose: () => void;
  /** A touch on the backdrop does nothing: what is under way or typed here would be lost by a slip. */
  firm?: boolean;
  /** What it holds is being saved: see the one of `Screen`. Who closes it meanwhile is asked first. */
  held?: boolean;
  /** What that is, for the question; default the title. */
  about?: string;
  title?: string;
  titleColor?: string;
  subtitle?: string;
  /** Stands before the title. */
  sign?: ReactNode;
  /** Stands beside the title: a Pill. */
  mark?: ReactNode;
  /** False for content that scrolls itself. */
  scroll?: boolean;
  /** Stays below the content. */
  footer?: ReactNode;
  children?: ReactNode;
}

/** The second touch of a double tap on what closed the sheet must not press what lay below it. */
const LINGERS = 250;

/**
 * A panel from the bottom over the dimmed screen. Its window exists only while it shows: windows stack in the order in
 * which they were made, so a sheet or dialog opened from it stands above it.
 */
export function Sheet({ visible, about, ...props }: SheetProps) {
  const { held = false, title, onClose } = props;
  const ask = useLeaveQuestion(about ?? title, held);
  const panel = { ...props, onClose: held ? () => ask(onClose) : onClose };
  const [hasWindow, setHasWindow] = useState(visible);
  if (visible && !hasWindow) setHasWindow(true);
  useEffect(() => {
    if (visible || !hasWindow) return;
    const timer = setTimeout(() => setHasWindow(false), LINGERS);
    return () => clearTimeout(timer);
  }, [visible, hasWindow]);

  if (!visible && !hasWindow) return null;
  return (
    <Overlay label={panel.title} animation="none" onClose={visible ? panel.onClose : undefined}>
      {visible && <Panel {...panel} />}
    </Overlay>
  );
}

function Panel(props: Omit<SheetProps, 'visible' | 'about'>) {
  const {
    onClose,
    firm,
    held = false,
    title,
    titleColor,
    subtitle,
    sign,
    mark,
    scroll = true,
    footer,
    children,
  } = props;
  const { colors, quiet } = useTones();
  const { top, bottom } = useInsets();
  const [rise] = useState(() => new Animated.Value(0));

  useEffect(() => {
    Animated.timing(rise, { toValue: 1, duration: 180, useNativeDriver: true }).start();
  }, [rise]);

  const translateY = rise.interpolate({ inputRange: [0, 1], outputRange: [80, 0] });
  return (
    <Animated.View style={[styles.backdrop, { opacity: rise }]}>
      <KeyboardAvoidingView behavior="padding" style={[styles.place, { paddingTop: top + 24 }]}>
        <Backdrop onPress={() => firm || onClose()} />
        <Animated.View
          style={[
            styles.panel,
            { backgroundColor: colors.surface, paddingBottom: 12 + bottom, transform: [{ translateY }] },
          ]}
        >
          {title === undefined ? null : (
            <View style={styles.header}>
              {sign ? <View style={styles.sign}>{sign}</View> : null}
              <View style={styles.titles}>
                <Text accessibilityRole="header" variant="title" weight="heavy" color={titleColor}>
                  {title}
                </Text>
                {subtitle ? (
                  <Text variant="caption" tone="quiet">
                    {subtitle}
                  </Text>
                ) : null}
              </View>
              {mark ? <View>{mark}</View> : null}
              <IconButton glyph={UI_GLYPHS.close} size={14} label="Close" color={quiet} onPress={onClose} />
            </View>
          )}
          {scroll ? (
            <ScrollView
              keyboardShouldPersistTaps="handled"
              style={styles.body}
              contentContainerStyle={styles.content}
              {...aroundHold(held)}
            >
              {children}
              {held && <Hold />}
            </ScrollView>
          ) : (
            <View style={styles.body} {...aroundHold(held)}>
              {children}
              {held && <Hold />}
            </View>
          )}
          {footer ? <View style={styles.footer}>{footer}</View> : null}
        </Animated.View>
      </KeyboardAvoidingView>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  backdrop: { flex: 1, backgroundColor: 'rgba(0,0,0,0.45)' },
  place: { flex: 1, justifyContent: 'flex-end', alignItems: 'center' },
  panel: {
    width: '100%',
    maxWidth: 640,
    flexShrink: 1,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    overflow: 'hidden',
  },
  header: { flexDirection: 'row', alignItems: 'center', paddingLeft: 20, paddingRight: 8, paddingTop: 8 },
  sign: { marginRight: 12, marginTop: 4 },
  titles: { flex: 1, minWidth: 0, minHeight: 44, justifyContent: 'center' },
  body: { flexGrow: 0, flexShrink: 1 },
  content: { paddingHorizontal: 20, paddingTop: 8, paddingBottom: 12, gap: 12 },
  footer: { paddingHorizontal: 20, paddingTop: 8 },
});
