/*
 * Draws rings, gauges and donuts as stroked SVG circles. Ring and Donut turn their values into
 * arcs, each with a start and a share between 0 and 1, and put together what a screen reader is
 * told. Round knows nothing of percentages or parts: it lays the arcs over a full track and turns
 * each one to its start.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import Svg, { Circle } from 'react-native-svg';

import { titleOf, useT, type Called, type TextKey } from '@/core/i18n';

import { useTones } from '../look/tones';
import { rateColor } from '../values/format';
import { shares } from './scale';

interface RoundProps {
  label: TextKey;
  size?: number;
  stroke?: number;
  track?: string;
  /** In its middle. */
  children?: ReactNode;
}

interface RingProps extends RoundProps {
  /** Percent. */
  rate: number;
  /** What a screen reader says in place of the percentage. */
  reading?: string;
  color?: string;
  /** A gauge: only the upper half, filled from the left. */
  half?: boolean;
}

/** One share of a whole, clockwise from the top. */
export function Ring({ label, rate, reading, color, ...round }: RingProps) {
  const t = useT();
  // Kept within 0 to 100, with NaN as 0, so that the arc never passes a full round. At 0 no arc is
  // drawn and only the track is seen.
  const shown = Math.min(100, Math.max(0, rate || 0));
  return (
    <Round
      {...round}
      arcs={[{ from: 0, share: shown / 100, color: color ?? rateColor(shown) }]}
      ends="round"
      told={{
        role: 'progressbar',
        accessibilityLabel: t(label),
        'aria-valuenow': Math.round(shown),
        'aria-valuemin': 0,
        'aria-valuemax': 100,
        'aria-valuetext': reading,
      }}
    />
  );
}

interface DonutProps extends RoundProps {
  /** They also fit a `Legend`. */
  parts: readonly (Called & { value: number; color: string })[];
}

/** The parts of a whole, clockwise from the top. */
export function Donut({ label, parts, ...round }: DonutProps) {
  const t = useT();
  // One place for each part, in the same order, so an index finds both. Values 1 and 3 give a
  // quarter from 0 and three quarters from 0.25.
  const places = shares(parts.map(({ value }) => value));
  const values = parts.map((part) => `${titleOf(t, part)} ${part.value}`).join(', ');
  return (
    <Round
      {...round}
      arcs={parts.map(({ color }, at) => ({ ...places[at]!, color }))}
      ends="butt"
      told={{ role: 'img', accessibilityLabel: `${t(label)}: ${values}` }}
    />
  );
}

interface DrawnProps extends Omit<RoundProps, 'label'> {
  /**
   * Both are fractions of what is drawn: of the whole round, or of the upper half in a gauge.
   */
  arcs: readonly { from: number; share: number; color: string }[];
  ends: 'round' | 'butt';
  half?: boolean;
  told: ViewProps;
}

function Round({ arcs, ends, half, told, size = 132, stroke = 14, track, children }: DrawnProps) {
  const { colors } = useTones();
  const middle = size / 2;
  // A stroke lies half outside its circle's line. With size 132 and stroke 14 the radius is 59,
  // and 59 + 7 just reaches the edge at 66.
  const radius = (size - stroke) / 2;
  // The length of the line, which turns shares into dashes: a quarter of 370.7 is about 92.7. The
  // gap after the dash is a whole round, so no second dash appears.
  const around = 2 * Math.PI * radius;
  // Scales both the length and the start of an arc. A circle's line begins at the right, hence the
  // turn by -90 degrees to the top, or by 180 to the left for a gauge.
  const reach = half ? 0.5 : 1;
  // A gauge keeps half a stroke below its middle, or the round ends would be cut off: 66 + 7 makes
  // 73.
  const height = half ? middle + stroke / 2 : size;
  return (
    <View accessible {...told} style={[styles.round, { width: size, height }, half && styles.half]}>
      <Svg width={size} height={height} style={StyleSheet.absoluteFill}>
        {[{ from: 0, share: 1, color: track ?? colors.border }, ...arcs].map(
          ({ from, share, color }, at) =>
            // Round ends would leave a dot where nothing is to be drawn.
            share > 0 && (
              <Circle
                key={at}
                cx={middle}
                cy={middle}
                r={radius}
                fill="none"
                stroke={color}
                strokeWidth={stroke}
                strokeLinecap={ends}
                strokeDasharray={[share * reach * around, around]}
                transform={`rotate(${(half ? 180 : -90) + from * reach * 360} ${middle} ${middle})`}
              />
            ),
        )}
      </Svg>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  round: { alignItems: 'center', justifyContent: 'center' },
  half: { justifyContent: 'flex-end' },
});
