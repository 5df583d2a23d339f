/*
 * Offers the browser's own WebRTC behind the shared interface. A new connection is wrapped by
 * `peerConnection`, which passes its events on to the caller's callbacks. Streams, whether from
 * the microphone or from the other side, can be given to `StreamView`, which plays them in a video
 * element.
 */
import { useEffect, useRef } from 'react';
import { View } from 'react-native';

import { peerConnection, peerSettings, type NativePeer } from './peer';
import type { StreamViewProps, WebRtc } from './types';

export const webRtc: WebRtc = {
  isAvailable: () => typeof RTCPeerConnection === 'function',

  createPeerConnection(iceServers, events) {
    const native = new RTCPeerConnection(peerSettings(iceServers)) as unknown as NativePeer;
    // Used for a track that arrives without a stream, as the video element can play only a stream.
    return peerConnection(native, events, (track) => new MediaStream([track as MediaStreamTrack]));
  },

  async openMicrophone({ video }) {
    // Pages that did not come over a secure connection have no media devices at all.
    const devices = navigator.mediaDevices as MediaDevices | undefined;
    if (!devices) throw new Error('This page may not use the microphone');
    // When either the microphone or the camera is refused or missing, the browser rejects the
    // whole request, so no check for a half-filled stream is needed.
    return devices.getUserMedia({ audio: true, video: video && { facingMode: 'user' } });
  },
  closeMicrophone: (stream) => stream.getTracks().forEach((track) => track.stop()),
};

export function StreamView({ stream, style, fit = 'contain', mirror, muted = false, zOrder = 0 }: StreamViewProps) {
  const element = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    const video = element.current;
    if (!video) return;
    video.srcObject = stream as MediaStream;
    video.play().catch(() => {
      // Refused with sound before the first press on the page.
      video.muted = true;
      video.play().catch(() => undefined);
    });
    // Runs when the stream changes or the view goes. It only detaches the stream; its tracks run
    // on until whoever opened them stops them.
    return () => {
      video.srcObject = null;
    };
  }, [stream]);
  return (
    <View style={[style, { zIndex: zOrder }]}>
      <video
        ref={element}
        playsInline
        muted={muted}
        style={{ width: '100%', height: '100%', objectFit: fit, transform: mirror ? 'scaleX(-1)' : undefined }}
      />
    </View>
  );
}
