import { shareAsync } from 'expo-sharing';

import type { ShareLocalFile } from './types';

let open: Promise<unknown> = Promise.resolve();

/** The library refuses a second sheet while one is open, and two downloads may end together. */
export const shareLocalFile: ShareLocalFile = (uri, { mimeType }) => {
  const closed = open.then(() => shareAsync(uri, { mimeType }));
  open = closed.catch(() => {});
  return closed;
};
