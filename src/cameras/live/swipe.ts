const BEGINS = 30;
const COUNTS = 50;

/** A drag that goes mostly up or down is the page's. */
export const isSwipe = (dx: number, dy: number) => Math.abs(dx) > BEGINS && Math.abs(dx) > 2 * Math.abs(dy);

/** To the left lies the next channel, and after the last the first. Undefined for a drag that was too short. */
export function channelAfterSwipe(cables: readonly number[], selected: number, dx: number) {
  if (Math.abs(dx) < COUNTS) return undefined;
  const position = Math.max(0, cables.indexOf(selected));
  return cables.at((position - Math.sign(dx)) % cables.length);
}
