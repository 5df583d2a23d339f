import { shareAsync } from 'expo-sharing';

import { inForeground, nextReturn } from '../app_state/foreground';
import type { ShareLocalFile } from './types';

let open: Promise<unknown> = Promise.resolve();

/**
 * The library refuses a second sheet while one is open, and two downloads may end together. One that it opened while the
 * user is elsewhere would be lost, and could make it refuse all later ones.
 */
export const shareLocalFile: ShareLocalFile = (uri, { mimeType }, isWanted) => {
  const closed = open.then(inForeground).then(async () => {
    // Back in front the sheet has closed, whether or not the library says so.
    if (isWanted()) await Promise.race([shareAsync(uri, { mimeType }), nextReturn()]);
  });
  open = closed.catch(() => {});
  return closed;
};
