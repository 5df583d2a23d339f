import type { SharedFile, ShareLocalFile } from './types';

/** What the sheet was opened for, and how often it is still going to fail. */
export const shareSheet = {
  shared: [] as (SharedFile & { uri: string })[],
  failures: 0,
  reset: () => void Object.assign(shareSheet, { shared: [], failures: 0 }),
};

export const shareLocalFile: ShareLocalFile = async (uri, file, isWanted) => {
  if (!isWanted()) return;
  if (shareSheet.failures-- > 0) throw new Error('The share sheet does not open.');
  shareSheet.shared.push({ uri, ...file });
};
