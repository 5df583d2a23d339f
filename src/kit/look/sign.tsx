import { StyleSheet, View } from 'react-native';

import { Icon, type Glyph } from '@/core/theme/icon';

import { glyphOn } from './ink';

/** A glyph on a square of its colour, by which a kind of record is known. */
export function Sign({ glyph, color, size = 36 }: { glyph: Glyph; color: string; size?: number }) {
  return (
    <View style={[styles.sign, { width: size, height: size, borderRadius: size / 4, backgroundColor: color }]}>
      <Icon glyph={glyph} size={size * 0.55} color={glyphOn(color)} />
    </View>
  );
}

const styles = StyleSheet.create({ sign: { alignItems: 'center', justifyContent: 'center' } });
