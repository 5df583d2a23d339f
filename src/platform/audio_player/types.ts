export interface PlayerEvents {
  /** Seconds, as the position. */
  onDuration: (seconds: number) => void;
  onPosition: (seconds: number) => void;
  onEnd: () => void;
  onError: () => void;
}

/** Plays the file at an address from its beginning; gives what ends it. */
export type PlayAudio = (url: string, events: PlayerEvents) => () => void;
