import { DK } from './palette';

const SHOWN = 60;

/** The newest console lines that are about this tracker, oldest first. */
export function linesOfDevice(lines: readonly string[], vindex: number, serial: string): string[] {
  const found: string[] = [];
  for (let at = lines.length - 1; at >= 0 && found.length < SHOWN; at--) {
    const line = lines[at]!;
    if (isAbout(line, String(vindex), serial)) found.push(line);
  }
  return found.reverse();
}

function isAbout(line: string, vindex: string, serial: string) {
  if (line.split('|', 1)[0]!.trim() === vindex) return true;
  if (serial && line.includes(`[${serial}]`)) return true;
  // A command that failed is answered without a word on whose it was.
  return (
    line.includes(`→ ${vindex} `) ||
    (line.startsWith('UCM') && (line.includes(` ${vindex} `) || line.startsWith('UCM Error:')))
  );
}

const COLORS: readonly [RegExp, string][] = [
  [/error|denied|fail|bad/i, DK.red],
  [/\+ok|success|done/i, DK.green],
  [/pending|warning/i, DK.amber],
];

export const colorOfLine = (line: string) => COLORS.find(([words]) => words.test(line))?.[1] ?? '#b6c6e6';
