import { useState, type ReactNode } from 'react';
// eslint-disable-next-line no-restricted-imports -- every other window is made of this one
import { Modal, Pressable, StyleSheet } from 'react-native';

import { GestureRoot } from '@/platform/gesture_root';
import { WindowSigns } from '@/platform/window_signs';

import { PageMargin } from '../theme/page_margin';
import { ToastPlace, useWindowLevel } from './toast';
import { WindowShown } from './window_shown';

interface OverlayProps {
  /** Black in either theme: clock and battery above it are white. */
  dark?: boolean;
  /** What a screen reader calls the window. */
  label?: string;
  animation?: 'none' | 'fade' | 'slide';
  /** The system's back button. */
  onClose?: () => void;
  children?: ReactNode;
}

/** A window over all that is open, through which that is seen, up to the edges of the screen. */
export function Overlay({ dark, label, animation = 'fade', onClose, children }: OverlayProps) {
  const level = useWindowLevel();
  const [isShown, setShown] = useState(false);
  return (
    <WindowSigns white={dark}>
      <Modal
        visible
        aria-label={label}
        transparent
        statusBarTranslucent
        navigationBarTranslucent
        animationType={animation}
        onShow={() => setShown(true)}
        onRequestClose={onClose}
      >
        {/* A window of its own hands out its gestures itself. */}
        <GestureRoot style={styles.window}>
          <WindowShown value={isShown}>
            <PageMargin value={0}>{children}</PageMargin>
          </WindowShown>
          <ToastPlace level={level} />
        </GestureRoot>
      </Modal>
    </WindowSigns>
  );
}

/** What lies beside an overlay's panel: a touch there closes it. Other ways out have a name, so it needs none. */
export function Backdrop({ onPress, onPressIn }: { onPress: () => void; onPressIn?: () => void }) {
  return (
    <Pressable
      style={StyleSheet.absoluteFill}
      onPress={onPress}
      onPressIn={onPressIn}
      aria-hidden
      tabIndex={UNFOCUSED}
      testID="backdrop"
    />
  );
}

/**
 * A browser's window begins with the focus on the first thing in it that can have it, and -1 still lets it: Enter would
 * close the window. Any other number keeps the focus out there, and out of it on a phone.
 */
const UNFOCUSED = -2 as -1;

const styles = StyleSheet.create({ window: { flex: 1 } });
