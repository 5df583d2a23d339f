import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, type GestureResponderEvent } from 'react-native';

import { msSince } from '@/core/time/since';
import { device } from '@/platform/device';

const HINT_LASTS = 4000;
/** A browser tells of a press up to this long after the finger has left. */
const PRESS_FOLLOWS = 500;

interface HoldOptions {
  /** How long the finger must stay, in milliseconds. */
  lasting: number;
  onDone: () => void;
  onTouch: (isTouched: boolean) => void;
  /** A finger that slides farther than this has left the button. */
  reach: number;
}

/** A button that acts when it is held. The clock runs outside of the drawing, so that nothing drawn anew ends a hold. */
export function useHold({ lasting, onDone, onTouch, reach }: HoldOptions) {
  const [isHeld, setHeld] = useState(false);
  const [isHinted, setHinted] = useState(false);
  const [progress] = useState(() => new Animated.Value(0));
  const clock = useRef<ReturnType<typeof setTimeout>>(undefined);
  const touch = useRef({ isDown: false, endedAt: 0, x: 0, y: 0 });

  useEffect(() => () => clearTimeout(clock.current), []);
  useEffect(() => {
    if (!isHinted) return;
    const timer = setTimeout(() => setHinted(false), HINT_LASTS);
    return () => clearTimeout(timer);
  }, [isHinted]);

  const move = (toValue: number, duration: number) =>
    Animated.timing(progress, { toValue, duration, easing: Easing.linear, useNativeDriver: true }).start();

  const begin = ({ nativeEvent: { pageX: x, pageY: y } }: GestureResponderEvent) => {
    clearTimeout(clock.current);
    touch.current = { isDown: true, endedAt: 0, x, y };
    device.vibrate(40);
    onTouch(true);
    setHeld(true);
    setHinted(false);
    move(1, lasting);
    clock.current = setTimeout(() => {
      clock.current = undefined;
      device.vibrate([0, 400, 150, 400]);
      setHeld(false);
      progress.setValue(0);
      onDone();
    }, lasting);
  };

  const end = () => {
    touch.current = { ...touch.current, isDown: false, endedAt: Date.now() };
    onTouch(false);
    setHeld(false);
    if (clock.current === undefined) return;
    clearTimeout(clock.current);
    clock.current = undefined;
    setHinted(true);
    move(0, 180);
  };

  // A browser does not tell that the finger has left the button.
  const follow = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => {
    if (clock.current && Math.hypot(pageX - touch.current.x, pageY - touch.current.y) > reach) end();
  };

  return {
    isHeld,
    /** It was let go too early, a moment ago. */
    isHinted,
    progress,
    /** Whether a press that is told now comes from a finger, a mouse or a key. */
    wasTouched: () => touch.current.isDown || msSince(touch.current.endedAt) < PRESS_FOLLOWS,
    // Without a long press of its own the button would lose the finger to a browser's menu.
    handlers: { onPressIn: begin, onPressOut: end, onPressMove: follow, onLongPress: () => {} },
  };
}
