/** Where the phone is. What the receiver doesn't know is left out. */
export interface Fix {
  latitude: number;
  longitude: number;
  /** m/s */
  speed?: number;
  /** Degrees clockwise from north. */
  heading?: number;
  /** Metres, as `accuracy`. */
  altitude?: number;
  accuracy?: number;
  /** Milliseconds since 1970. */
  timestamp?: number;
}

export interface FixOptions {
  /** By satellite, which takes longer and more of the battery. */
  accurate: boolean;
  /** Milliseconds; a fix that is no older may be given at once. */
  maxAge: number;
  /** Milliseconds. A phone takes its own time. */
  timeout: number;
}

export interface Position {
  /** Whether the application may read it, without asking the user. */
  isAllowed(): Promise<boolean>;
  /** Where the phone is now; ask for the permission first. */
  once(options: FixOptions): Promise<Fix>;
  /**
   * Every second at most, and on a phone after `distance` metres at least (5 when left out); ask for the permission first.
   * Gives how to end it. An error doesn't end it. A phone pauses it while the application is in the background.
   */
  watch(onFix: (fix: Fix) => void, onError: (message: string) => void, distance?: number): () => void;
}
