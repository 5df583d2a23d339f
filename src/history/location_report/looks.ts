import { TONES } from '@/core/theme/tones';
import type { PlaybackPoint } from '@/fleet/api/history';

export const [BLUE, GREEN, RED, AMBER] = [TONES.blue, TONES.green, TONES.red, TONES.amber] as const;

/** Below it a vehicle stands: trackers report some speed at rest. */
const STANDING = 2;

export const isMoving = ({ spe }: PlaybackPoint) => spe > STANDING;

export const motionColor = (point: PlaybackPoint) => (isMoving(point) ? GREEN : BLUE);

export const isTooFast = ({ spe, lim }: PlaybackPoint) => spe > (lim || 999);

/** One character a line; "1" is on. */
export const isOn = (lines: string, position: number) => lines[position] === '1';
