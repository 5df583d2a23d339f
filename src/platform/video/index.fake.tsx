import { useImperativeHandle } from 'react';
import { View } from 'react-native';

import type { VideoProps } from './types';

/** What screens asked of the player, newest last. Tests empty it. */
export const videoCalls: string[] = [];

/** Holds the properties, so that a test can read `address` and fire `status`, `position` and `error`. */
export function Video({ ref, ...props }: VideoProps) {
  useImperativeHandle(ref, () => ({
    play: () => void videoCalls.push('play'),
    pause: () => void videoCalls.push('pause'),
    getPosition: () => 0,
    seek: (position) => void videoCalls.push(`seek ${position}`),
    getDuration: () => undefined,
  }));
  return <View {...props} />;
}
