import { useEffect, useState, useSyncExternalStore, type ReactNode } from 'react';
import { Animated, StyleSheet, Text } from 'react-native';

import { table } from '@/core/text/table';
import { typeset } from '@/i18n/typeset';

import { createStore, useStore } from '../state/store';
import { TEXT_SIZES } from '../theme/text_sizes';
import { TONES } from '../theme/tones';

export interface ToastOptions {
  type?: 'info' | 'success' | 'error';
  duration?: number;
}

interface ToastMessage {
  message: string;
  type: string;
  /** A moment and no span, since the toast may move to another window meanwhile. */
  until: number;
}

const shown = createStore<ToastMessage | undefined>(undefined);

export function showToast(message: string, { type = 'info', duration = 2500 }: ToastOptions = {}) {
  shown.set({ message, type, until: Date.now() + duration });
}

export const hideToast = () => shown.set(undefined);

const notice = createStore<ReactNode>(null);
/** Shows this above all windows until it is given `null`. Unlike a toast it can be pressed. */
export const showNotice = notice.set;

/** The levels of the open windows above the application's own, which has the level 0. */
export const levels = createStore<readonly number[]>([]);
let opened = 0;

/** Of a window that opens now: windows stack in the order in which they were made. */
export function useWindowLevel() {
  const [level] = useState(nextLevel);
  useEffect(() => {
    levels.set([...levels.get(), level]);
    return () => levels.set(levels.get().filter((open) => open !== level));
  }, [level]);
  return level;
}

const nextLevel = () => ++opened;

/**
 * Every window has one, and the uppermost shows the toast. Nothing is drawn above a window but another window, and one
 * made for the toast would take all touches.
 */
export function ToastPlace({ level }: { level: number }) {
  const toast = useStore(shown);
  const isUppermost = useSyncExternalStore(levels.subscribe, () => levels.get().every((open) => open <= level));
  const touchable = useStore(notice);
  if (!isUppermost) return null;
  return (
    <>
      {touchable}
      {toast && <Toast toast={toast} />}
    </>
  );
}

const COLORS = table<string>({ success: TONES.darkGreen, error: TONES.darkRed });

function Toast({ toast }: { toast: ToastMessage }) {
  const [opacity] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const fade = (toValue: number) => Animated.timing(opacity, { toValue, duration: 200, useNativeDriver: true });
    fade(1).start();
    const end = () => shown.get() === toast && hideToast();
    const timer = setTimeout(() => fade(0).start(end), toast.until - Date.now());
    return () => clearTimeout(timer);
  }, [toast, opacity]);

  return (
    <Animated.View
      accessibilityLiveRegion="polite"
      role="status"
      style={[styles.toast, { opacity, backgroundColor: COLORS[toast.type] ?? '#1e293b' }]}
    >
      <Text numberOfLines={3} style={styles.text}>
        {typeset(toast.message)}
      </Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  toast: {
    position: 'absolute',
    left: 24,
    right: 24,
    bottom: 100,
    maxWidth: 640,
    marginHorizontal: 'auto',
    borderRadius: 10,
    paddingHorizontal: 16,
    paddingVertical: 12,
    elevation: 6,
    boxShadow: '0 4px 12px rgba(0,0,0,0.25)',
    pointerEvents: 'none',
  },
  text: { color: TONES.white, fontSize: TEXT_SIZES.body, fontWeight: '500', textAlign: 'center' },
});
