import { useState } from 'react';

/**
 * The text of a message bar, kept until it has arrived. What got no answer may have arrived all the same: then the bar
 * lets go of it once it stands among the entries, or it would be sent again.
 */
export function useOutgoing<Entry extends { id: number }>(
  entries: readonly Entry[] = [],
  textOf: (entry: Entry) => string,
) {
  const [typed, setTyped] = useState('');
  const [sent, setSent] = useState<{ text: string; before: ReadonlySet<number> }>();

  const arrived = (text: string) => {
    setSent(undefined);
    // What was typed on meanwhile is the next text.
    setTyped((shown) => (shown.startsWith(text) ? shown.slice(text.length).trimStart() : shown));
  };
  const isThere = (text: string, before: ReadonlySet<number>) =>
    entries.some((entry) => !before.has(entry.id) && textOf(entry).trim() === text.trim());
  if (sent && isThere(sent.text, sent.before)) arrived(sent.text);

  return {
    /** What would be sent. */
    text: typed.trim(),
    field: { value: typed, onChange: setTyped },
    /** Called as it is sent; gives what to call when it has arrived. */
    send() {
      setSent({ text: typed, before: new Set(entries.map(({ id }) => id)) });
      return () => arrived(typed);
    },
    clear: () => setTyped(''),
  };
}

export type Outgoing = ReturnType<typeof useOutgoing>;
