import { peerConnection, peerSettings, type NativePeer } from './peer';
import type { StreamViewProps, WebRtc } from './types';

type Module = typeof import('react-native-webrtc');
type NativeStream = InstanceType<Module['MediaStream']>;

let looked = false;
let found: Module | undefined;

/** A build can lack the module; it then fails when it is loaded, which must not take the application with it. */
function webRtcModule(): Module | undefined {
  if (!looked) {
    looked = true;
    try {
      // eslint-disable-next-line @typescript-eslint/no-require-imports -- only a require can fail here and be caught
      found = require('react-native-webrtc') as Module;
    } catch {
      found = undefined;
    }
  }
  return found;
}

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
