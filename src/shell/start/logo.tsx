import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

const SIZE = 70;

interface LogoProps {
  /** Draws the globe inside something that moves it. */
  wrapGlobe?: (globe: ReactNode) => ReactNode;
}

/** The application's mark: three glyphs of the logo font laid on each other. It is white, for dark backgrounds. */
export function Logo({ wrapGlobe = (globe) => globe }: LogoProps) {
  const globe = <Layer codePoint={59654} size={SIZE * 0.7} color="#ffffffcc" />;
  return (
    <View accessible accessibilityRole="image" accessibilityLabel="Torvane" style={styles.logo}>
      <Layer codePoint={59648} size={SIZE} color="#0000004d" />
      <View style={StyleSheet.absoluteFill}>
        <Layer codePoint={59649} size={SIZE} color="#ffffff" />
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
      style={[styles.layer, { fontSize: size, lineHeight: size, color }]}
    >
      {String.fromCodePoint(codePoint)}
    </Text>
  );
}

const styles = StyleSheet.create({
  logo: { width: SIZE, height: SIZE },
  globe: { position: 'absolute', left: 11, top: 11 },
  layer: { fontFamily: 'logomoon', fontWeight: 'normal', fontStyle: 'normal' },
});
