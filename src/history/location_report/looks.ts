import type { PlaybackPoint } from '@/fleet/api/history';

export const [BLUE, GREEN, RED, AMBER] = ['#3b82f6', '#22c55e', '#ef4444', '#f59e0b'] as const;

/** Below it a vehicle stands: trackers report some speed at rest. */
const STANDING = 2;

export const isMoving = ({ spe }: PlaybackPoint) => spe > STANDING;

export const motionColor = (point: PlaybackPoint) => (isMoving(point) ? GREEN : BLUE);

export const isTooFast = ({ spe, lim }: PlaybackPoint) => spe > (lim || 999);

/** One character a line; "1" is on. */
export const isOn = (lines: string, position: number) => lines[position] === '1';
