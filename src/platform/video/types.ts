import type { ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/** "ready" comes with the first picture, and again after every wait for data. */
export type VideoStatus = 'loading' | 'ready' | 'ended';

export interface VideoHandle {
  play(): void;
  pause(): void;
  /** Seconds from the start. */
  getPosition(): number;
  seek(position: number): void;
  /** Undefined while unknown and for live streams. */
  getDuration(): number | undefined;
}

/** Plays a file (MP4 …) or an HLS playlist with the platform's player; the whole picture shows within its box. */
export interface VideoProps {
  ref?: Ref<VideoHandle>;
  address: string;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  /** Starts by itself; a browser that refuses sound without a press starts muted. */
  autoplay?: boolean;
  muted?: boolean;
  loop?: boolean;
  /** The platform's own controls. */
  controls?: boolean;
  /** 1 is normal speed. */
  rate?: number;
  onStatus?: (status: VideoStatus) => void;
  onPlaying?: (playing: boolean) => void;
  /** Every quarter of a second while playing, in seconds. */
  onPosition?: (position: number) => void;
  onError?: (message: string) => void;
}

export interface VideoModule {
  Video: (props: VideoProps) => ReactNode;
}
