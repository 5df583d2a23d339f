import { oneAtATime } from '@/core/state/turns';
import { voiceRecorder } from '@/platform/voice_recorder';
import type { PickedFile } from '@/platform/photo_picker/types';

/** What the phone says when it asks for the microphone again; French in every language. */
const REASON = {
  title: 'Microphone',
  message: "L'application a besoin du micro pour enregistrer un message vocal.",
  accept: 'OK',
  refuse: 'Annuler',
};

let hasFailed = false;
/** A note that ends while the phone still asks for the microphone ends after its beginning, and before the next one. */
const inTurn = oneAtATime();

export const isVoiceRecordingAvailable = () => !hasFailed && voiceRecorder.isAvailable();

/** Fails with "MIC_PERMISSION_DENIED" or "NATIVE_UNAVAILABLE"; after the latter no recording is tried again in this run. */
export const startVoiceRecording = (onProgress: (elapsed: number) => void) => inTurn(() => start(onProgress));

async function start(onProgress: (elapsed: number) => void) {
  if (!isVoiceRecordingAvailable()) throw new Error('NATIVE_UNAVAILABLE');
  const allowed = await voiceRecorder.askPermission(REASON).catch(() => false);
  if (!allowed) throw new Error('MIC_PERMISSION_DENIED');
  try {
    await voiceRecorder.start(onProgress);
  } catch {
    hasFailed = true;
    throw new Error('NATIVE_UNAVAILABLE');
  }
}

/** The voice note, ready to be sent; undefined when there is none. */
export const stopVoiceRecording = () => inTurn(stop);

async function stop(): Promise<PickedFile | undefined> {
  const recording = await voiceRecorder.stop().catch(() => undefined);
  if (!recording) return undefined;
  const ending = recording.type === 'audio/mp4' ? 'm4a' : recording.type.replace(/^.*\//, '');
  return { ...recording, name: `voice_${Date.now()}.${ending}` };
}

/** Also ends a recording that is only about to begin. */
export const cancelVoiceRecording = () => stopVoiceRecording().then(() => undefined);

/** Minutes and seconds, as "1:05". */
export function fmtDuration(milliseconds: number): string {
  const seconds = Math.floor(milliseconds / 1000);
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}
