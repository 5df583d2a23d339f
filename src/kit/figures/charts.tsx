import { Circle, G, Path, Rect } from 'react-native-svg';

import { useTones } from '../look/tones';
import { ChartText, LETTER, plainValue, Plot, type ChartProps, type Places } from './plot';
import { linePath, thinned } from './scale';

const WIDEST_BAR = 28;

interface BarChartProps extends ChartProps {
  /** Colours each bar by its value, in place of its series' colour. */
  colorOf?: (value: number) => string;
  /** Writes each value but 0 above its bar, where it finds room. */
  showValues?: boolean;
}

/** Bars from 0; those of several series stand side by side. */
export function BarChart({ colorOf, showValues, ...chart }: BarChartProps) {
  const { colors, tint } = useTones();
  const { series, labels, format = plainValue } = chart;
  const draw = ({ x, y, width }: Places) => {
    const room = width / labels.length / series.length;
    const bar = Math.max(1, Math.min(WIDEST_BAR, room * 0.8));
    return series.map(({ values, color = tint }, which) =>
      thinned(values, width / 2).map((at) => {
        const value = values[at]!;
        const middle = x(at) + (which - (series.length - 1) / 2) * bar;
        // A bar of 0 stays in sight, unlike one that is missing.
        const height = Math.max(1, Math.abs(y(value) - y(0)));
        const top = value < 0 ? y(0) : y(0) - height;
        const text = showValues && value !== 0 ? format(value) : '';
        return (
          <G key={`${which} ${at}`}>
            <Rect
              x={middle - bar / 2}
              y={top}
              width={bar}
              height={height}
              rx={bar / 8}
              fill={colorOf?.(value) ?? color}
            />
            {text && text.length * LETTER <= (series.length > 1 ? bar : room) ? (
              <ChartText x={middle} y={top - 3} fill={colors.text}>
                {text}
              </ChartText>
            ) : null}
          </G>
        );
      }),
    );
  };
  return <Plot {...chart} slots draw={draw} />;
}

/** The room that a point needs to be given a dot. */
const DOT_ROOM = 8;

interface LineChartProps extends ChartProps {
  /** How far the first series moved around each of its values. */
  band?: { low: readonly number[]; high: readonly number[] };
}

/** Lines through values at even steps; a single one has the area below it shaded. */
export function LineChart({ band, ...chart }: LineChartProps) {
  const { tint } = useTones();
  const { series, labels } = chart;
  const draw = ({ x, y, width }: Places) => {
    const pointsOf = (values: readonly number[]) =>
      thinned(values, width).map((at) => ({ x: x(at), y: y(values[at]!) }));
    return series.map(({ values, color = tint }, which) => {
      const points = pointsOf(values);
      const line = linePath(points);
      const hasDots = points.length === 1 || width / labels.length >= DOT_ROOM;
      return (
        <G key={which}>
          {band && which === 0 && (
            <Path d={linePath([...pointsOf(band.high), ...pointsOf(band.low).reverse()])} fill={color} opacity={0.12} />
          )}
          {line && series.length === 1 ? (
            <Path d={`${line}V${y(0)}H${points[0]!.x}Z`} fill={color} opacity={0.16} />
          ) : null}
          <Path d={line} fill="none" stroke={color} strokeWidth={hasDots ? 2 : 1.5} strokeLinejoin="round" />
          {hasDots && points.map((point) => <Circle key={point.x} cx={point.x} cy={point.y} r={2.5} fill={color} />)}
        </G>
      );
    });
  };
  return <Plot {...chart} also={band && [...band.low, ...band.high]} draw={draw} />;
}
