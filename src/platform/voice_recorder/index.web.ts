import type { VoiceRecorder } from './types';

const TYPES = ['audio/mp4', 'audio/webm'];

let running: { recorder: MediaRecorder; parts: Blob[]; timer: ReturnType<typeof setInterval> } | undefined;

/** Pages that did not come over a secure connection have no media devices at all. */
const devices = () => navigator.mediaDevices as MediaDevices | undefined;

export const voiceRecorder: VoiceRecorder = {
  isAvailable: () => typeof MediaRecorder === 'function' && devices() !== undefined,
  async askPermission() {
    const stream = await devices()?.getUserMedia({ audio: true });
    for (const track of stream?.getTracks() ?? []) track.stop();
    return stream !== undefined;
  },
  async start(onProgress) {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
    const recorder = new MediaRecorder(stream, { mimeType: TYPES.find((type) => MediaRecorder.isTypeSupported(type)) });
    const parts: Blob[] = [];
    recorder.ondataavailable = ({ data }) => void parts.push(data);
    recorder.start();
    const began = Date.now();
    running = { recorder, parts, timer: setInterval(() => onProgress(Date.now() - began), 200) };
  },
  async stop() {
    if (!running) return undefined;
    const { recorder, parts, timer } = running;
    running = undefined;
    clearInterval(timer);
    await new Promise((done) => {
      recorder.onstop = done;
      recorder.stop();
    });
    for (const track of recorder.stream.getTracks()) track.stop();
    const type = recorder.mimeType.replace(/;.*/, '');
    return { uri: URL.createObjectURL(new Blob(parts, { type })), type };
  },
};
