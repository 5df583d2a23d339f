/**
 * How many ms ago a moment was. One in the future counts as endlessly long ago: it was noted before the phone's clock was
 * put back, and nobody knows when that was.
 */
export function msSince(moment: number) {
  const age = Date.now() - moment;
  return age < 0 ? Infinity : age;
}

/** Gives the seconds that have passed since a moment, also when the phone's clock is put back meanwhile. */
export function secondsSince(moment: number) {
  let last = Date.now();
  let begun = Math.min(moment, last);
  return () => {
    const now = Date.now();
    if (now < last) begun -= last - now;
    last = now;
    return Math.floor((now - begun) / 1000);
  };
}
