/** The weakest signal, in dBm, of each bar. */
const STEPS = [-110, -100, -90, -80, -70];

/** Of five, for a strength in dBm; a level of 0 or more is a number of bars already. */
export const signalBars = (level: number) =>
  level < 0 ? STEPS.filter((least) => level >= least).length : Math.min(STEPS.length, Math.round(level));
