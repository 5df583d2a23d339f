/*
 * Draws a vehicle's sign: an arrow that turns to the heading around a dot, and below it a box with
 * label and glyph. The heading drives an animated value, which turns the arrow without rendering
 * the sign again for each frame.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import type { MarkerSign } from './types';

/** A vehicle's sign made of views; the phone's map shows a bitmap of them. */
export function Sign({ color, heading, turn = 0, label, labelColor, glyph }: MarkerSign) {
  // Starts at the first heading, so a new sign does not swing round from zero.
  const [angle] = useState(() => new Animated.Value(heading));
  useEffect(() => {
    // The angle runs straight from number to number: from 350 to 370 it turns 20 degrees onward,
    // but from 350 to 10 it turns 340 back.
    if (turn) {
      const timing = { toValue: heading, duration: turn, easing: Easing.linear, useNativeDriver: true };
      Animated.timing(angle, timing).start();
    } else {
      angle.setValue(heading);
    }
  }, [angle, heading, turn]);
  // Beyond the range the line simply goes on, so 370 becomes 370deg.
  const rotate = angle.interpolate({ inputRange: [0, 360], outputRange: ['0deg', '360deg'] });

  return (
    <View style={styles.sign}>
      <Animated.View style={[styles.arrow, { transform: [{ rotate }] }]}>
        <Svg width={12} height={14}>
          <Path d="M6 0L12 14L0 14Z" fill={color} />
        </Svg>
      </Animated.View>
      <View style={[styles.dot, { backgroundColor: color }]} />
      {/* Kept without a name too: the sign's middle must stay where it is. */}
      <View style={[styles.box, { backgroundColor: color, opacity: label || glyph ? 1 : 0 }]}>
        <Text allowFontScaling={false} numberOfLines={1} style={[styles.label, { color: labelColor }]}>
          {label || ' '}
        </Text>
        {glyph ? (
          <Text allowFontScaling={false} style={styles.glyph}>
            {glyph}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

/**
 * The width is fixed and the box stays within it, so a long label is cut to one line instead of
 * widening the sign. The label shrinks to leave room for the glyph.
 */
const styles = StyleSheet.create({
  sign: { width: 80, alignItems: 'center', paddingBottom: 2 },
  arrow: { marginBottom: -3 },
  dot: { width: 16, height: 16, borderRadius: 8, borderWidth: 2, borderColor: '#fff' },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    maxWidth: 76,
    marginTop: 2,
    paddingHorizontal: 4,
    paddingVertical: 1,
    borderRadius: 3,
    elevation: 2,
  },
  label: { flexShrink: 1, fontSize: 10, fontWeight: 'bold', textAlign: 'center' },
  glyph: {
    marginLeft: 2,
    fontFamily: 'icomoon',
    fontSize: 10,
    color: '#fff',
    textShadowColor: '#000000a0',
    textShadowRadius: 2,
  },
});
