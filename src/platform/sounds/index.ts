import { createAudioPlayer, type AudioPlayer } from 'expo-audio';

import critical from '@/assets/sounds/beep_critical.wav';
import danger from '@/assets/sounds/beep_danger.wav';
import info from '@/assets/sounds/beep_info.wav';
import speed from '@/assets/sounds/beep_speed.wav';
import warning from '@/assets/sounds/beep_warning.wav';

import type { Sounds, Tone } from './types';

const FILES: Record<Tone, number> = { info, warning, danger, critical, speed };

/** Kept ready: a warning that has to load its file first comes late. */
const players = new Map<Tone, AudioPlayer>();

async function sound(tone: Tone) {
  const player = players.get(tone) ?? createAudioPlayer(FILES[tone]);
  players.set(tone, player);
  await player.seekTo(0);
  player.play();
}

export const sounds: Sounds = {
  // A browser refuses until the user has pressed something, and then a warning is only felt.
  play: (tone) => void sound(tone).catch(() => {}),
};
