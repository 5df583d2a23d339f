import type { PlaybackPoint } from '@/fleet/api/history';
import { STATE_COLORS } from '@/fleet/shared/colors';

/** Below it a vehicle stands: trackers report some speed at rest. */
const STANDING = 2;

export const isMoving = ({ spe }: PlaybackPoint) => spe > STANDING;

export const motionColor = (point: PlaybackPoint) => (isMoving(point) ? STATE_COLORS.moving : STATE_COLORS.stopped);

export const isTooFast = ({ spe, lim }: PlaybackPoint) => spe > (lim || 999);

/** One character a line; "1" is on. */
export const isOn = (lines: string, position: number) => lines[position] === '1';
