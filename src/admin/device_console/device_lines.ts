import { DK } from './palette';

const SHOWN = 60;

export interface DeviceLine {
  /** Its place in the whole console: a line that moves up is not drawn again. */
  at: number;
  text: string;
}

/** The newest console lines that are about this tracker, oldest first. */
export function linesOfDevice(lines: readonly string[], vindex: number, serial: string): DeviceLine[] {
  const found: DeviceLine[] = [];
  for (let at = lines.length - 1; at >= 0 && found.length < SHOWN; at--) {
    const text = lines[at]!;
    if (isAbout(text, String(vindex), serial)) found.push({ at, text });
  }
  return found.reverse();
}

/** The vehicle in "UCM STATUS 57 …", whose answer may hold any number, and in "… → 57 …". */
const NAMED = /(?:^UCM\w*(?: \D\S*)?|→) (\d+) /;

function isAbout(line: string, vindex: string, serial: string) {
  if (line.split('|', 1)[0]!.trim() === vindex) return true;
  if (serial && line.includes(`[${serial}]`)) return true;
  const named = NAMED.exec(line)?.[1];
  // Some refusals and the list of all commands name nobody: they are for whoever asked.
  return named === undefined ? line.startsWith('UCM') : named === vindex;
}

const PLAIN = '#b6c6e6';
const COLORS: readonly [RegExp, string][] = [
  // What a tracker can do says nothing of how it went, and badges aren't bad.
  [/^UCMCAP /, PLAIN],
  [/error|denied|fail|\bbad\b/i, DK.red],
  [/\+ok|success|done/i, DK.green],
  [/pending|warning/i, DK.amber],
];

export const colorOfLine = (line: string) => COLORS.find(([words]) => words.test(line))?.[1] ?? PLAIN;
