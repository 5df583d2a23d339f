/*
 * Plays peer connections for tests, without network or media. Each connection that is created
 * lands in `fakeWebRtc.peers`, where a test reads its log of calls and fires its events by hand.
 * That object is shared by the whole module, so what one test sets or gathers there stays until it
 * is reset.
 */
import { View } from 'react-native';

import type { IceServer, MediaStream, PeerConnection, PeerEvents, StreamViewProps, WebRtc } from './types';

export interface FakePeer extends PeerConnection {
  iceServers: IceServer[];
  /** Lets a test play the network: `peer.events.onConnectionState?.('connected')`. */
  events: PeerEvents;
  /** What was done with the connection, in order. */
  calls: string[];
}

/** A test sets `available` and `microphone`, and finds each connection in `peers`. */
export const fakeWebRtc = {
  available: true,
  peers: [] as FakePeer[],
  microphone: undefined as MediaStream | undefined,
};

export const webRtc: WebRtc = {
  isAvailable: () => fakeWebRtc.available,
  createPeerConnection(iceServers, events) {
    const peer = fakePeer(iceServers, events);
    fakeWebRtc.peers.push(peer);
    return peer;
  },
  openMicrophone: () =>
    fakeWebRtc.microphone ? Promise.resolve(fakeWebRtc.microphone) : Promise.reject(new Error('Refused')),
  closeMicrophone: (stream) => stream.getTracks().forEach((track) => track.stop()),
};

function fakePeer(iceServers: IceServer[], events: PeerEvents): FakePeer {
  const calls: string[] = [];
  // Push returns the new length; `void` drops it, so that the methods built on this return
  // nothing.
  const note = (call: string) => void calls.push(call);
  let local: ReturnType<PeerConnection['localDescription']>;
  return {
    iceServers,
    events,
    calls,
    receiveOnly: (kind) => note(`receive ${kind}`),
    // Only the kind is kept: an audio track is noted as "send audio", whatever its stream.
    addTrack: (track) => note(`send ${track.kind}`),
    createOffer: () => Promise.resolve({ type: 'offer', sdp: 'offer' }),
    createAnswer: () => Promise.resolve({ type: 'answer', sdp: 'answer' }),
    setLocalDescription(description) {
      // Kept so that `localDescription()` gives back the very object that was set last, and
      // undefined before that.
      local = description;
      note(`local ${description.type}`);
      return Promise.resolve();
    },
    setRemoteDescription(description) {
      // The text is noted too, unlike for the local one: an answer with the text "x" gives "remote
      // answer x".
      note(`remote ${description.type} ${description.sdp}`);
      return Promise.resolve();
    },
    localDescription: () => local,
    // Complete from the start, so code that checks this before waiting for candidates needs no
    // event.
    iceGatheringState: () => 'complete',
    addIceCandidate({ candidate }) {
      note(`candidate ${candidate}`);
      return Promise.resolve();
    },
    close: () => note('close'),
  };
}

/**
 * The stream's id goes into the test ID: a stream with the id "a" is found as "stream a".
 */
export function StreamView({ stream, ...props }: StreamViewProps) {
  return <View testID={`stream ${stream.id}`} {...props} />;
}
