import type { ReactNode } from 'react';

/** Turns its content to a changed heading by the platform's own animation, without the page's or screen's code. */
export interface TurningProps {
  /** Degrees, clockwise; 350 to 10 goes back through 340 degrees. */
  heading: number;
  /** Milliseconds that a turn takes. */
  duration: number;
  children: ReactNode;
}
