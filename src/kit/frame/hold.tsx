import { useEffect, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { useTones } from '../look/tones';

/** A quick save must not make the page blink. */
const SEEN_AFTER = 300;

/** Lies over what is being saved: it takes the touches, and the phone's keyboard from the field that has it. */
export function Hold() {
  const { colors } = useTones();
  const [isSeen, setSeen] = useState(false);
  useEffect(() => {
    Keyboard.dismiss();
    const timer = setTimeout(() => setSeen(true), SEEN_AFTER);
    return () => clearTimeout(timer);
  }, []);
  return (
    <View
      style={[StyleSheet.absoluteFill, { backgroundColor: colors.background }, isSeen ? styles.veil : styles.clear]}
    />
  );
}

/** For the view around it: in a browser the Tab key would go on from field to field. */
export const aroundHold = (held: boolean) => (held ? { inert: true } : undefined);

const styles = StyleSheet.create({ veil: { opacity: 0.5 }, clear: { opacity: 0 } });
