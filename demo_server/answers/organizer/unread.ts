/*
 * Counts an activity's observations that a reader neither wrote nor has read yet.
 */
import type { Activity, Observation } from './activities';

export const isUnread = ({ author, readBy }: Observation, reader: number) => author !== reader && !readBy.has(reader);

export const unreadIn = ({ flow }: Activity, reader: number) => flow.filter((one) => isUnread(one, reader)).length;
