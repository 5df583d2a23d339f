/** A day of recordings along a bar. */

export const DAY_MINUTES = 1440;
/** Recordings that start no further apart than this many minutes are drawn as one. */
const JOINED = 2;

export interface Segment {
  start: number;
  end: number;
}

export function timeToMinutes(time: string) {
  const [hours = 0, minutes = 0, seconds = 0] = time.split(':').map(Number);
  return hours * 60 + minutes + seconds / 60;
}

/** `starts` are minutes since midnight, in any order. */
export function segmentsOf(starts: readonly number[]): Segment[] {
  const segments: Segment[] = [];
  let previous = -Infinity;
  for (const start of starts.filter(Number.isFinite).sort((one, other) => one - other)) {
    // Seconds are fractions here, which must not push a gap of exactly two minutes over the limit.
    if (start - previous > JOINED + 1e-6) segments.push({ start, end: start + 1 });
    else segments.at(-1)!.end = start + 1;
    previous = start;
  }
  return segments;
}

/** The position of the start that is nearest to a point of the bar, the first of equally near ones; -1 without any. */
export function findClosestFile(starts: readonly number[], x: number, width: number) {
  const minute = Math.max(0, Math.min(DAY_MINUTES - 1, (x / width) * DAY_MINUTES));
  let closest = -1;
  let least = Infinity;
  starts.forEach((start, index) => {
    const distance = Math.abs(start - minute);
    if (distance < least) [closest, least] = [index, distance];
  });
  return closest;
}
