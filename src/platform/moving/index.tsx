import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, Easing } from 'react-native';

import type { Movement, MovingProps } from './types';

const useNativeDriver = true;

export function Moving({ movement, style, children }: MovingProps) {
  const [value] = useState(() => new Animated.Value(movement.kind === 'hide' ? 1 : 0));
  const { kind, ...times } = movement;
  const begin = useEffectEvent(() => {
    const moving = animation(value, movement);
    moving.start(({ finished }) => finished && 'onEnd' in movement && movement.onEnd?.());
    return () => moving.stop();
  });
  const plan = JSON.stringify(times);
  useEffect(() => begin(), [kind, plan]);

  return <Animated.View style={[style, look(value, kind)]}>{children}</Animated.View>;
}

function animation(value: Animated.Value, movement: Movement) {
  if (movement.kind === 'pop') {
    return Animated.spring(value, { toValue: 1, friction: 5, tension: 80, useNativeDriver });
  }
  if (movement.kind === 'turn') {
    const round = { toValue: 1, duration: movement.every, easing: Easing.linear, useNativeDriver };
    return Animated.loop(Animated.timing(value, round));
  }
  const { kind, after, lasting } = movement;
  return Animated.timing(value, { toValue: kind === 'show' ? 1 : 0, delay: after, duration: lasting, useNativeDriver });
}

function look(value: Animated.Value, kind: Movement['kind']) {
  if (kind === 'pop') return { transform: [{ scale: value }] };
  if (kind !== 'turn') return { opacity: value };
  return { transform: [{ rotate: value.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] }) }] };
}
