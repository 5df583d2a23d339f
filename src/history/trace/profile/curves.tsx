/*
 * Draws the speed profile as SVG, from the coloured bands at the back to the times and, when
 * zoomed in, a scroll bar. Zoom and start become a window over the points, and drawProfile turns
 * that window into finished paths along with the scales x and y. Alarm marks and the cursor are
 * placed through the same scales, which keeps them in line with the curves. Nothing here holds
 * state or takes touches, so each render follows from the props alone.
 */
import Svg, { Circle, Line, Path, Rect, Text as Label } from 'react-native-svg';

import type { ThemeColors } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';
import type { PlaybackPoint, TripRow } from '@/fleet/api/history';

import { HISTORY_COLORS } from '../../kit';
import { visibleAlarms } from '../../shared/totals';
import {
  alarmPositions,
  drawProfile,
  LEFT,
  plotHeightOf,
  plotWidthOf,
  TOP,
  type ProfileDrawing,
  type ProfileSize,
} from './drawing';
import { windowOf, type ProfileView, type ProfileWindow } from './window';

/**
 * The alarm lines append "60" to this as hexadecimal opacity, which works only with a six-digit
 * hex colour.
 */
const OVER = HISTORY_COLORS.overLimit;
const SPEED = TONES.blue;

/**
 * The few theme colours a chart needs, so that a caller can replace single ones. Text and surface
 * are for the buttons around the drawing.
 */
export type ChartColors = Pick<ThemeColors, 'textTertiary' | 'divider' | 'primary' | 'surface' | 'text'>;

interface CurvesProps extends ProfileView {
  points: readonly PlaybackPoint[];
  trips: readonly TripRow[];
  hiddenTrips: ReadonlySet<number>;
  playIndex: number;
  color: ChartColors;
  size: ProfileSize;
}

export function Curves({ points, trips, hiddenTrips, zoom, viewStart, playIndex, color, size }: CurvesProps) {
  const { width, height } = size;
  const shown = windowOf(points.length, { zoom, viewStart });
  const drawing = drawProfile(points, shown, { width, height });
  // Alarms are matched to the sample, not to the points, because x expects a position in the
  // sample.
  const alarms = alarmPositions(drawing.sample, visibleAlarms(trips, hiddenTrips)).map(drawing.x);
  const bottom = TOP + plotHeightOf(size);
  return (
    <Svg width={width} height={height} pointerEvents="none">
      {drawing.bands.map(({ fill, path }) => (
        <Path key={fill} d={path} fill={fill} />
      ))}
      {drawing.grid.map(({ value, y }) => (
        <Line key={value} x1={LEFT} x2={width - 8} y1={y} y2={y} stroke={color.divider} strokeWidth={0.5} />
      ))}
      {drawing.grid.map(({ value, y }) => (
        <Label
          key={value}
          x={26}
          y={y + 3}
          fontSize={8}
          fontFamily="sans-serif"
          textAnchor="end"
          fill={color.textTertiary}
        >
          {value}
        </Label>
      ))}
      <Path d={drawing.limit} stroke={OVER} strokeWidth={1} strokeDasharray="4,3" fill="none" />
      <Path d={drawing.speed} stroke={SPEED} strokeWidth={1.5} strokeLinejoin="round" fill="none" />
      <Path d={drawing.over} stroke={OVER} strokeWidth={2.5} strokeLinejoin="round" fill="none" />
      <AlarmMarks places={alarms} bottom={bottom} />
      <Cursor {...{ drawing, shown, playIndex, bottom, color: color.primary }} />
      {drawing.times.map(({ text, x }) => (
        <Label
          key={x}
          x={Math.min(x, width - 12)}
          y={height - 9}
          fontSize={8}
          fontFamily="sans-serif"
          textAnchor="middle"
          fill={color.textTertiary}
        >
          {text}
        </Label>
      ))}
      {zoom > 1 && <ScrollBar count={points.length} shown={shown} size={size} color={color} />}
    </Svg>
  );
}

/** All marks in four paths, as there can be hundreds. */
function AlarmMarks({ places, bottom }: { places: readonly number[]; bottom: number }) {
  if (!places.length) return null;
  // Rounds to a tenth to keep the path short, then joins the marks. Each mark has to begin with M,
  // or it would be connected to the one before.
  const all = (mark: (x: number) => string) => places.map((x) => mark(Math.round(x * 10) / 10)).join('');
  return (
    <>
      <Path d={all((x) => `M${x} ${TOP}V${bottom}`)} stroke={`${OVER}60`} strokeWidth={1} />
      <Path d={all((x) => `M${x - 4} 14a4 4 0 1 0 8 0a4 4 0 1 0 -8 0`)} fill={OVER} />
      <Path d={all((x) => `M${x} 11.8v2.4M${x} 16v0.1`)} stroke={TONES.white} strokeWidth={1.1} strokeLinecap="round" />
    </>
  );
}

interface CursorProps {
  drawing: ProfileDrawing;
  shown: ProfileWindow;
  playIndex: number;
  bottom: number;
  color: string;
}

/**
 * The line and dot at the point being played. The window does not follow the player here: a point
 * outside it has no cursor.
 */
function Cursor({ drawing, shown, playIndex, bottom, color }: CursorProps) {
  if (playIndex < shown.start || playIndex >= shown.end) return null;
  // From an index in the points to the sample drawn at or before it: with start 0 and step 3,
  // index 500 becomes position 166. The upper bound keeps it on the last sample.
  const position = Math.min(Math.floor((playIndex - shown.start) / shown.step), drawing.sample.length - 1);
  const x = drawing.x(position);
  return (
    <>
      <Line x1={x} x2={x} y1={TOP} y2={bottom} stroke={color} strokeWidth={1} />
      <Circle
        cx={x}
        cy={drawing.y(drawing.sample[position]?.spe ?? 0)}
        r={4}
        fill={color}
        stroke={TONES.white}
        strokeWidth={1.5}
      />
    </>
  );
}

interface ScrollBarProps {
  count: number;
  shown: ProfileWindow;
  size: ProfileSize;
  color: ChartColors;
}

/**
 * Shows which part of the points is in the window. It is as wide as the plot: for points 750 to
 * 999 of 1000, the bar begins at three quarters of the track and fills the last quarter. A minimum
 * width of 4 keeps it visible in very long lists.
 */
function ScrollBar({ count, shown, size, color }: ScrollBarProps) {
  const track = plotWidthOf(size);
  const place = { y: size.height - 6, height: 3, rx: 1.5 };
  return (
    <>
      <Rect {...place} x={LEFT} width={track} fill={color.divider} />
      <Rect
        {...place}
        x={LEFT + (shown.start / count) * track}
        width={Math.max(4, (shown.span / count) * track)}
        fill={color.primary}
      />
    </>
  );
}
