import type Mpegts from 'mpegts.js';

import { followLive } from './catch_up';
import { attempt, post, video, type PageMessage } from './host';
import { largestBox, stretchedRatio } from './picture_shape';
import { decoded, every, stopWatches } from './watches';

declare const settings: { url: string; muted: boolean; hasAudio: boolean; dar: string | null };
/** Absent when the web view could not read the library. */
declare const mpegts: typeof Mpegts | undefined;

const START_DELAY_MS = 300;
const MAX_RETRIES = 10;
const RETRY_DELAY_MS = 2000;
const PREMIERE_IMAGE_MAX_MS = 25_000;
const FIRST_FRAME_PERIOD_MS = 400;
const STILL_AFTER_MS = 4000;
const STILL_PERIOD_MS = 1000;
const GEL_SEUIL_MS = 20_000;
const GEL_PERIODE_MS = 4000;

let { muted, dar } = settings;
let player: Mpegts.Player | undefined;
let retries = 0;
let restart: ReturnType<typeof setTimeout> | undefined;
/** Once a picture has shown, every failure means that the stream is lost, and the application decides what follows. */
let wasPlaying = false;
let lost = false;

function start() {
  attempt(() => player?.destroy());
  player = undefined;
  if (typeof mpegts === 'undefined' || !mpegts.isSupported()) {
    return post({ type: 'error', message: 'mpegts not supported' });
  }
  lost = false;
  player = mpegts.createPlayer(
    { type: 'flv', url: settings.url, isLive: true, hasAudio: settings.hasAudio, hasVideo: true },
    {
      enableWorker: true,
      enableStashBuffer: true,
      // Cameras send little: a larger first stash held the first picture back by 0.4 s.
      stashInitialSize: 16 * 1024,
      lazyLoad: false,
      autoCleanupSourceBuffer: true,
      autoCleanupMaxBackwardDuration: 5,
      autoCleanupMinBackwardDuration: 3,
      liveBufferLatencyChasing: false,
    },
  );
  player.on(mpegts.Events.ERROR, (type: string, detail?: string) => {
    failed(type, detail, type === mpegts.ErrorTypes.NETWORK_ERROR);
  });
  video.muted = muted;
  player.attachMediaElement(video);
  player.load();
  play(player);
  awaitFirstPicture();
}

/** A browser may refuse sound before the first press on the page; then a silent picture is better than none. */
async function play(started: Mpegts.Player) {
  try {
    await started.play();
  } catch (error) {
    // A start that a restart broke off says nothing about sound.
    if ((error as Partial<Error>).name !== 'NotAllowedError') return;
    video.muted = true;
    video.play().catch(() => undefined);
  }
}

function failed(type: string, detail: string | undefined, network: boolean) {
  if (wasPlaying) return declareLost('error');
  stopWatches();
  if (!network || retries >= MAX_RETRIES) return post({ type: 'error', message: detail || type });
  retries += 1;
  post({ type: 'retry', count: retries });
  clearTimeout(restart);
  restart = setTimeout(start, RETRY_DELAY_MS);
}

function awaitFirstPicture() {
  const since = Date.now();
  const stop = every(FIRST_FRAME_PERIOD_MS, () => {
    const { bytes, frames } = decoded();
    if (bytes > 0 || frames > 0) {
      stop();
      retries = 0;
      wasPlaying = true;
      post({ type: 'load' });
      fit();
      tellOfStillness();
      watchForFreeze();
      followLive();
    } else if (Date.now() - since > PREMIERE_IMAGE_MAX_MS) {
      declareLost('nofirstframe');
    }
  });
}

/** Long before a stream counts as lost, its last picture must not be taken for what the camera sees now. */
function tellOfStillness() {
  let last = decoded();
  let since = Date.now();
  let still = false;
  every(STILL_PERIOD_MS, () => {
    const now = decoded();
    if (now.bytes !== last.bytes || now.frames !== last.frames) since = Date.now();
    last = now;
    if (still === Date.now() - since >= STILL_AFTER_MS) return;
    still = !still;
    post({ type: 'still', still });
  });
}

function watchForFreeze() {
  let last = decoded();
  let since = Date.now();
  every(GEL_PERIODE_MS, () => {
    const now = decoded();
    if (now.bytes !== last.bytes || now.frames !== last.frames) {
      last = now;
      since = Date.now();
    } else if (Date.now() - since >= GEL_SEUIL_MS) {
      declareLost('frozen');
    }
  });
}

function declareLost(reason: PageMessage['reason']) {
  if (lost) return;
  lost = true;
  stopWatches();
  attempt(() => (video.playbackRate = 1));
  post({ type: 'streamlost', reason });
}

function fit() {
  const { videoWidth, videoHeight, style } = video;
  if (!videoWidth || !videoHeight) return;
  const ratio = stretchedRatio(videoWidth, videoHeight, dar);
  const box = ratio && largestBox(ratio, window.innerWidth, window.innerHeight);
  style.width = box ? `${box.width}px` : '100%';
  style.height = box ? `${box.height}px` : '100%';
  style.objectFit = box ? 'fill' : 'contain';
}

window.setMuted = (next) => {
  muted = Boolean(next);
  attempt(() => (video.muted = muted));
};
window.setDar = (next) => {
  dar = next || null;
  fit();
};

video.addEventListener('loadedmetadata', fit);
video.addEventListener('resize', fit);
window.addEventListener('resize', fit);
setTimeout(start, START_DELAY_MS);
