export type Tone = 'info' | 'warning' | 'danger' | 'critical' | 'speed';

export interface Sounds {
  /** Plays a short warning tone from its beginning and returns at once. */
  play(tone: Tone): void;
}
