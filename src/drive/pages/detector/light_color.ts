/** Where each colour of a traffic light lies on the colour wheel, in degrees. Its green is a bluish one. */
const HUES = { red: [-20, 18], orange: [24, 56], green: [90, 195] } as const;
type LightColor = keyof typeof HUES;

/** A lit lamp fills about a tenth of the housing. */
const LEAST_SHARE = 0.03;

/** Undefined for what is dark or has no colour. */
function hueOf(red: number, green: number, blue: number) {
  const most = Math.max(red, green, blue);
  const spread = most - Math.min(red, green, blue);
  if (most < 150 || spread < most * 0.45) return undefined;
  if (most === red) return (60 * (green - blue)) / spread;
  return most === green ? 120 + (60 * (blue - red)) / spread : 240 + (60 * (red - green)) / spread;
}

/** The lamp that is lit in a picture of a traffic light, given as red, green, blue and alpha of each point. */
export function lightColor(points: ArrayLike<number>): LightColor | undefined {
  const lit = { red: 0, orange: 0, green: 0 };
  for (let at = 0; at < points.length; at += 4) {
    const hue = hueOf(points[at]!, points[at + 1]!, points[at + 2]!);
    if (hue === undefined) continue;
    for (const [color, [from, to]] of Object.entries(HUES)) {
      // Purplish reds stand at the end of the wheel.
      if ((hue >= from && hue <= to) || hue - 360 >= from) lit[color as LightColor] += 1;
    }
  }
  const [[color, most], [, second]] = Object.entries(lit).sort(([, a], [, b]) => b - a) as [
    [LightColor, number],
    [LightColor, number],
  ];
  return most >= (LEAST_SHARE * points.length) / 4 && most > 2 * second ? color : undefined;
}
