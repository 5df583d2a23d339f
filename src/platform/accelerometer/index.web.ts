/*
 * Takes readings from the browser's motion event, which measures in metres per second squared, and
 * converts them to G.
 */
import type { Accelerometer } from './types';

const GRAVITY = 9.81;

export const accelerometer: Accelerometer = {
  watch(onReading) {
    // Tells the caller at once that nothing will come, instead of a function to end it.
    if (typeof DeviceMotionEvent === 'undefined') return undefined;
    const read = ({ accelerationIncludingGravity: force }: DeviceMotionEvent) => {
      // A computer without the sensor has the event, and nothing in it.
      if (typeof force?.x !== 'number' || typeof force.y !== 'number' || typeof force.z !== 'number') return;
      // 4.905 becomes 0.5, for example.
      onReading(force.x / GRAVITY, force.y / GRAVITY, force.z / GRAVITY);
    };
    window.addEventListener('devicemotion', read);
    return () => window.removeEventListener('devicemotion', read);
  },
};
