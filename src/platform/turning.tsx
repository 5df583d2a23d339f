import { useEffect, useState } from 'react';
import { Animated } from 'react-native';

import type { TurningProps } from './turning.types';

export function Turning({ heading, duration, children }: TurningProps) {
  const [angle] = useState(() => new Animated.Value(heading));
  useEffect(() => {
    const turn = Animated.timing(angle, { toValue: heading, duration, useNativeDriver: true });
    turn.start();
    return () => turn.stop();
  }, [angle, heading, duration]);
  const rotate = angle.interpolate({ inputRange: [0, 360], outputRange: ['0deg', '360deg'] });
  return <Animated.View style={{ transform: [{ rotate }] }}>{children}</Animated.View>;
}
