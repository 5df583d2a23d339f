import { useEffect, useState } from 'react';

import { storage } from '@/platform/storage';

/** Read before the first picture, for those who draw it. */
const ahead = new Map<string, string | null>();

const read = (key: string) => storage.get(key).catch(() => null);

/** Lets `useStoredText` answer at once, so that the first picture is drawn in one go. */
export async function readAhead(key: string): Promise<string | null> {
  const text = await read(key);
  ahead.set(key, text);
  return text;
}

/** Once the first picture stands, texts may change: whoever comes later reads what the device keeps by then. */
export const endReadAhead = () => ahead.clear();

/** What the device keeps under a key as a component begins: undefined until it is read, null when there is nothing. */
export function useStoredText(key: string): string | null | undefined {
  const [text, setText] = useState(() => ahead.get(key));
  const isMissing = text === undefined;
  useEffect(() => {
    if (isMissing) read(key).then(setText);
  }, [key, isMissing]);
  return text;
}
