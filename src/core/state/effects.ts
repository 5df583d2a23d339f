/**
 * What one press does beyond what its button says: it stops vehicles, silences alarms, or takes from others what they
 * need. A call that can do so takes `Known` as its last parameter, and only a question that names the effects gives it.
 */
import { Refused } from '../server/replies';
import { firstRead } from './soon';
import type { Agree, Question } from './write';

export interface Effect {
  /** What happens, such as "Without a place these rules never go off". */
  says: string;
  /** To whom or what; without any it is no effect. */
  names: readonly string[];
}

declare const known: unique symbol;

/** The user has agreed to the effects of a call, or it has none. */
export interface Known {
  readonly [known]: true;
}

/** The question's own text comes first. Without an effect nobody is asked. */
export async function agreeToEffects(
  agree: Agree,
  { text, ...question }: Question,
  effects: readonly Effect[],
): Promise<Known> {
  const real = effects.filter(({ names }) => names.length);
  if (real.length) {
    const told = real.map(({ says, names }) => `${says}: ${fewNames(names)}`);
    await agree({ danger: true, of: real, ...question, text: [text, ...told].filter(Boolean).join('\n\n') });
  }
  return {} as Known;
}

/** Reads, right before a press, what it may affect. Who has no right to read that may still press. */
export const affected = <One>(read: Promise<readonly One[]>): Promise<readonly One[]> =>
  firstRead(read).catch((failure: unknown) => {
    if (failure instanceof Refused) return [];
    throw failure;
  });

/** As many as a question has room for. */
const MOST_NAMES = 8;

/** "Depot, Harbour", and after the first few how many more: "+12". */
export function fewNames(names: readonly string[], most = MOST_NAMES) {
  const more = names.length - most;
  return [...names.slice(0, most), ...(more > 0 ? [`+${more}`] : [])].join(', ');
}
