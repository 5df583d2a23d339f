import { Asset } from 'expo-asset';

import { TONE_FILES } from './files';
import type { Sounds, Tone } from './types';

const players = new Map<Tone, HTMLAudioElement>();

export const sounds: Sounds = {
  play(tone) {
    const player = players.get(tone) ?? new Audio(Asset.fromModule(TONE_FILES[tone]).uri);
    players.set(tone, player);
    player.currentTime = 0;
    // A browser refuses until the user has pressed something, and then a warning is only felt.
    player.play().catch(() => {});
  },
};
