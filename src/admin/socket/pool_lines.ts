import { integer } from '@/core/server/read';

import type { AdminServer } from './types';

const MEMORY = { 'used:': 'ramUsed', 'free:': 'ramFree', 'allocated:': 'ramAlloc', 'max:': 'ramMax' } as const;
const isMemory = (label: string): label is keyof typeof MEMORY => label in MEMORY;

/** What a line such as "+++CPU 10.0.0.5 x 42" says of the server at its address. */
export function readServer(words: readonly string[]): Partial<AdminServer> {
  const [kind, , label = '', third = ''] = words;
  const amount = (from: number) =>
    words[from]
      ? words
          .slice(from, from + 2)
          .join(' ')
          .trim()
      : '';
  switch (kind) {
    case '+++SVR':
      return { ...(label && { name: label }), online: third === '[Online]' };
    case '+++CPU':
      return { cpu: integer(third) };
    case '+++RAM':
      if (label === 'total') return { ramTotalFree: amount(4) };
      return isMemory(label) ? { [MEMORY[label]]: amount(3) } : {};
    default:
      return {};
  }
}
