import { Asset } from 'expo-asset';

import { TONE_FILES, TONES } from './files';
import type { Sounds, Tone } from './types';

const players = new Map<Tone, HTMLAudioElement>();

function playerOf(tone: Tone) {
  const known = players.get(tone);
  // One whose file could not be read never tries again by itself.
  if (known && !known.error) return known;
  const player = new Audio(Asset.fromModule(TONE_FILES[tone]).uri);
  player.preload = 'auto';
  players.set(tone, player);
  return player;
}

export const sounds: Sounds = {
  prepare: () => TONES.forEach(playerOf),
  play(tone) {
    const player = playerOf(tone);
    player.currentTime = 0;
    // A browser refuses until the user has pressed something, and then a warning is only felt.
    player.play().catch(() => {});
  },
};
