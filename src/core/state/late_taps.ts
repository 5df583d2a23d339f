import { useRef, useState } from 'react';

import { msSince } from '../time/since';

const DOUBLE_TAP = 500;

/**
 * For controls that come to the place of one just pressed: what remains of a double tap is not meant for them. Gives
 * what runs an action, unless the control has only just appeared, or another action has only just run.
 */
export function useLateTaps() {
  const [appearedAt] = useState(Date.now);
  const last = useRef(appearedAt);
  return (action: () => void) => {
    if (msSince(last.current) < DOUBLE_TAP) return;
    last.current = Date.now();
    action();
  };
}
