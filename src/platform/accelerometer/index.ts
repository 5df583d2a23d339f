/*
 * Passes on the device's sensor, asked for a reading every 20 ms: 1000 / 20 makes fifty a second.
 */
import { Accelerometer as Sensor } from 'expo-sensors';

import type { Accelerometer } from './types';

export const accelerometer: Accelerometer = {
  watch(onReading) {
    Sensor.setUpdateInterval(20);
    const watch = Sensor.addListener(({ x, y, z }) => onReading(x, y, z));
    return () => watch.remove();
  },
};
