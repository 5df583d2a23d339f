import type { LoadKey } from './current';
import { useLoad } from './load';

export interface Choices<Option> {
  options: readonly Option[];
  /** Reads them again if they could not be read. */
  retry(): void;
}

/**
 * What a form offers to choose from, read once for a screen, or anew with the key. A failure is not told: a form works
 * without them, and shows what it holds by its id.
 */
export function useChoices<Option>(load: () => Promise<Option[]>, key: LoadKey = 'choices'): Choices<Option> {
  const { data, failed, reading, reloadQuietly } = useLoad(key, load, { once: true });
  return { options: data ?? NONE, retry: () => void (failed && !reading && reloadQuietly()) };
}

const NONE: readonly never[] = [];
