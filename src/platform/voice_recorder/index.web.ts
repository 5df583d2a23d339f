/*
 * Records the microphone with the browser's MediaRecorder and hands the sound over as an object
 * URL. Starting opens a stream, gathers its data in memory and keeps what belongs to the recording
 * in one module-wide variable. Stopping takes that variable, waits for the recorder's end and
 * joins the parts.
 */
import type { VoiceRecorder } from './types';

/**
 * In order of preference: the first that the browser can record is taken, and with neither the
 * browser chooses.
 */
const TYPES = ['audio/mp4', 'audio/webm'];

interface Running {
  recorder: MediaRecorder;
  parts: Blob[];
  /** Also comes by itself, when the microphone is taken away. */
  ended: Promise<unknown>;
  timer: ReturnType<typeof setInterval>;
}
let running: Running | undefined;

/** Pages that did not come over a secure connection have no media devices at all. */
const devices = () => navigator.mediaDevices as MediaDevices | undefined;

const letGo = (stream?: MediaStream) => stream?.getTracks().forEach((track) => track.stop());

export const voiceRecorder: VoiceRecorder = {
  isAvailable: () => typeof MediaRecorder === 'function' && devices() !== undefined,
  async askPermission() {
    const stream = await devices()?.getUserMedia({ audio: true });
    // The stream was opened only to bring up the question; left open, it would keep the microphone
    // on.
    letGo(stream);
    return stream !== undefined;
  },
  async start(onProgress) {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
    try {
      const mimeType = TYPES.find((type) => MediaRecorder.isTypeSupported(type));
      const recorder = new MediaRecorder(stream, { mimeType });
      const parts: Blob[] = [];
      recorder.ondataavailable = ({ data }) => void parts.push(data);
      const ended = new Promise((done) => (recorder.onstop = done));
      recorder.start();
      const began = Date.now();
      running = { recorder, parts, ended, timer: setInterval(() => onProgress(Date.now() - began), 200) };
    } catch (failure) {
      letGo(stream);
      throw failure;
    }
  },
  async stop() {
    if (!running) return undefined;
    const { recorder, parts, ended, timer } = running;
    // Cleared before the first wait, so a second call meanwhile gets undefined.
    running = undefined;
    clearInterval(timer);
    if (recorder.state !== 'inactive') recorder.stop();
    // The last data comes before the stop event, so the parts are complete only from here.
    await ended;
    letGo(recorder.stream);
    // Drops the parameters: "audio/webm;codecs=opus" becomes "audio/webm".
    const type = recorder.mimeType.replace(/;.*/, '');
    const sound = new Blob(parts, { type });
    return sound.size ? { uri: URL.createObjectURL(sound), type } : undefined;
  },
};
