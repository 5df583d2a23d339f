import { createVideoPlayer, type VideoPlayer } from 'expo-video';

import { TONE_FILES, TONES } from './files';
import type { Sounds, Tone } from './types';

const players = new Map<Tone, VideoPlayer>();

function playerOf(tone: Tone) {
  const known = players.get(tone);
  if (known) return known;
  const player = createVideoPlayer(TONE_FILES[tone]);
  // The driver's music and the voice that tells the way go on meanwhile.
  player.audioMixingMode = 'mixWithOthers';
  players.set(tone, player);
  return player;
}

/** Without a window there is no player; a warning is still felt. */
function whereItCan(work: () => void) {
  try {
    work();
  } catch {
    // The next time it may.
  }
}

export const sounds: Sounds = {
  prepare: () => whereItCan(() => TONES.forEach(playerOf)),
  play: (tone) => whereItCan(() => playerOf(tone).replay()),
};
