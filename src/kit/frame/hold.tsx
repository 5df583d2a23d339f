import { useEffect } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { useTones } from '../look/tones';

/** Lies over what is being saved: it takes the touches, and the keyboard from the field that has it. */
export function Hold() {
  const { colors } = useTones();
  useEffect(() => Keyboard.dismiss(), []);
  return <View style={[StyleSheet.absoluteFill, styles.veil, { backgroundColor: colors.background }]} />;
}

const styles = StyleSheet.create({ veil: { opacity: 0.5 } });
