import { attempt, video } from './host';
import { every, frameTotal } from './watches';

const PERIOD_MS = 1000;
const CATCHUP_SAUT_S = 15;
const CATCHUP_VITESSE = 1.1;
const CATCHUP_SEUIL_MIN = 1.5;
const CATCHUP_SEUIL_MAX = 12;

/**
 * Keeps the delay behind the camera low: a little faster when behind, a jump when far behind. How far is far follows from
 * the frame rate, since a camera that sends a picture every few seconds is always seconds behind.
 */
export function followLive() {
  let frames = -1;
  let readAt: number | undefined;
  let secondsPerFrame: number | undefined;
  every(PERIOD_MS, () => {
    const { buffered, readyState } = video;
    if (!readyState || !buffered.length) return;
    const total = frameTotal();
    if (total >= 0 && total !== frames) {
      const now = Date.now();
      if (readAt !== undefined && total > frames) {
        const seen = (now - readAt) / 1000 / (total - frames);
        secondsPerFrame = secondsPerFrame === undefined ? seen : 0.7 * secondsPerFrame + 0.3 * seen;
      }
      frames = total;
      readAt = now;
    }
    if (secondsPerFrame === undefined) return;
    const threshold = Math.min(Math.max(secondsPerFrame * 4, CATCHUP_SEUIL_MIN), CATCHUP_SEUIL_MAX);
    const target = Math.max(2 * secondsPerFrame, threshold / 3);
    const end = buffered.end(buffered.length - 1);
    const lag = end - video.currentTime;
    if (lag > CATCHUP_SAUT_S) {
      attempt(() => (video.playbackRate = 1));
      attempt(() => (video.currentTime = end - target));
      return;
    }
    const rate = lag > threshold ? CATCHUP_VITESSE : lag > target ? video.playbackRate : 1;
    if (rate !== video.playbackRate) attempt(() => (video.playbackRate = rate));
  });
}
