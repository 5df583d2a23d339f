import { AudioModule, RecordingPresets, type AudioRecorder } from 'expo-audio';
import { PermissionsAndroid } from 'react-native';

import { askInTurn } from '../permissions/in_turn';
import type { VoiceRecorder } from './types';

const { android, ios: _ios, web: _web, ...common } = RecordingPresets.HIGH_QUALITY!;
/** A voice needs a third of what music does; networks are slow. */
const VOICE = { ...common, ...android, numberOfChannels: 1, bitRate: 48_000 };

let running: { recorder: AudioRecorder; timer: ReturnType<typeof setInterval> } | undefined;

export const voiceRecorder: VoiceRecorder = {
  isAvailable: () => true,
  async askPermission({ title, message, accept, refuse }) {
    const reason = { title, message, buttonPositive: accept, buttonNegative: refuse };
    const ask = () => PermissionsAndroid.request('android.permission.RECORD_AUDIO', reason);
    return (await askInTurn(ask)) === 'granted';
  },
  async start(onProgress) {
    const recorder = new AudioModule.AudioRecorder(VOICE);
    try {
      await recorder.prepareToRecordAsync();
      recorder.record();
    } catch (failure) {
      // It would keep the microphone.
      recorder.release();
      throw failure;
    }
    const timer = setInterval(() => onProgress(recorder.getStatus().durationMillis), 200);
    running = { recorder, timer };
  },
  async stop() {
    if (!running) return undefined;
    const { recorder, timer } = running;
    running = undefined;
    clearInterval(timer);
    // The phone says whether there is a whole file; the library's types don't know of its answer.
    const status = (await recorder.stop()) as { url?: string } | void;
    recorder.release();
    return status?.url ? { uri: status.url, type: 'audio/mp4' } : undefined;
  },
};
