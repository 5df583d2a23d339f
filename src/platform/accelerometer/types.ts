export interface Accelerometer {
  /**
   * Gives each reading in G, the Earth's pull included, some fifty times a second, and how to end it. Undefined where
   * there is no sensor.
   */
  watch(onReading: (x: number, y: number, z: number) => void): (() => void) | undefined;
}
