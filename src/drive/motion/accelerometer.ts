import { accelerometer } from '@/platform/accelerometer';

import { createMotionReader, type MotionEvents } from './motion_reader';

let stopWatch: (() => void) | undefined;
const listeners = new Set<MotionEvents>();

const everyone: MotionEvents = {
  onBump: (bump) => listeners.forEach(({ onBump }) => onBump(bump)),
  onRoadType: (road) => listeners.forEach(({ onRoadType }) => onRoadType(road)),
  onMotionState: (motion) => listeners.forEach(({ onMotionState }) => onMotionState(motion)),
};

/** The phone's own sense of motion. Without a sensor there are no events. */
export const AccelerometerModule = {
  start() {
    if (stopWatch) return;
    const read = createMotionReader(everyone);
    // The time of day may be set meanwhile.
    stopWatch = accelerometer.watch((x, y, z) => read(x, y, z, performance.now()));
  },
  stop() {
    stopWatch?.();
    stopWatch = undefined;
  },
  /** Gives how to end it. */
  subscribe(events: MotionEvents) {
    listeners.add(events);
    return () => void listeners.delete(events);
  },
};
