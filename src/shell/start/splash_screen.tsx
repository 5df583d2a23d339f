import { Fragment, useEffect, useEffectEvent, useState } from 'react';
import { Animated, Dimensions, Easing, ImageBackground, StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/icon';

import background from '@/assets/images/splash-bg.jpg';

import { Logo } from './logo';

const FEATURES = [
  { glyph: 58997, label: 'Camera' },
  { glyph: 59669, label: 'DMS' },
  { glyph: 59281, label: 'Safety' },
  { glyph: 59305, label: 'Tracking' },
];

/** For each step the wait before it and how long it takes, in milliseconds. */
const LONG = { features: [800, 500], tagline: [1200, 500], end: [3000, 400] } as const;
const SHORT = { features: [200, 200], tagline: [400, 200], end: [800, 200] } as const;

const windowHeight = Dimensions.get('window').height;

interface SplashScreenProps {
  /** The short form, for a start that finds a session. */
  fast: boolean;
  onFinish: () => void;
}

/** Lies over the application while it starts, and lets every touch through. */
export function SplashScreen({ fast, onFinish }: SplashScreenProps) {
  const t = useT();
  const { scale, turn, features, tagline, overlay } = useSplashTimeline(fast, onFinish);
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });

  return (
    <Animated.View pointerEvents="none" style={[styles.overlay, { opacity: overlay }]}>
      <ImageBackground source={background} resizeMode="cover" style={styles.picture} imageStyle={styles.cover}>
        <Animated.View style={{ transform: [{ scale }] }}>
          <Logo wrapGlobe={(globe) => <Animated.View style={{ transform: [{ rotate }] }}>{globe}</Animated.View>} />
        </Animated.View>
        <Animated.View style={[styles.features, { opacity: features }]}>
          {FEATURES.map(({ glyph, label }, index) => (
            <Fragment key={label}>
              {index > 0 && <View style={styles.dot} />}
              <Feature glyph={glyph} color="#ffffff" label={t(label)} />
            </Fragment>
          ))}
        </Animated.View>
        <Animated.View style={[styles.tagline, { opacity: tagline }]}>
          <Text style={styles.taglineText}>Fleet Intelligence Platform</Text>
          <View style={styles.version}>
            <View style={styles.versionDot} />
            <Text style={styles.versionText}>v9.0.0</Text>
          </View>
        </Animated.View>
      </ImageBackground>
    </Animated.View>
  );
}

function Feature({ glyph, color, label }: { glyph: number; color: string; label: string }) {
  return (
    <View style={styles.feature}>
      <Icon glyph={glyph} size={22} color={color} />
      <Text style={[styles.featureLabel, { color }]}>{label}</Text>
    </View>
  );
}

function useSplashTimeline(fast: boolean, onFinish: () => void) {
  const [values] = useState(() => ({
    scale: new Animated.Value(0),
    turn: new Animated.Value(0),
    features: new Animated.Value(0),
    tagline: new Animated.Value(0),
    overlay: new Animated.Value(1),
  }));
  const finish = useEffectEvent(onFinish);

  useEffect(() => {
    const turning = Animated.loop(
      Animated.timing(values.turn, { toValue: 1, duration: 3000, easing: Easing.linear, useNativeDriver: true }),
    );
    turning.start();
    return () => turning.stop();
  }, [values]);

  useEffect(() => {
    const steps = fast ? SHORT : LONG;
    const fade = (value: Animated.Value, toValue: number, [delay, duration]: readonly [number, number]) =>
      Animated.timing(value, { toValue, delay, duration, useNativeDriver: true });
    const appearing = Animated.parallel([
      Animated.spring(values.scale, { toValue: 1, friction: 5, tension: 80, useNativeDriver: true }),
      fade(values.features, 1, steps.features),
      fade(values.tagline, 1, steps.tagline),
    ]);
    const ending = fade(values.overlay, 0, steps.end);
    appearing.start();
    // A timeline that is replaced by the short one is stopped, and only the last one reports.
    ending.start(({ finished }) => finished && finish());
    return () => {
      appearing.stop();
      ending.stop();
    };
  }, [fast, values]);

  return values;
}

const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, zIndex: 100, elevation: 100 },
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
  featureLabel: { fontSize: 10, fontWeight: '700', letterSpacing: 1.5, marginTop: 6 },
  dot: { width: 3, height: 3, borderRadius: 2, backgroundColor: '#ffffff55' },
  tagline: { position: 'absolute', bottom: windowHeight * 0.12, alignItems: 'center' },
  taglineText: {
    fontFamily: 'CenturyGothic',
    fontSize: 13,
    fontWeight: '300',
    letterSpacing: 3,
    color: '#ffffffa0',
    textAlign: 'center',
  },
  version: { flexDirection: 'row', alignItems: 'center', marginTop: 10 },
  versionDot: { width: 6, height: 6, borderRadius: 3, marginRight: 6, backgroundColor: '#22c55e' },
  versionText: { fontSize: 11, color: '#ffffffa0' },
});
