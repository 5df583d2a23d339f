import { useState, type ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { FlvPlayerWebView, pageKey } from './flv_player_web_view';
import { whepSupported } from './whep';
import { WhepView } from './whep_view';

/** A camera channel as the video relay knows it. */
export interface RelayChannel {
  imei: string;
  channel: number;
  /** Absent or empty for the main relay. */
  server?: string;
}

export interface VideoPlayerProps {
  /** A live FLV stream (".flv") or whatever a web page plays by itself: an HLS playlist, an MP4 file. */
  flvUrl: string;
  style?: StyleProp<ViewStyle>;
  muted: boolean;
  /** Whether the FLV stream carries sound. */
  hasAudio?: boolean;
  /** Shape of the picture, such as "16:9". */
  dar?: string | null;
  webrtc?: RelayChannel;
  /** Stands over the picture until the player that is at work has its first one. */
  veil?: ReactNode;
  /** The first picture shows. */
  onLoad?: () => void;
  onError?: (message: string) => void;
  /** The stream never began, froze or broke off; whether to try again is the caller's decision. */
  onStreamLost?: () => void;
  /** A live stream's picture has stood still for some seconds, or moves again. */
  onStill?: (isStill: boolean) => void;
  /** The page doesn't find the stream, and is about to try again. */
  onRetry?: () => void;
}

/**
 * The one video component: over WebRTC where the phone and the relay offer it, else in a page. A change from the one to
 * the other is no event for the caller.
 */
export function VideoPlayerView({ flvUrl, webrtc, style, muted, veil, onLoad, ...page }: VideoPlayerProps) {
  const identity = webrtc && JSON.stringify([webrtc.imei, webrtc.channel, webrtc.server]);
  const [whep, setWhep] = useState({ identity, failed: false });
  // Another channel gets its own try.
  if (whep.identity !== identity) setWhep({ identity, failed: false });

  const overWebRtc = webrtc && !whep.failed && whepSupported() ? webrtc : undefined;
  const player = overWebRtc ? identity : pageKey(flvUrl, page.hasAudio);
  const [picture, setPicture] = useState({ player, shown: false });
  // Each change makes a new player, also one back to an earlier kind.
  if (picture.player !== player) setPicture({ player, shown: false });
  const onPicture = () => {
    setPicture({ player, shown: true });
    onLoad?.();
  };

  return (
    <>
      {overWebRtc ? (
        <WhepView
          {...overWebRtc}
          muted={muted}
          style={style}
          onReady={onPicture}
          onLost={page.onStreamLost}
          onStill={page.onStill}
          onFail={() => setWhep({ identity, failed: true })}
        />
      ) : (
        <FlvPlayerWebView {...page} url={flvUrl} style={style} muted={muted} onLoad={onPicture} />
      )}
      {!picture.shown && veil}
    </>
  );
}
