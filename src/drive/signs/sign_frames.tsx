import type { ReactNode } from 'react';
import Svg, { Circle, G, Path, Rect, Text } from 'react-native-svg';

import { TONES } from '@/core/theme/tones';

/** Of traffic signs, alike in both themes. */
export const RED = '#d32f2f';
export const BLUE = '#1565c0';
export const INK = '#222';
export const { white: WHITE } = TONES;

export interface SignProps {
  size?: number;
}

/** Every sign is drawn in a square of 100 × 100. */
export function Sign({ size = 48, children }: SignProps & { children: ReactNode }) {
  return (
    <Svg width={size} height={size} viewBox="0 0 100 100">
      {children}
    </Svg>
  );
}

/** A sign that always looks alike. */
export const sign = (drawing: ReactNode) =>
  function TrafficSign({ size }: SignProps) {
    return <Sign size={size}>{drawing}</Sign>;
  };

interface SignTextProps {
  children: string;
  size: number;
  color: string;
  /** Where the middle of its capitals is. */
  y?: number;
}

/** Capitals and digits are about 0.72 of the text's size high. Asking for a middle line gives each platform its own. */
export function SignText({ children, size, color, y = 50 }: SignTextProps) {
  return (
    <Text
      x={50}
      y={y + size * 0.36}
      fontSize={size}
      fontWeight="900"
      fontFamily="sans-serif"
      textAnchor="middle"
      fill={color}
    >
      {children}
    </Text>
  );
}

export function WhiteDisc({ color, width, children }: { color: string; width: number; children: ReactNode }) {
  return (
    <>
      <Circle cx={50} cy={50} r={49 - width / 2} fill={WHITE} stroke={color} strokeWidth={width} />
      {children}
    </>
  );
}

export function Disc({ color, children }: { color: string; children: ReactNode }) {
  return (
    <>
      <Circle cx={50} cy={50} r={48} fill={color} />
      {children}
    </>
  );
}

export function BlueSquare({ children }: { children: ReactNode }) {
  return (
    <>
      <Rect x={2} y={2} width={96} height={96} rx={8} fill={BLUE} />
      {children}
    </>
  );
}

export function DangerTriangle({ children }: { children: ReactNode }) {
  return (
    <>
      <Path d="M50 7L96 90H4Z" fill={WHITE} stroke={RED} strokeWidth={7} strokeLinejoin="round" />
      {children}
    </>
  );
}

interface FigureProps {
  /** Its upper left corner, and the share of 100 that it measures. */
  x: number;
  y: number;
  scale: number;
  color?: string;
  width?: number;
  /** What is drawn as lines. */
  lines: string;
  head?: readonly [number, number, number];
  /** What is filled. */
  shapes?: string;
}

/** A pictogram of round strokes, with a head where it is somebody. */
export function Figure({ x, y, scale, color = INK, width = 9, lines, head, shapes }: FigureProps) {
  return (
    <G transform={`translate(${x} ${y}) scale(${scale})`}>
      {head && <Circle cx={head[0]} cy={head[1]} r={head[2]} fill={color} />}
      {shapes && <Path d={shapes} fill={color} />}
      <Path d={lines} stroke={color} strokeWidth={width} strokeLinecap="round" strokeLinejoin="round" fill="none" />
    </G>
  );
}
