import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, Animated, Easing, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { typeset } from '@/i18n/typeset';

import { whileCurrent } from '../state/current';
import { TEXT_SIZES } from '../theme/text_sizes';
import { useTheme } from '../theme/theme';
import { TONES } from '../theme/tones';
import type { AlertButton, AlertOptions } from './alert_requests';
import { Backdrop, Overlay } from './overlay';

const DEFAULT_BUTTONS: readonly AlertButton[] = [{ text: 'OK', style: 'primary' }];
/** A callback runs after the closing has ended, so that a dialog that it raises opens on a closed one. */
const CALLBACK_DELAY = 160;
/** The second half of a double tap on what raised the dialog must not answer it. */
const DOUBLE_TAP = 300;

/**
 * The window is made anew for every dialog: windows stack in the order in which they were made, and a dialog must stand
 * above whatever sheet is open.
 */
export function Dialog({ options, onClosed }: { options: AlertOptions; onClosed: () => void }) {
  const { theme } = useTheme();
  const { colors } = theme;
  const [opacity] = useState(() => new Animated.Value(0));
  const [scale] = useState(() => new Animated.Value(0.92));
  const closing = useRef(false);
  const [raisedAt] = useState(() => performance.now());
  const [isSameAccount] = useState(() => whileCurrent());
  const strayTouch = useRef(false);
  const { title, message, icon, iconColor = colors.primary, dismissible } = options;
  const buttons = options.buttons ?? DEFAULT_BUTTONS;

  useEffect(() => {
    const opening = Animated.parallel([
      Animated.timing(opacity, { toValue: 1, duration: 180, useNativeDriver: true }),
      Animated.spring(scale, { toValue: 1, tension: 100, friction: 8, useNativeDriver: true }),
    ]);
    opening.start();
    return () => opening.stop();
  }, [opacity, scale]);

  const touch = () => {
    strayTouch.current = performance.now() - raisedAt < DOUBLE_TAP;
  };
  const close = (callback?: () => void) => {
    if (closing.current) return;
    closing.current = true;
    const fall = { duration: 140, easing: Easing.out(Easing.quad), useNativeDriver: true };
    Animated.parallel([
      Animated.timing(opacity, { toValue: 0, ...fall }),
      Animated.timing(scale, { toValue: 0.94, ...fall }),
    ]).start(onClosed);
    if (callback) setTimeout(() => isSameAccount() && callback(), CALLBACK_DELAY);
  };
  const dismiss = () => dismissible !== false && close();
  const press = (answer: () => void) => {
    if (!strayTouch.current) answer();
    strayTouch.current = false;
  };

  return (
    <Overlay animation="none" onClose={dismiss}>
      <Animated.View style={[styles.center, { opacity, backgroundColor: 'rgba(0,0,0,0.55)' }]}>
        <Backdrop onPressIn={touch} onPress={() => press(dismiss)} />
        <Animated.View
          role="alertdialog"
          // The focus begins on a button: what is asked must be in the window's name, or it isn't heard.
          aria-label={[title, message].filter(Boolean).join('\n')}
          style={[styles.card, theme.shadows.md, { backgroundColor: colors.surface, transform: [{ scale }] }]}
        >
          {icon ? (
            <View style={[styles.icon, { backgroundColor: `${iconColor}22` }]}>
              <Text style={{ fontSize: TEXT_SIZES.display, color: iconColor }}>{icon}</Text>
            </View>
          ) : null}
          {title ? (
            <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
              {typeset(title)}
            </Text>
          ) : null}
          {message ? (
            <ScrollView style={styles.scroll}>
              <Text style={[styles.message, { color: colors.textSecondary }]}>{typeset(message)}</Text>
            </ScrollView>
          ) : null}
          <View style={styles.buttons}>
            {buttons.map(({ text, style, onPress }, position) => {
              const fill =
                style === 'destructive' ? TONES.darkRed : style === 'cancel' ? 'transparent' : colors.primary;
              return (
                <Pressable
                  key={position}
                  accessibilityRole="button"
                  onPressIn={touch}
                  onPress={() => press(() => close(onPress))}
                  style={({ pressed }) => [
                    styles.button,
                    { backgroundColor: fill, borderColor: style === 'cancel' ? colors.divider : fill },
                    pressed && styles.pressed,
                  ]}
                >
                  <Text style={[styles.label, { color: style === 'cancel' ? colors.text : TONES.white }]}>{text}</Text>
                </Pressable>
              );
            })}
          </View>
        </Animated.View>
      </Animated.View>
    </Overlay>
  );
}

export function Veil({ message }: { message: string }) {
  const { theme } = useTheme();
  return (
    <Overlay>
      <View style={[styles.center, { backgroundColor: 'rgba(0,0,0,0.45)' }]}>
        <View
          accessible
          accessibilityRole="progressbar"
          accessibilityLabel={message}
          style={[styles.veil, theme.shadows.md, { backgroundColor: theme.colors.surface }]}
        >
          <ActivityIndicator aria-hidden size="large" color={theme.colors.primary} />
          <Text style={[styles.veilText, { color: theme.colors.text }]}>{message}</Text>
        </View>
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  center: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  card: { width: '100%', maxWidth: 380, maxHeight: '100%', borderRadius: 16, padding: 20, alignItems: 'center' },
  icon: { width: 60, height: 60, borderRadius: 30, alignItems: 'center', justifyContent: 'center', marginBottom: 12 },
  title: { fontSize: TEXT_SIZES.heading, fontWeight: 'bold', textAlign: 'center' },
  scroll: { flexGrow: 0, flexShrink: 1, alignSelf: 'stretch', marginTop: 8 },
  message: { fontSize: TEXT_SIZES.body, lineHeight: 20, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 10, alignSelf: 'stretch', marginTop: 20 },
  button: {
    flex: 1,
    minHeight: 44,
    borderRadius: 10,
    borderWidth: 1,
    paddingHorizontal: 8,
    paddingVertical: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.75 },
  label: { fontSize: TEXT_SIZES.body, fontWeight: 'bold', textAlign: 'center' },
  veil: { borderRadius: 14, minWidth: 180, padding: 24, alignItems: 'center', gap: 14 },
  veilText: { fontSize: TEXT_SIZES.body, fontWeight: '500', textAlign: 'center' },
});
