import { useT } from '@/core/i18n';

/** English words for the server's values that are none, or that mean something else in another place. */
const WORDS: Readonly<Record<string, string | undefined>> = {
  light: 'light vehicle',
  heavy: 'heavy vehicle',
  special: 'special vehicle',
  cylinder_h: 'horizontal cylinder',
  cylinder_v: 'vertical cylinder',
  lookup_table: 'lookup table',
  current: 'electric current',
};

/** Writes a value of an enumerated field in the user's language. */
export function useWords() {
  const t = useT();
  return (value: string) => t(WORDS[value] ?? value);
}
