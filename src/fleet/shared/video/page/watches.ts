import { video } from './host';

/** Decoding progress as far as the web view tells: some count only bytes, some only frames. */
export function decoded() {
  const { webkitVideoDecodedByteCount: bytes = 0 } = video as { webkitVideoDecodedByteCount?: number };
  return { bytes, frames: Math.max(0, frameTotal()) };
}

/** −1 when the web view does not count frames. */
export function frameTotal(): number {
  return video.getVideoPlaybackQuality?.().totalVideoFrames ?? -1;
}

const running = new Set<ReturnType<typeof setInterval>>();

/** Looks again and again until the watches stop, or until the function that it gives is called. */
export function every(period: number, look: () => void): () => void {
  const timer = setInterval(look, period);
  running.add(timer);
  return () => {
    clearInterval(timer);
    running.delete(timer);
  };
}

export function stopWatches() {
  running.forEach(clearInterval);
  running.clear();
}
