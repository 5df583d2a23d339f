/** What the phone's shaking says of the road. */
export interface MotionEvents {
  /** `magnitude` in G. */
  onBump(bump: { magnitude: number; severe: boolean }): void;
  /** `roughness` is the variance of the vertical acceleration, in (m/s²)². */
  onRoadType(road: { type: RoadType; roughness: number }): void;
  onMotionState(motion: { isStatic: boolean }): void;
}

export type RoadType = 'smooth' | 'rough' | 'offroad';

const GRAVITY = 9.81;
/** Of the vertical jolt, in G: a speed bump taken slowly reaches the first, a pothole the second. */
const BUMP = 0.55;
const SEVERE = 1.1;
/** A jolt's peak comes within this time of its beginning, and its echoes within the next. */
const PEAK_MS = 300;
const ECHO_MS = 1000;
const WINDOW_MS = 5000;
const FEWEST = 25;
/** Variances between the kinds of road, and below which a phone lies still: a running engine shakes it more. */
const ROUGH = 2;
const OFFROAD = 8;
const STILL = 0.005;
/** How fast the notion of "down" follows a phone that is turned. */
const FOLLOW = 0.02;

/**
 * Finds bumps, the kind of road and stillness in the readings of an accelerometer, in whatever way the phone lies: only
 * what shakes along the Earth's pull counts, so that braking and bends don't.
 */
export function createMotionReader(events: MotionEvents) {
  let down: readonly number[] | undefined;
  let peak: { value: number; since: number } | undefined;
  let deafUntil = -Infinity;
  let window = { count: 0, sum: 0, squares: 0, since: 0 };
  let wasStatic: boolean | undefined;

  const emitBump = (at: number) => {
    if (!peak || at - peak.since < PEAK_MS) return;
    events.onBump({ magnitude: peak.value, severe: peak.value >= SEVERE });
    deafUntil = at + ECHO_MS;
    peak = undefined;
  };
  const endWindow = (at: number) => {
    const { count, sum, squares, since } = window;
    if (at - since < WINDOW_MS) return;
    window = { count: 0, sum: 0, squares: 0, since: at };
    if (count < FEWEST) return;
    const variance = Math.max(0, squares / count - (sum / count) ** 2);
    const isStatic = variance < STILL;
    if (isStatic !== wasStatic) events.onMotionState({ isStatic });
    wasStatic = isStatic;
    // A parked car says nothing of the road under it.
    if (!isStatic) events.onRoadType({ type: typeOf(variance), roughness: variance });
  };

  return (x: number, y: number, z: number, at: number) => {
    const force = [x, y, z];
    down = down ? down.map((part, axis) => part + FOLLOW * ((force[axis] ?? 0) - part)) : force;
    const pull = Math.hypot(...down);
    // Falling, or thrown about: there is no "down" to measure along.
    if (pull < 0.5) return;
    const jolt = force.reduce((sum, part, axis) => sum + part * (down?.[axis] ?? 0), 0) / pull - pull;

    const size = Math.abs(jolt);
    if (peak) peak.value = Math.max(peak.value, size);
    else if (size >= BUMP && at >= deafUntil) peak = { value: size, since: at };
    emitBump(at);

    if (!window.since) window.since = at;
    const metres = jolt * GRAVITY;
    window.count += 1;
    window.sum += metres;
    window.squares += metres * metres;
    endWindow(at);
  };
}

const typeOf = (variance: number): RoadType => (variance < ROUGH ? 'smooth' : variance < OFFROAD ? 'rough' : 'offroad');
