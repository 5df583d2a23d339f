import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { TONES } from '@/core/theme/tones';
import { Text } from '@/kit/look/text';

const SIZE = 70;

// eslint-disable-next-line own/named -- these are of the logo's font, which has no names
const LAYERS = { shadow: 59648, face: 59649, globe: 59654 };

interface LogoProps {
  /** Draws the globe inside something that moves it. */
  wrapGlobe?: (globe: ReactNode) => ReactNode;
}

/** The application's mark: three glyphs of the logo font laid on each other. It is white, for dark backgrounds. */
export function Logo({ wrapGlobe = (globe) => globe }: LogoProps) {
  const globe = <Layer codePoint={LAYERS.globe} size={SIZE * 0.7} color="#ffffffcc" />;
  return (
    <View accessible accessibilityRole="image" accessibilityLabel="Torvane" style={styles.logo}>
      <Layer codePoint={LAYERS.shadow} size={SIZE} color="#0000004d" />
      <View style={StyleSheet.absoluteFill}>
        <Layer codePoint={LAYERS.face} size={SIZE} color={TONES.white} />
      </View>
      <View style={styles.globe}>{wrapGlobe(globe)}</View>
    </View>
  );
}

function Layer({ codePoint, size, color }: { codePoint: number; size: number; color: string }) {
  return (
    <Text
      aria-hidden
      allowFontScaling={false}
      selectable={false}
      color={color}
      style={[styles.layer, { fontSize: size, lineHeight: size }]}
    >
      {String.fromCodePoint(codePoint)}
    </Text>
  );
}

const styles = StyleSheet.create({
  logo: { width: SIZE, height: SIZE },
  globe: { position: 'absolute', left: 11, top: 11 },
  layer: { fontFamily: 'logomoon', fontStyle: 'normal' },
});
