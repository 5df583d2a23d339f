/*
 * Collects road hazards reported by drivers and tells others which current ones are near. Both
 * tasks share one list per world, which starts with up to twelve reports at landmarks. The oldest
 * of these lies 84 minutes before the world began, within the two hours of the shortest-lived
 * type. Age is checked on reading; expired hazards stay in the list but are not shown.
 */
import { refused, type Answers, type Context } from '../context';
import type { Spot } from '../types';
import { city, distanceKm } from '../world/city';
import { dateText } from '../world/clock';
import { HOUR, MINUTE } from '../world/days';
import { perWorld } from '../world/kept';

interface Hazard {
  id: number;
  type: string;
  spot: Spot;
  heading: number;
  speed: number;
  value: number;
  confidence: number;
  /**
   * The time of the report, from which its age is measured.
   */
  at: number;
}

/** How long drivers are told of a hazard; a hole in the road stays. */
const LASTS: Record<string, number> = {
  police: 2 * HOUR,
  accident: 3 * HOUR,
  danger: 6 * HOUR,
  radar: 4 * HOUR,
  pothole: 60 * 24 * HOUR,
  works: 14 * 24 * HOUR,
};

/** Drivers of all accounts share them. */
const hazardsOf = perWorld((world): Hazard[] =>
  city.places
    .filter(({ kind }) => kind === 'landmark')
    .slice(0, 12)
    .map(({ at }, index) => ({
      id: world.nextId(),
      type: Object.keys(LASTS)[index % 6]!,
      spot: [Number((at[0] + 0.0006).toFixed(6)), Number((at[1] - 0.0004).toFixed(6))],
      heading: (index * 70) % 360,
      speed: 20 + index,
      value: 0,
      confidence: 1,
      at: world.began - (index + 1) * 7 * MINUTE,
    })),
);

function report({ params, world, now }: Context) {
  const { type = '', lat, lng, heading, speed, value, confidence } = params;
  const spot: Spot = [Number(lat), Number(lng)];
  // The table of lifetimes also serves as the list of accepted types.
  if (!LASTS[type]) return refused('_UNKNOWN_TYPE_');
  // Written as a negation so that NaN from a missing or unreadable coordinate is refused as well.
  if (!(Math.abs(spot[0]) <= 90 && Math.abs(spot[1]) <= 180)) return refused('_WRONG_POSITION_');
  // Measures are optional and fall back to 0. The names on the left follow the order of the array.
  const [way, pace, size, sure] = [heading, speed, value, confidence].map((measure) => Number(measure) || 0);
  hazardsOf(world).push({
    id: world.nextId(),
    type,
    spot,
    at: now,
    heading: way!,
    speed: pace!,
    value: size!,
    confidence: sure!,
  });
  return { success: true, msg: '_OK_' };
}

export const answers: Answers = {
  'frm/DriveReport/report': report,
  'frm/DriveReport/nearby': ({ params, world, now }) => {
    const from: Spot = [Number(params.lat), Number(params.lng)];
    // The radius comes in metres: 2000 gives 2 km, and a missing, unreadable or zero one gives 5
    // km.
    const km = (Number(params.radius) || 5000) / 1000;
    // A police report exactly two hours old is already gone.
    const current = hazardsOf(world).filter(({ type, at }) => now - at < (LASTS[type] ?? 0));
    return {
      rows: current
        .filter(({ spot }) => distanceKm(from, spot) <= km)
        .map(({ spot: [lat, lng], at, ...hazard }) => ({ ...hazard, lat, lng, dat: dateText(at) })),
    };
  },
};
