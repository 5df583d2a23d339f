export interface ConsoleLine {
  key: number;
  text: string;
}

/** With a device, only what the server says of it: lines that begin with its index and a bar. */
export function consoleLines(lines: readonly string[], vindex?: number): ConsoleLine[] {
  const all = lines.map((text, key) => ({ key, text }));
  if (vindex === undefined) return all;
  const begins = new RegExp(`^\\s*${vindex}\\s*(\\||$)`);
  return all.filter(({ text }) => begins.test(text));
}

/** On a dark ground. The first words that a line contains decide. */
const COLORS: readonly [RegExp, string][] = [
  [/error|alarm|denied|failed|\bbad\b/i, '#f87171'],
  [/\+ok|success|done|executed/i, '#4ade80'],
  [/pending|warning/i, '#fbbf24'],
  [/cmd|command/i, '#c084fc'],
  [/setting|setup/i, '#60affd'],
];

export const colorOfLine = (text: string) => COLORS.find(([words]) => words.test(text))?.[1] ?? '#cbd5e1';

/** How full the console is, and what is to be thought of it. */
export function fillOf(size: number, max: number) {
  const percent = Math.min(100, Math.round((size / max) * 100));
  return { percent, text: `${Math.round(size / 1024)}/${Math.round(max / 1024)} Ko · ${percent}%` };
}
