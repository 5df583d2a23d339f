import { createVideoPlayer, type VideoPlayer } from 'expo-video';

import { TONE_FILES } from './files';
import type { Sounds, Tone } from './types';

/** Kept ready: a warning that has to load its file first comes late. */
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

export const sounds: Sounds = {
  play(tone) {
    try {
      playerOf(tone).replay();
    } catch {
      // Without a window there is no player; the warning is still felt.
    }
  },
};
