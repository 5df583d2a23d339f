import type { PlayAudio, PlayerEvents } from './types';

/** What plays now, by address. */
export const playing = new Map<string, PlayerEvents>();

export const playAudio: PlayAudio = (url, events) => {
  playing.set(url, events);
  return () => void playing.delete(url);
};
