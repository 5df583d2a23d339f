import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

import type { Movement, MovingProps } from './types';

/** The browser moves these itself. Moved by the application, the page would be drawn anew for every single frame. */
export function Moving({ movement, style, children }: MovingProps) {
  const { after = 0, lasting = 0, onEnd } = 'after' in movement ? movement : {};
  const end = useEffectEvent(() => onEnd?.());
  useEffect(() => {
    const timer = setTimeout(end, after + lasting);
    return () => clearTimeout(timer);
  }, [after, lasting]);

  return <View style={[style, styles[movement.kind], timesOf(movement)]}>{children}</View>;
}

function timesOf(movement: Movement) {
  if (movement.kind === 'pop') return undefined;
  if (movement.kind === 'turn') return { animationDuration: `${movement.every}ms` } as ViewStyle;
  return { animationDelay: `${movement.after}ms`, animationDuration: `${movement.lasting}ms` } as ViewStyle;
}

const scale = (size: number) => ({ transform: `scale(${size})` });

const styles = StyleSheet.create({
  /** The extremes of the phone's spring. */
  pop: {
    animationKeyframes: [
      { '0%': scale(0), '25%': scale(1.24), '50%': scale(0.94), '75%': scale(1.01), '100%': scale(1) },
    ],
    animationDuration: '700ms',
    animationTimingFunction: 'ease-in-out',
  },
  turn: {
    animationKeyframes: [{ '100%': { transform: 'rotate(360deg)' } }],
    animationIterationCount: 'infinite',
    animationTimingFunction: 'linear',
  },
  show: { animationKeyframes: [{ '0%': { opacity: 0 }, '100%': { opacity: 1 } }], animationFillMode: 'both' },
  hide: { animationKeyframes: [{ '0%': { opacity: 1 }, '100%': { opacity: 0 } }], animationFillMode: 'both' },
} as Record<Movement['kind'], ViewStyle>);
