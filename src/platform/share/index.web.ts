import { offerDownload } from '../browser/download_link';
import type { ShareLocalFile } from './types';

export const shareLocalFile: ShareLocalFile = async (uri, { filename, mimeType }, isWanted) => {
  if (!isWanted()) return;
  const files = [new File([await (await fetch(uri)).blob()], filename, { type: mimeType })];
  if (!navigator.canShare?.({ files })) return offerDownload(uri, filename);
  await navigator.share({ files }).catch((failure: Error) => {
    // A browser shares only some kinds of file, and only for some seconds after a press.
    if (failure.name !== 'AbortError') offerDownload(uri, filename);
  });
};
