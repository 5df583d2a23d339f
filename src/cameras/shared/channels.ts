/** All that a mask can name; a larger count is a server's mistake, and would draw as many buttons. */
const MOST_CHANNELS = 32;

/** Bit n-1 of the mask stands for channel n; a mask of 0 for all of them. */
const canalEquipe = (channel: number, mask = 0) => !mask || ((mask >>> (channel - 1)) & 1) === 1;

/** The channels that have a camera, ascending; never none. */
export function canauxEquipes(count: number, mask = 0): number[] {
  const all = Array.from({ length: Math.min(count, MOST_CHANNELS) }, (_, index) => index + 1);
  const fitted = all.filter((channel) => canalEquipe(channel, mask));
  return fitted.length ? fitted : [1];
}
