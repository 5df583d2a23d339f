/*
 * Covers the starting application with an animated picture that removes itself. The logo pops in
 * at once, then the features and the tagline appear at the times of the chosen table, and finally
 * the whole overlay fades. The end of that fade calls `onFinish`, upon which the root stops
 * rendering it. Nothing here waits for loading: the length depends on `fast` alone.
 */
import { Fragment } from 'react';
import { Dimensions, ImageBackground, StyleSheet, View } from 'react-native';

import background from '@/assets/images/splash-bg.jpg';
import { useT } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Text } from '@/kit/look/text';
import { Moving } from '@/platform/moving';

import { Logo } from './logo';

/**
 * `as const` keeps the glyphs and labels as literal types, which the icon and the translator can
 * check against their known names. The labels are translation keys and serve as React keys too, so
 * they must differ.
 */
const FEATURES = [
  { glyph: 'camera', label: 'Camera' },
  { glyph: 'mfms', label: 'DMS' },
  { glyph: 'lock', label: 'Safety' },
  { glyph: 'travel_plan', label: 'Tracking' },
] as const;

/** For each step the wait before it and how long it takes, in milliseconds. */
const LONG = {
  features: { after: 800, lasting: 500 },
  tagline: { after: 1200, lasting: 500 },
  end: { after: 3000, lasting: 400 },
};
/**
 * The waits all count from the mount, not from the step before: this form is over after 800 + 200
 * = 1000 ms, the long one after 3000 + 400 = 3400 ms.
 */
const SHORT = {
  features: { after: 200, lasting: 200 },
  tagline: { after: 400, lasting: 200 },
  end: { after: 800, lasting: 200 },
};

/**
 * Measured once when the module loads, because the style sheet below is built then as well; a
 * later change of the window size does not move the texts.
 */
const windowHeight = Dimensions.get('window').height;

interface SplashScreenProps {
  /** The short form, for a start that finds a session. */
  fast: boolean;
  /**
   * Called when the fade has ended. The owner has to unmount the splash then, since it does not
   * take itself out of the tree.
   */
  onFinish: () => void;
}

/** Lies over the application while it starts, and lets every touch through. */
export function SplashScreen({ fast, onFinish }: SplashScreenProps) {
  const t = useT();
  // One table serves the whole render, so the steps keep their order: features, tagline, end.
  const { features, tagline, end } = fast ? SHORT : LONG;

  return (
    <Moving movement={{ kind: 'hide', ...end, onEnd: onFinish }} style={styles.overlay}>
      <ImageBackground source={background} resizeMode="cover" style={styles.picture} imageStyle={styles.cover}>
        <Moving movement={{ kind: 'pop' }}>
          <Logo wrapGlobe={(globe) => <Moving movement={{ kind: 'turn', every: 3000 }}>{globe}</Moving>} />
        </Moving>
        <Moving movement={{ kind: 'show', ...features }} style={styles.features}>
          {FEATURES.map(({ glyph, label }, index) => (
            <Fragment key={label}>
              {index > 0 && <View style={styles.dot} />}
              <Feature glyph={glyph} color={TONES.white} label={t(label)} />
            </Fragment>
          ))}
        </Moving>
        <Moving movement={{ kind: 'show', ...tagline }} style={styles.tagline}>
          <Text variant="small" style={styles.taglineText}>
            Fleet Intelligence Platform
          </Text>
          <View style={styles.version}>
            <View style={styles.versionDot} />
            <Text variant="note" style={styles.versionText}>
              v9.0.0
            </Text>
          </View>
        </Moving>
      </ImageBackground>
    </Moving>
  );
}

/**
 * An icon over its label. The label arrives translated, so this part needs no language of its own.
 */
function Feature({ glyph, color, label }: { glyph: Glyph; color: string; label: string }) {
  return (
    <View style={styles.feature}>
      <Icon glyph={glyph} size={22} color={color} />
      <Text variant="tiny" weight="bold" color={color} style={styles.featureLabel}>
        {label}
      </Text>
    </View>
  );
}

/**
 * The overlay needs `zIndex` and, for Android's stacking, `elevation` to lie above the navigator,
 * and `pointerEvents` to let touches through. The bottom padding lifts the centred content: in a
 * window 800 high it is 128, which raises the logo group by 64, while the tagline stands 96 above
 * the lower edge.
 */
const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, zIndex: 100, elevation: 100, pointerEvents: 'none' },
  cover: { width: '100%', height: '100%' },
  picture: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingBottom: windowHeight * 0.16,
    backgroundColor: '#0b1730',
  },
  features: { flexDirection: 'row', alignItems: 'center', marginTop: 30 },
  feature: { alignItems: 'center', paddingHorizontal: 10 },
  featureLabel: { letterSpacing: 1.5, marginTop: 6 },
  dot: { width: 3, height: 3, borderRadius: 2, backgroundColor: '#ffffff55' },
  tagline: { position: 'absolute', bottom: windowHeight * 0.12, alignItems: 'center' },
  taglineText: {
    fontFamily: 'CenturyGothic',
    fontWeight: '300',
    letterSpacing: 3,
    color: '#ffffffa0',
    textAlign: 'center',
  },
  version: { flexDirection: 'row', alignItems: 'center', marginTop: 10 },
  versionDot: { width: 6, height: 6, borderRadius: 3, marginRight: 6, backgroundColor: TONES.green },
  versionText: { color: '#ffffffa0' },
});
