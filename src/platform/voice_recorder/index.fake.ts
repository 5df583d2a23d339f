import type { VoiceRecorder } from './types';

interface Controls {
  available: boolean;
  allowed: boolean;
  /** While set, a start fails. */
  broken: boolean;
  /** The recording that runs, if one does; a test tells how long it has lasted. */
  running?: (elapsed: number) => void;
  /** How many have begun. */
  begun: number;
  reset(): void;
}

const initial = () => ({ available: true, allowed: true, broken: false, running: undefined, begun: 0 });

export const voiceRecorder: VoiceRecorder & Controls = {
  ...initial(),
  isAvailable: () => voiceRecorder.available,
  askPermission: async () => voiceRecorder.allowed,
  async start(onProgress) {
    if (voiceRecorder.broken || voiceRecorder.running) throw new Error('The microphone is busy.');
    voiceRecorder.running = onProgress;
    voiceRecorder.begun++;
  },
  async stop() {
    if (!voiceRecorder.running) return undefined;
    voiceRecorder.running = undefined;
    return { uri: `file:///cache/note_${voiceRecorder.begun}.m4a`, type: 'audio/mp4' };
  },
  reset: () => void Object.assign(voiceRecorder, initial()),
};
