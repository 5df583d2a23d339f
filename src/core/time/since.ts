/**
 * How many ms ago a moment was. One in the future counts as endlessly long ago: it was noted before the phone's clock was
 * put back, and nobody knows when that was.
 */
export function msSince(moment: number) {
  const age = Date.now() - moment;
  return age < 0 ? Infinity : age;
}
