export type Tone = 'info' | 'warning' | 'danger' | 'critical' | 'speed';

export interface Sounds {
  /** Gets all tones ready: one that has to load its file first comes late, or never without a network. */
  prepare(): void;
  /** Plays a short warning tone from its beginning and returns at once. */
  play(tone: Tone): void;
}
