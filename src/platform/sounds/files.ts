import critical from '@/assets/sounds/beep_critical.wav';
import danger from '@/assets/sounds/beep_danger.wav';
import info from '@/assets/sounds/beep_info.wav';
import speed from '@/assets/sounds/beep_speed.wav';
import warning from '@/assets/sounds/beep_warning.wav';

import type { Tone } from './types';

export const TONES: readonly Tone[] = ['info', 'warning', 'danger', 'critical', 'speed'];

export const TONE_FILES: Record<Tone, number> = { info, warning, danger, critical, speed };
