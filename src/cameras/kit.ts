import { TONES } from '@/core/theme/tones';

export const CAMERA_COLORS = {
  /** What is chosen: a channel, a recording, a view. */
  accent: TONES.blue,
  /** The sign of a camera. */
  camera: '#f20001',
  /** A picture that runs, and what can be played. */
  running: TONES.green,
  /** What the road and driver cameras noticed. */
  events: TONES.amber,
  /** Around a picture. */
  stage: '#000000',
} as const;
