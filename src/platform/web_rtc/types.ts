import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/**
 * Peer connections, in the words of the browsers' own interface: the parts of it that a phone's module has too. Whoever
 * uses it can be tested with plain objects.
 */

export interface IceServer {
  urls: string | string[];
  username?: string;
  credential?: string;
}

export interface SessionDescription {
  type: 'offer' | 'answer';
  sdp: string;
}

export interface IceCandidate {
  candidate: string;
  sdpMid: string | null;
  sdpMLineIndex: number | null;
}

export interface MediaTrack {
  readonly kind: string;
  enabled: boolean;
  stop(): void;
}

export interface MediaStream {
  readonly id: string;
  getTracks(): MediaTrack[];
  getAudioTracks(): MediaTrack[];
  getVideoTracks(): MediaTrack[];
}

export interface PeerEvents {
  /** Once for each remote track, with the stream that it belongs to. */
  onTrack?: (stream: MediaStream) => void;
  /** "new", "connecting", "connected", "disconnected", "failed" or "closed". */
  onConnectionState?: (state: string) => void;
  /** "new", "checking", "connected", "completed", "disconnected", "failed" or "closed". */
  onIceConnectionState?: (state: string) => void;
  /** "new", "gathering" or "complete". */
  onIceGatheringState?: (state: string) => void;
  onIceCandidate?: (candidate: IceCandidate) => void;
}

export interface PeerConnection {
  receiveOnly(kind: 'audio' | 'video'): void;
  addTrack(track: MediaTrack, stream: MediaStream): void;
  createOffer(): Promise<SessionDescription>;
  createAnswer(): Promise<SessionDescription>;
  setLocalDescription(description: SessionDescription): Promise<void>;
  setRemoteDescription(description: SessionDescription): Promise<void>;
  /** With the candidates gathered so far. */
  localDescription(): SessionDescription | undefined;
  iceGatheringState(): string;
  addIceCandidate(candidate: IceCandidate): Promise<void>;
  /** No event follows. */
  close(): void;
}

export interface WebRtc {
  /** False when this build or browser has no peer connections; the operations below then fail. */
  isAvailable(): boolean;
  /** Media of one connection share a transport ("max-bundle"). */
  createPeerConnection(iceServers: IceServer[], events: PeerEvents): PeerConnection;
  /** The microphone and, for `video`, the front camera; asks the user and fails when refused. */
  openMicrophone(options: { video: boolean }): Promise<MediaStream>;
  /** Gives back what that opened; the stream is of no use any more. */
  closeMicrophone(stream: MediaStream): void;
}

export interface StreamViewProps {
  stream: MediaStream;
  style?: StyleProp<ViewStyle>;
  /** "contain" shows the whole picture (the default), "cover" fills the box. */
  fit?: 'contain' | 'cover';
  /** As in a looking glass, for the own camera. */
  mirror?: boolean;
  /** Draws it without its sound, for the own microphone. */
  muted?: boolean;
  /** Higher lies above lower where two pictures overlap. */
  zOrder?: number;
}

export interface WebRtcModule {
  webRtc: WebRtc;
  StreamView: (props: StreamViewProps) => ReactNode;
}
