import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { G, Line, Text as SvgText, type TextProps } from 'react-native-svg';

import { titleOf, useT, type TextKey } from '@/core/i18n';
import { TEXT_SIZES } from '@/core/theme/text_sizes';

import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { Legend } from './legend';
import { gridValues, labelled, linear } from './scale';

export interface Series {
  /** One for each of the chart's `labels`; NaN where there is none. */
  values: readonly number[];
  /** The area's accent when left out. */
  color?: string;
  /** Either puts it into a legend below the chart. */
  label?: TextKey;
  name?: string;
}

export interface ChartProps {
  /** What a screen reader calls the chart. */
  label: TextKey;
  series: readonly Series[];
  /** Below the values, as they are given; those that find no room are left out. */
  labels: readonly string[];
  /** Sets the last of them apart, where it stands for now. */
  nowColor?: string;
  /** The top of the scale, which else follows the values. */
  max?: number;
  format?: (value: number) => string;
  height?: number;
}

export interface Places {
  x: (position: number) => number;
  y: (value: number) => number;
  /** Between the axis and the right edge. */
  width: number;
}

interface PlotProps extends ChartProps {
  /** Each position has a slot of its own, where else the first and the last stand on the edges. */
  slots?: boolean;
  /** More values that the scale must hold. */
  also?: readonly number[];
  draw: (places: Places) => ReactNode;
}

const [TOP, RIGHT, BOTTOM] = [14, 12, 22];
/** About the width of a character, since a drawing can't measure its texts. */
export const LETTER = 5.5;
/** Between labels of which some are left out. */
const LEAST_LABEL = 44;

export const plainValue = (value: number) => String(Number(value.toFixed(Math.abs(value) < 10 ? 2 : 1)));

const longest = (texts: readonly string[]) => texts.reduce((most, { length }) => Math.max(most, length), 0) * LETTER;

/** What charts share: the width of their place, the grid, both axes and the legend. */
export function Plot(props: PlotProps) {
  const { label, series, labels, nowColor, max, format = plainValue, height = 160, slots, also = [], draw } = props;
  const t = useT();
  const { colors, quiet, tint, ink } = useTones();
  const [width, setWidth] = useState(0);
  const values = series.flatMap((one) => one.values).filter(Number.isFinite);
  if (!values.length) {
    return (
      <Text tone="quiet" style={styles.empty}>
        {t('No data')}
      </Text>
    );
  }

  const grid = gridValues([...values, ...also], max);
  const [low, high] = [grid[0]!, grid.at(-1)!];
  const left = longest(grid.map((value) => format(value))) + 10;
  const right = width - RIGHT;
  const last = labels.length - 1;
  const x = linear(slots ? [-0.5, last + 0.5] : [0, last], [left, right]);
  const up = linear([low, high], [height - BOTTOM, TOP]);
  const y = (value: number) => up(Math.min(high, value));
  const widest = longest(labels);
  const step = (right - left) / labels.length;
  // A long word finds room between two short ones.
  const allFit = labels.every((text, at) => !at || (longest([text]) + longest([labels[at - 1]!])) / 2 + LETTER <= step);
  const room = allFit ? labels.length : Math.floor((right - left) / Math.max(LEAST_LABEL, widest * 1.6));
  const named = series.flatMap((one) => {
    const called = titleOf(t, one);
    return called ? [{ name: called, color: one.color ?? tint }] : [];
  });
  const least = values.reduce((one, other) => Math.min(one, other));
  const most = values.reduce((one, other) => Math.max(one, other));
  return (
    <View style={styles.chart}>
      <View
        accessible
        role="img"
        accessibilityLabel={`${t(label)}: ${format(least)} – ${format(most)}`}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        style={{ height }}
      >
        {right > left && (
          <Svg width={width} height={height} style={StyleSheet.absoluteFill}>
            {grid.map((value) => (
              <G key={value}>
                <Line
                  {...{ x1: left, x2: right, y1: y(value), y2: y(value) }}
                  stroke={value ? colors.border : colors.textTertiary}
                  strokeDasharray={value ? [2, 3] : undefined}
                />
                <ChartText x={left - 5} y={y(value) + 3} fill={quiet} textAnchor="end">
                  {format(value)}
                </ChartText>
              </G>
            ))}
            {draw({ x, y, width: right - left })}
            {labelled(labels.length, room).map((at) => (
              <ChartText
                key={at}
                x={Math.max(widest / 2, Math.min(x(at), width - widest / 2))}
                y={height - 6}
                {...(nowColor && at === last ? { fill: ink(nowColor), fontWeight: 'bold' } : { fill: quiet })}
              >
                {labels[at]}
              </ChartText>
            ))}
          </Svg>
        )}
      </View>
      {named.length > 0 && <Legend items={named} />}
    </View>
  );
}

export function ChartText(text: TextProps) {
  return <SvgText fontSize={TEXT_SIZES.micro} fontFamily="sans-serif" textAnchor="middle" {...text} />;
}

const styles = StyleSheet.create({
  chart: { alignSelf: 'stretch', gap: 6 },
  empty: { padding: 16, textAlign: 'center' },
});
