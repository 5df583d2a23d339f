import { useId, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Defs, LinearGradient, Path, Stop } from 'react-native-svg';

import { useT, type TextKey } from '@/core/i18n';
import { TEXT_SIZES } from '@/core/theme/text_sizes';
import { Text } from '@/kit';
import { ChartText } from '@/kit/figures/plot';

import { DK } from '../palette';

/** Every gauge is drawn in these measures, and takes the width that it finds. */
export const WIDTH = 96;
const HEIGHT = 82;
const MIDDLE = WIDTH / 2;
const RADIUS = MIDDLE - 9;
/** Clockwise from the right; the arc is open at the bottom. */
const FROM = 150;
const REACH = 240;
/** A gradient needs an arc of some length. */
const LEAST = 0.5;

interface GaugeProps {
  label: TextKey;
  /** What a screen reader says after the label. */
  reading: string;
  children: ReactNode;
}

/** The place of one gauge in a row of them. */
export function Gauge({ label, reading, children }: GaugeProps) {
  const t = useT();
  return (
    <View accessible role="img" accessibilityLabel={`${t(label)}: ${reading}`} style={styles.gauge}>
      <View style={styles.drawing}>
        <Svg width="100%" height="100%" viewBox={`0 0 ${WIDTH} ${HEIGHT}`}>
          {children}
        </Svg>
      </View>
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={1.2}
        variant="tiny"
        weight="semibold"
        color={DK.dim}
        style={styles.label}
      >
        {t(label)}
      </Text>
    </View>
  );
}

interface DialProps {
  /** Of the whole arc; undefined for a value that isn't known. */
  share?: number;
  color: string;
  /** A dot at its end, towards which the arc brightens. */
  pointed?: boolean;
  value: string;
  below?: { text: string; color?: string };
}

export function Dial({ share, color, pointed, value, below }: DialProps) {
  const brightening = useId();
  const reach = Math.min(1, Math.max(0, share ?? 0)) * REACH;
  const [x, y] = pointAt(FROM + reach);
  return (
    <>
      <Arc reach={REACH} color={DK.track} />
      {pointed && (
        <Defs>
          <LinearGradient id={brightening} gradientUnits="userSpaceOnUse" x1={0} y1={0} x2={WIDTH} y2={HEIGHT}>
            <Stop offset={0} stopColor={color} stopOpacity={0.5} />
            <Stop offset={1} stopColor={color} />
          </LinearGradient>
        </Defs>
      )}
      {reach > 0 && <Arc reach={Math.max(LEAST, reach)} color={pointed ? `url(#${brightening})` : color} />}
      {pointed && share !== undefined && <Circle cx={x} cy={y} r={4} fill={color} />}
      <ChartText
        x={MIDDLE}
        y={MIDDLE + 5}
        fontSize={TEXT_SIZES.figure}
        fontWeight="bold"
        fill={share === undefined ? DK.dim : DK.text}
      >
        {value}
      </ChartText>
      {below && (
        <ChartText x={MIDDLE} y={MIDDLE + 19} fontSize={TEXT_SIZES.note} fill={below.color ?? DK.dim}>
          {below.text}
        </ChartText>
      )}
    </>
  );
}

function Arc({ reach, color }: { reach: number; color: string }) {
  const ends = [FROM, FROM + reach].map((angle) => pointAt(angle).join(' '));
  return (
    <Path
      d={`M${ends[0]}A${RADIUS} ${RADIUS} 0 ${reach > 180 ? 1 : 0} 1 ${ends[1]}`}
      fill="none"
      stroke={color}
      strokeWidth={8}
      strokeLinecap="round"
    />
  );
}

function pointAt(degrees: number): [number, number] {
  const angle = (degrees * Math.PI) / 180;
  return [MIDDLE + RADIUS * Math.cos(angle), MIDDLE + RADIUS * Math.sin(angle)];
}

const styles = StyleSheet.create({
  gauge: { flex: 1, minWidth: 0, maxWidth: 120, alignItems: 'center' },
  drawing: { width: '100%', aspectRatio: WIDTH / HEIGHT },
  label: { textTransform: 'uppercase', paddingTop: 2 },
});
