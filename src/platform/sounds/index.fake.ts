import type { Sounds, Tone } from './types';

export const sounds: Sounds & { played: Tone[] } = {
  played: [],
  prepare() {},
  play: (tone) => void sounds.played.push(tone),
};
