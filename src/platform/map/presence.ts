import { createContext } from 'react';

/** A map that says nothing for so long after its screen came back has stayed in the window, as behind a dialog. */
const SILENCE = 3000;

/**
 * Whether the native map is in the window. Android takes it out behind another screen or tab and tells nobody, so this
 * goes by the screen's focus. Out there the library only lists new markers, and a glide of one ends the application.
 * Back in the window it says "ready" again and restores its list, unless it was taken out before it had said so.
 */
export class Presence {
  private state: 'awaited' | 'here' | 'away' | 'returning' | 'spoilt' = 'awaited';
  private silence: ReturnType<typeof setTimeout> | undefined;
  private readonly listeners = new Set<() => void>();

  get isHere() {
    return this.state === 'here';
  }

  /** It would show no marker any more, and has to be made anew. */
  get isSpoilt() {
    return this.state === 'spoilt';
  }

  onReady(listener: () => void) {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  }

  ready() {
    if (this.state === 'awaited' || this.state === 'returning') this.become('here');
    for (const listener of this.listeners) listener();
  }

  blurred() {
    this.become(this.isHere ? 'away' : 'spoilt');
  }

  focused() {
    if (this.state !== 'away') return;
    this.become('returning');
    this.silence = setTimeout(() => this.become('here'), SILENCE);
  }

  end() {
    this.become('awaited');
  }

  private become(state: Presence['state']) {
    clearTimeout(this.silence);
    this.state = state;
  }
}

export const PresenceContext = createContext(new Presence());
