import { flag, isRecord, list, number, parseJson, record, text, type Row } from '@/core/server/read';

/** What the server can have this tracker do. */
export interface DeviceCaps {
  /** The translator of the tracker's protocol. */
  driver?: string;
  commands: readonly Capability[];
}

export interface Capability {
  cmd: string;
  description: string;
  dangerous: boolean;
  params: readonly CapabilityParam[];
}

export interface CapabilityParam {
  name: string;
  /** "int" is typed with a keyboard of digits. */
  type: string;
  required: boolean;
  initial?: string;
  min?: number;
  max?: number;
  choices: readonly string[];
  description: string;
}

const START = 'UCMCAP ';

export const isCapabilityLine = (line: string) => line.startsWith(START);

/** The newest answer about this vehicle, without its beginning. */
export function capabilityLine(lines: readonly string[], vindex: number): string | undefined {
  const start = `${START}${vindex} `;
  return lines.findLast((line) => line.startsWith(start))?.slice(start.length);
}

/** Undefined for an answer that can't be read. */
export function parseCaps(line: string): DeviceCaps | undefined {
  const answer = parseJson(line);
  if (answer === undefined) return undefined;
  const { driver, commands } = record(answer);
  const rows = list(commands);
  if (!rows.every(isRecord)) return undefined;
  return { driver: text(driver) || undefined, commands: rows.map(readCapability).filter(({ cmd }) => cmd) };
}

const readCapability = (row: Row): Capability => ({
  cmd: text(row.cmd),
  description: text(row.desc),
  // Whatever the server may mean by it, asking once more does no harm. The console's own button for a restart asks, too.
  dangerous: Boolean(row.dangerous) || row.cmd === 'REBOOT',
  params: list(row.params)
    .filter(isRecord)
    .map((param) => ({
      name: text(param.name),
      type: text(param.type),
      required: flag(param.required),
      initial: text(param.def, undefined),
      min: number(param.min, undefined),
      max: number(param.max, undefined),
      choices: list(param.enum).map((choice) => text(choice)),
      description: text(param.desc),
    })),
});

/** What was typed for parameters, by command and name. */
export type Typed = Readonly<Record<string, string | undefined>>;

export const paramKey = ({ cmd }: Capability, { name }: CapabilityParam) => `${cmd}.${name}`;

/** As the field shows it: one that was emptied stays empty. */
export const valueOf = (command: Capability, param: CapabilityParam, typed: Typed) =>
  typed[paramKey(command, param)] ?? param.initial ?? '';

/** The names of parameters that still need a value. */
export const lackingParams = (command: Capability, typed: Typed) =>
  command.params.filter((param) => param.required && !valueOf(command, param, typed).trim()).map(({ name }) => name);

/** Such as "n=2;state=0". */
export const paramText = (command: Capability, typed: Typed) =>
  command.params
    .map((param) => [param.name, valueOf(command, param, typed).trim()] as const)
    .filter(([, value]) => value)
    .map((pair) => pair.join('='))
    .join(';');

/** What may be typed, in one line. */
export function hintOf({ description, min, max, choices, type }: CapabilityParam) {
  const range = min === undefined && max === undefined ? '' : `[${min ?? ''}..${max ?? ''}]`;
  return [description, range, choices.join(' | ')].filter(Boolean).join('  ') || type;
}
