import { DK } from './palette';

const SHOWN = 60;

export interface TerminalLine {
  /** Its place in the whole console: a line that moves up is not drawn again. */
  at: number;
  text: string;
}

/** The newest console lines that are about this tracker, oldest first. */
export function linesOfDevice(lines: readonly string[], vindex: number, serial: string): TerminalLine[] {
  const found: TerminalLine[] = [];
  for (let at = lines.length - 1; at >= 0 && found.length < SHOWN; at--) {
    const text = lines[at]!;
    if (isAbout(text, String(vindex), serial)) found.push({ at, text });
  }
  return found.reverse();
}

/** Where most answers name their vehicle, such as "UCM STATUS 57 …". "UCM OK 2 commands …" counts instead. */
const NAMED = /^UCM(?:CAP| (?!OK )[A-Z_]+) (\d+)(?: |$)/;

/** The server names vehicles in many ways: rather a line too many than an answer that somebody waits for in vain. */
function isAbout(line: string, vindex: string, serial: string) {
  if (line.split('|', 1)[0]!.trim() === vindex) return true;
  if (serial && line.includes(`[${serial}]`)) return true;
  const words = `${line} `;
  if (words.includes(`→ ${vindex} `)) return true;
  if (!line.startsWith('UCM')) return false;
  // These are for whoever asked.
  if (line.startsWith('UCM HELP ')) return true;
  if (line.startsWith('UCM Error:')) return !/→ \d/.test(line);
  return (NAMED.exec(line)?.[1] ?? vindex) === vindex && words.includes(` ${vindex} `);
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
