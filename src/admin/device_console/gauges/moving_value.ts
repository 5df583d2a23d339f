import { useEffect, useRef, useState } from 'react';

const LASTS = 450;

/** Goes to the given value from where it stands, fast at first; another value takes over on the way. */
export function useMovingValue(goal: number) {
  const [shown, show] = useState(0);
  const at = useRef(0);
  useEffect(() => {
    const from = at.current;
    if (from === goal) return;
    const began = Date.now();
    const step = () => {
      const left = 1 - (Date.now() - began) / LASTS;
      at.current = left > 0 ? goal - (goal - from) * left ** 3 : goal;
      show(at.current);
      if (left > 0) frame = requestAnimationFrame(step);
    };
    let frame = requestAnimationFrame(step);
    return () => cancelAnimationFrame(frame);
  }, [goal]);
  return shown;
}
