import type { Ring } from './types';

export const ring: Ring = (pattern) => {
  // A browser's pattern begins with a vibration, and is not repeated.
  const vibrate = () => void navigator.vibrate?.([0, ...pattern]);
  vibrate();
  const timer = setInterval(
    vibrate,
    pattern.reduce((sum, part) => sum + part, 0),
  );
  return () => {
    clearInterval(timer);
    navigator.vibrate?.(0);
  };
};
