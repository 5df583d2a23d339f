/**
 * How drivers fill up: at which level, and up to which one, in parts of the tank. The list repeats for ever, so that the
 * litres in a tank follow from the litres that have left it.
 */
const FILLINGS = [
  { full: 0.95, low: 0.24 },
  { full: 0.97, low: 0.16 },
  { full: 0.88, low: 0.27 },
  { full: 0.96, low: 0.22 },
  { full: 0.93, low: 0.12 },
  { full: 0.97, low: 0.25 },
  { full: 0.71, low: 0.31 },
  { full: 0.94, low: 0.09 },
] as const;

export const FULLEST = FILLINGS[0].full;

/** For each filling: how much has left the tank when it is due, and how much has been put in after it. */
const steps = FILLINGS.map(() => ({ due: 0, sum: 0 }));
const ROUND = FILLINGS.reduce((left, { full, low }, index) => {
  const due = left + full - low;
  const next = FILLINGS[(index + 1) % FILLINGS.length]?.full ?? full;
  steps[index] = { due, sum: due - FULLEST + next };
  return due;
}, 0);

const place = (tank: number, gone: number) => {
  const parts = gone / tank;
  const rounds = Math.floor(parts / ROUND);
  const rest = parts - rounds * ROUND;
  return { rounds, rest, next: steps.findIndex(({ due }) => rest < due) };
};

/** Litres put into a tank by the time that `gone` litres have left it. */
export function putIn(tank: number, gone: number): number {
  const { rounds, next } = place(tank, gone);
  return tank * (rounds * ROUND + (steps[next - 1]?.sum ?? 0));
}

/** Litres that have left the tank since it was last filled, and that may still leave it before it is filled again. */
export function sinceFilling(tank: number, gone: number) {
  const { rest, next } = place(tank, gone);
  return { since: tank * (rest - (steps[next - 1]?.due ?? 0)), until: tank * ((steps[next]?.due ?? ROUND) - rest) };
}
