import { useEffect, useImperativeHandle, useRef } from 'react';
import { View } from 'react-native';

import type { VideoProps } from './types';

const PLAYLIST = /\.m3u8($|[?#])/i;

export function Video({ ref, ...props }: VideoProps) {
  const { address, autoplay = false, muted = false, loop = false, rate = 1, onError } = props;
  const element = useRef<HTMLVideoElement>(null);
  const failed = useRef(onError);
  useEffect(() => {
    failed.current = onError;
  });

  useEffect(() => {
    const video = element.current;
    if (!video) return;
    const detach = attach(video, address, (message) => failed.current?.(message));
    if (autoplay) start(video);
    return detach;
  }, [address, autoplay]);
  useEffect(() => {
    // A new source sets the speed back to the default one.
    if (element.current) Object.assign(element.current, { defaultPlaybackRate: rate, playbackRate: rate });
  }, [rate]);

  useImperativeHandle(ref, () => ({
    play: () => element.current && start(element.current),
    pause: () => element.current?.pause(),
    getPosition: () => element.current?.currentTime ?? 0,
    seek: (position) => {
      if (element.current) element.current.currentTime = position;
    },
    getDuration: () => {
      const duration = element.current?.duration;
      return duration && Number.isFinite(duration) ? duration : undefined;
    },
  }));

  return (
    <View style={props.style}>
      <video
        ref={element}
        aria-label={props.accessibilityLabel}
        muted={muted}
        loop={loop}
        controls={props.controls ?? false}
        playsInline
        style={{ width: '100%', height: '100%', objectFit: 'contain' }}
        onWaiting={() => props.onStatus?.('loading')}
        onCanPlay={() => props.onStatus?.('ready')}
        onEnded={() => props.onStatus?.('ended')}
        onPlaying={() => props.onPlaying?.(true)}
        onPause={() => props.onPlaying?.(false)}
        onTimeUpdate={({ currentTarget }) => props.onPosition?.(currentTarget.currentTime)}
        onError={({ currentTarget }) => props.onError?.(currentTarget.error?.message ?? '')}
      />
    </View>
  );
}

/** Sound without a press is often refused; a muted picture is better than none. */
function start(video: HTMLVideoElement) {
  video.play().catch((reason: unknown) => {
    if (!(reason instanceof DOMException) || reason.name !== 'NotAllowedError' || video.muted) return;
    video.muted = true;
    video.play().catch(() => undefined);
  });
}

/** Playlists need a player in most browsers; it is fetched with the first one. */
function attach(video: HTMLVideoElement, address: string, onError: (message: string) => void): () => void {
  let end = () => {
    video.removeAttribute('src');
    video.load();
  };
  if (!PLAYLIST.test(address) || video.canPlayType('application/vnd.apple.mpegurl')) {
    video.src = address;
    return () => end();
  }
  let gone = false;
  import('hls.js').then(
    ({ default: Hls }) => {
      if (gone) return;
      if (!Hls.isSupported()) {
        onError('This browser plays no HLS streams');
        return;
      }
      const player = new Hls();
      player.on(Hls.Events.ERROR, (_, { fatal, details }) => {
        if (fatal) onError(details);
      });
      player.loadSource(address);
      player.attachMedia(video);
      end = () => player.destroy();
    },
    (reason: unknown) => onError(String(reason)),
  );
  return () => {
    gone = true;
    end();
  };
}
