import type { PermissionReason } from '../device/types';

export interface Recording {
  /** Where the file lies. */
  uri: string;
  /** Its media type: MPEG-4 audio, but for browsers that can't write that. */
  type: string;
}

/** One recording at a time. */
export interface VoiceRecorder {
  isAvailable(): boolean;
  /** Asks to use the microphone, unless it is known; the second time it says why. */
  askPermission(reason: PermissionReason): Promise<boolean>;
  /** Tells every fifth of a second how long it has recorded, in milliseconds. */
  start(onProgress: (elapsed: number) => void): Promise<void>;
  /** Undefined when nothing was recorded. */
  stop(): Promise<Recording | undefined>;
}
