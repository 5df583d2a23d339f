import { useEventListener } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useImperativeHandle } from 'react';

import type { VideoProps } from './types';

export function Video({ ref, ...props }: VideoProps) {
  const { address, autoplay = false, muted = false, loop = false, rate = 1 } = props;
  // Another address makes another player; the other wishes are passed on to the one there is.
  const player = useVideoPlayer(address, (fresh) => {
    fresh.timeUpdateEventInterval = 0.25;
    if (autoplay) fresh.play();
  });
  useEffect(() => {
    Object.assign(player, { muted, loop, playbackRate: rate });
  }, [player, muted, loop, rate]);

  useImperativeHandle(ref, () => ({
    play: () => player.play(),
    pause: () => player.pause(),
    getPosition: () => player.currentTime,
    seek: (position) => {
      player.currentTime = position;
    },
    getDuration: () => (player.duration > 0 && Number.isFinite(player.duration) ? player.duration : undefined),
  }));

  useEventListener(player, 'statusChange', ({ status, error }) => {
    if (status === 'error') props.onError?.(error?.message ?? '');
    else if (status === 'readyToPlay') props.onStatus?.('ready');
    else if (status === 'loading') props.onStatus?.('loading');
  });
  useEventListener(player, 'playToEnd', () => props.onStatus?.('ended'));
  useEventListener(player, 'playingChange', ({ isPlaying }) => props.onPlaying?.(isPlaying));
  useEventListener(player, 'timeUpdate', ({ currentTime }) => props.onPosition?.(currentTime));

  return (
    <VideoView
      player={player}
      style={props.style}
      accessibilityLabel={props.accessibilityLabel}
      nativeControls={props.controls ?? false}
      contentFit="contain"
    />
  );
}
