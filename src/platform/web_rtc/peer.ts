/*
 * Wraps a native connection, the browser's or the phone module's, in the smaller interface that
 * the application uses. Native events pass one gate, which shuts on closing, and then reach
 * whichever callbacks the caller gave. Calls go the other way almost unchanged, with descriptions
 * cut down to type and text. Making a stream differs between platforms, so the caller brings that
 * function along.
 */
import type { IceCandidate, IceServer, MediaStream, MediaTrack, PeerConnection, PeerEvents } from './types';

interface Description {
  type: string | null;
  sdp: string;
}

/** What the browsers' connections and the phone module's have in common; their own types differ in small things. */
export interface NativePeer {
  connectionState: string;
  iceConnectionState: string;
  iceGatheringState: string;
  localDescription: Description | null;
  addEventListener(name: string, listener: (event: NativePeerEvent) => void): void;
  addTransceiver(kind: 'audio' | 'video', options: { direction: 'recvonly' }): unknown;
  addTrack(track: MediaTrack, stream: MediaStream): unknown;
  createOffer(): Promise<Description>;
  createAnswer(): Promise<Description>;
  setLocalDescription(description: Description): Promise<void>;
  setRemoteDescription(description: Description): Promise<void>;
  addIceCandidate(candidate: IceCandidate): Promise<void>;
  close(): void;
}

export interface NativePeerEvent {
  streams?: readonly MediaStream[];
  track?: MediaTrack;
  candidate?: IceCandidate | null;
}

/**
 * `as const` keeps the literal type; as a plain string it would not fit the connection's options.
 */
export const peerSettings = (iceServers: IceServer[]) => ({ iceServers, bundlePolicy: 'max-bundle' as const });

export function peerConnection(
  native: NativePeer,
  events: PeerEvents,
  streamOf: (track: MediaTrack) => MediaStream,
): PeerConnection {
  // Shared by all the listeners below, which stay attached after closing and fall silent through
  // this.
  let closed = false;
  const on = (name: string, report: (event: NativePeerEvent) => void) =>
    native.addEventListener(name, (event) => {
      if (!closed) report(event);
    });
  on('track', ({ streams, track }) => {
    // The first stream wins, and a bare track gets a stream made for it. An event with neither
    // reports nothing.
    const stream = streams?.[0] ?? (track && streamOf(track));
    if (stream) events.onTrack?.(stream);
  });
  // The event doesn't carry the state, so it is read from the connection at that moment.
  on('connectionstatechange', () => events.onConnectionState?.(native.connectionState));
  on('iceconnectionstatechange', () => events.onIceConnectionState?.(native.iceConnectionState));
  on('icegatheringstatechange', () => events.onIceGatheringState?.(native.iceGatheringState));
  on('icecandidate', ({ candidate }) => {
    // An empty one only says that there are no more.
    if (!candidate?.candidate) return;
    // Copied into a plain object with just the three fields of the interface, free of the native
    // candidate's class.
    const { sdpMid, sdpMLineIndex } = candidate;
    events.onIceCandidate?.({ candidate: candidate.candidate, sdpMid, sdpMLineIndex });
  });

  return {
    receiveOnly: (kind) => void native.addTransceiver(kind, { direction: 'recvonly' }),
    addTrack: (track, stream) => void native.addTrack(track, stream),
    // The type is set here, since the native one may be null by its declaration.
    createOffer: async () => ({ type: 'offer', sdp: (await native.createOffer()).sdp }),
    createAnswer: async () => ({ type: 'answer', sdp: (await native.createAnswer()).sdp }),
    setLocalDescription: (description) => native.setLocalDescription(description),
    setRemoteDescription: (description) => native.setRemoteDescription(description),
    localDescription: () => {
      // Before a local description is set, the native one is null and the result is undefined, as
      // it is for an empty text. A type other than "answer" counts as an offer.
      const { type, sdp } = native.localDescription ?? {};
      return sdp ? { type: type === 'answer' ? 'answer' : 'offer', sdp } : undefined;
    },
    iceGatheringState: () => native.iceGatheringState,
    addIceCandidate: (candidate) => native.addIceCandidate(candidate),
    close() {
      // Set before the native call, so that events which closing itself sets off are already held
      // back.
      closed = true;
      native.close();
    },
  };
}
