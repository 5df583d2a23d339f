/*
 * Draws a round speed gauge as SVG, with the figures laid over it as ordinary text. The speed and
 * the limit pick a scale, and both are then turned into shares of that scale from 0 to 1. Arc and
 * pointAt map a share to the same sweep, which keeps the coloured arc, the numbers and the limit
 * mark in line.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Line, Text as SvgText } from 'react-native-svg';

import { useT } from '@/core/i18n';
import { Text, TONES, useTones } from '@/kit';

/** The dial leaves out the lowest quarter of the circle. */
const FROM = 135;
/**
 * Degrees, clockwise since y grows downwards in SVG: from 135 at the lower left over the top to
 * 405, which is 45 at the lower right.
 */
const REACH = 270;
const STEP = 20;
/**
 * Must stay ascending, as the first that fits is taken, and multiples of STEP, so that the last
 * number stands at the end of the arc.
 */
const SCALES = [120, 180, 240];
const MIDDLE = 50;
/**
 * In units of the 100 by 100 view box: the limit mark reaches 5 further out, to 49, and its round
 * cap adds 1, which just fits.
 */
const RADIUS = 44;
const AROUND = 2 * Math.PI * RADIUS;

interface SpeedGaugeProps {
  /** Both in km/h; a limit of 0 is none. */
  speed: number;
  limit: number;
  /** In points, each way. */
  size: number;
}

export function SpeedGauge({ speed, limit, size }: SpeedGaugeProps) {
  const t = useT();
  const { ink } = useTones();
  // Leaves at least one step above the limit: a limit of 110 needs 130 and gets 180. Past 240 the
  // last scale stays and the arc is simply full.
  const top = SCALES.find((scale) => scale >= Math.max(speed, limit + STEP)) ?? SCALES.at(-1)!;
  const color = speedColor(speed, limit);
  const shown = speed.toFixed(0);
  return (
    <View
      accessible
      role="img"
      accessibilityLabel={`${t('Speed')} ${shown} km/h`}
      style={{ width: size, height: size * 0.86 }}
    >
      <Svg width={size} height={size} viewBox="0 0 100 100" style={styles.dial}>
        <Dial top={top} limit={limit} />
        <Arc share={Math.min(1, speed / top)} color={color} />
      </Svg>
      <View style={[styles.reading, { height: size }]}>
        <Text
          allowFontScaling={false}
          weight="black"
          color={ink(color)}
          style={[styles.speed, { fontSize: size * 0.27, lineHeight: size * 0.3 }]}
        >
          {shown}
        </Text>
        <Text allowFontScaling={false} tone="quiet" weight="semibold" style={{ fontSize: Math.max(12, size * 0.06) }}>
          km/h
        </Text>
      </View>
    </View>
  );
}

/** Red above the limit, green on the way, blue at rest. */
export function speedColor(speed: number, limit: number) {
  // Without the first check a limit of 0 would turn any movement red. Driving at exactly the limit
  // is still green.
  if (limit > 0 && speed > limit) return TONES.red;
  return speed > 0.5 ? TONES.green : TONES.blue;
}

/** All that stays as it is while the speed changes. */
function Dial({ top, limit }: { top: number; limit: number }) {
  const { quiet } = useTones();
  // One more than the number of steps, to include 0: a top of 120 gives seven marks.
  const marks = Array.from({ length: top / STEP + 1 }, (_, at) => at * STEP);
  return (
    <>
      <Arc share={1} color={`${quiet}40`} />
      {marks.map((mark) => {
        // SVG sets text on its baseline, so the small shift below centres the figures on this
        // point.
        const [x, y] = pointAt(mark / top, RADIUS - 10.5);
        return (
          <SvgText key={mark} x={x} y={y + 1.7} fontSize={4.8} fontWeight="600" fill={quiet} textAnchor="middle">
            {mark}
          </SvgText>
        );
      })}
      {limit > 0 && <LimitMark share={Math.min(1, limit / top)} />}
    </>
  );
}

function LimitMark({ share }: { share: number }) {
  const [x1, y1] = pointAt(share, RADIUS - 5);
  const [x2, y2] = pointAt(share, RADIUS + 5);
  return <Line x1={x1} y1={y1} x2={x2} y2={y2} stroke={TONES.red} strokeWidth={2} strokeLinecap="round" />;
}

function Arc({ share, color }: { share: number; color: string }) {
  // A dash of no length would still show its round cap as a dot.
  if (!share) return null;
  return (
    <Circle
      cx={MIDDLE}
      cy={MIDDLE}
      r={RADIUS}
      fill="none"
      stroke={color}
      strokeWidth={6}
      strokeLinecap="round"
      strokeDasharray={[(share * AROUND * REACH) / 360, AROUND]}
      transform={`rotate(${FROM} ${MIDDLE} ${MIDDLE})`}
    />
  );
}

/**
 * A share of 0.5 gives 270 degrees, straight up: radius 44 lands on (50, 6).
 */
function pointAt(share: number, radius: number): [number, number] {
  const angle = ((FROM + share * REACH) * Math.PI) / 180;
  return [MIDDLE + radius * Math.cos(angle), MIDDLE + radius * Math.sin(angle)];
}

const styles = StyleSheet.create({
  dial: { position: 'absolute', top: 0, left: 0 },
  reading: { alignItems: 'center', justifyContent: 'center' },
  speed: { fontVariant: ['tabular-nums'] },
});
