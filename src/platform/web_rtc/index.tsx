import { NativeModules } from 'react-native';

import { peerConnection, peerSettings, type NativePeer } from './peer';
import type { StreamViewProps, WebRtc } from './types';

type Module = typeof import('react-native-webrtc');
type NativeStream = InstanceType<Module['MediaStream']>;

/**
 * A build can lack WebRTC, and on some phones it can't start. Its library fails then while it is loaded, and that ends the
 * application even where it is caught: so it is loaded only for a native side that is there.
 */
const webRtcModule = () =>
  // eslint-disable-next-line @typescript-eslint/no-require-imports -- an import would load it as the application starts
  NativeModules.WebRTCModule ? (require('react-native-webrtc') as Module) : undefined;

function present(): Module {
  const module = webRtcModule();
  if (!module) throw new Error('This build has no WebRTC');
  return module;
}

export const webRtc: WebRtc = {
  isAvailable: () => webRtcModule() !== undefined,

  createPeerConnection(iceServers, events) {
    const { RTCPeerConnection, MediaStream } = present();
    const native = new RTCPeerConnection(peerSettings(iceServers)) as unknown as NativePeer;
    return peerConnection(native, events, (track) => new MediaStream([track as never]));
  },

  async openMicrophone({ video }) {
    const stream = await present().mediaDevices.getUserMedia({ audio: true, video: video && { facingMode: 'user' } });
    // When only one of the two is refused or missing, the other comes alone.
    if (stream.getAudioTracks().length && (!video || stream.getVideoTracks().length)) return stream;
    stream.release();
    throw new Error('The microphone or the camera is refused');
  },

  // A track that is only stopped keeps its thread and its memory, and a microphone is merely muted by that.
  closeMicrophone: (stream) => (stream as NativeStream).release(),
};

export function StreamView({ stream, style, fit = 'contain', mirror = false, zOrder = 0 }: StreamViewProps) {
  const RTCView = webRtcModule()?.RTCView;
  return RTCView ? (
    <RTCView
      streamURL={(stream as NativeStream).toURL()}
      style={style}
      objectFit={fit}
      mirror={mirror}
      zOrder={zOrder}
    />
  ) : null;
}
