import type { Sounds, Tone } from './types';

export const sounds: Sounds & { played: Tone[] } = {
  played: [],
  play: (tone) => void sounds.played.push(tone),
};
