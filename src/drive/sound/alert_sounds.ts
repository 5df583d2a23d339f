import { device } from '@/platform/device';
import { sounds } from '@/platform/sounds';

/** The driving assistant's tones, each played at once. */
export const AlertSound = {
  prepare: sounds.prepare,
  beepInfo: () => sounds.play('info'),
  beepWarning: () => sounds.play('warning'),
  beepDanger: () => sounds.play('danger'),
  beepCritical: () => sounds.play('critical'),
  beepSpeed: () => sounds.play('speed'),
};

const LEVELS = {
  info: { beep: AlertSound.beepInfo, vibration: 100 },
  warning: { beep: AlertSound.beepWarning, vibration: [0, 300, 100, 300] },
  danger: { beep: AlertSound.beepDanger, vibration: [0, 400, 150, 400] },
  critical: { beep: AlertSound.beepCritical, vibration: [0, 500, 200, 500, 200, 500] },
  speed: { beep: AlertSound.beepSpeed, vibration: [0, 500, 200, 500] },
};

export type AlertLevel = keyof typeof LEVELS;

const PAUSE = 10_000;
let lastAt = -Infinity;

/**
 * Warns by tone and vibration, once in ten seconds for all callers and levels. The text names the warning for whoever
 * reads the code; it is neither shown nor spoken.
 */
export function voiceAlert(_text: string, level: AlertLevel = 'warning') {
  const now = Date.now();
  if (now - lastAt < PAUSE) return;
  lastAt = now;
  LEVELS[level].beep();
  device.vibrate(LEVELS[level].vibration);
}
