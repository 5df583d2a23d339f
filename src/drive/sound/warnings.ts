import { device } from '@/platform/device';
import { sounds } from '@/platform/sounds';
import type { Tone } from '@/platform/sounds/types';

interface Sign {
  tone: Tone;
  /** One duration, or pauses and durations in turn, in ms. */
  vibration: number | number[];
  /** Of all that share the pause, one sounds in ten seconds. */
  sharesPause?: boolean;
}

/** How the driver hears and feels what he is warned of. */
const SIGNS = {
  zoneEntered: { tone: 'info', vibration: 100, sharesPause: true },
  speeding: { tone: 'speed', vibration: [0, 500, 200, 500], sharesPause: true },
  trackerAlarm: { tone: 'danger', vibration: [0, 400, 150, 400], sharesPause: true },
  bump: { tone: 'warning', vibration: [0, 200] },
  pothole: { tone: 'critical', vibration: [0, 300, 100, 300] },
  dangerAhead: { tone: 'danger', vibration: [0, 200, 100, 200] },
  hazardReported: { tone: 'info', vibration: 100 },
  fatigue1: { tone: 'warning', vibration: [0, 200] },
  fatigue2: { tone: 'danger', vibration: [0, 300, 100, 300] },
  fatigue3: { tone: 'critical', vibration: [0, 500, 200, 500, 200, 500] },
} satisfies Record<string, Sign>;

const PAUSE = 10_000;
let pausesUntil = -Infinity;

export function warn(of: keyof typeof SIGNS) {
  const { tone, vibration, sharesPause }: Sign = SIGNS[of];
  if (sharesPause) {
    const now = Date.now();
    if (now < pausesUntil) return;
    pausesUntil = now + PAUSE;
  }
  sounds.play(tone);
  device.vibrate(vibration);
}
