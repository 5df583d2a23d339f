import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { gotNoAnswer, Refused } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { useWrite } from '@/core/state/write';
import { device } from '@/platform/device';

import { deleteFile } from '../api/storage';
import { downloadAndShare, downloadToGallery } from '../shared/downloader';
import type { CameraFileEntry } from './entries';
import type { useListing } from './listing';
import { DELETE, DOWNLOAD, SHARE } from './look';
import { shownSource, storedSource, type Source } from './sources';

export interface FileActions {
  /** `shown` is the address that a viewer has on show. */
  share(entry: CameraFileEntry, shown?: string): void;
  download(entry: CameraFileEntry, shown?: string): void;
  confirmDelete(entry: CameraFileEntry): void;
}

/** `busy` holds the paths of the files that are being worked on, each by one action at most. */
export function useFileActions({ remove, reload }: Pick<ReturnType<typeof useListing>, 'remove' | 'reload'>): {
  actions: FileActions;
  busy: readonly string[];
} {
  const t = useT();
  const { write, running } = useWrite({ parallel: true });

  const actions: FileActions = {
    share(entry, shown) {
      const { address, name } = sourceOf(entry, shown);
      write(() => downloadAndShare(address, name), { key: entry.path, unreachable: 'Cannot share file.' });
    },
    download: (entry, shown) =>
      write(() => saveOrOpen(sourceOf(entry, shown)), {
        key: entry.path,
        unreachable: 'Cannot download file.',
        done(saved) {
          if (saved) Alert.alert(t('Saved to gallery'), `${saved.filename}\n${shown ? '' : saved.path}`.trim());
          else if (!shown) Alert.alert(t('Warning'), t('Saved via browser instead.'));
        },
      }),
    confirmDelete: ({ path, filename }) =>
      write(() => erase(path, reload), {
        key: path,
        ask: {
          title: t('Delete file'),
          text: `${t('Permanently delete this file from the server?')}\n\n${filename}`,
          accept: t('Delete'),
          danger: true,
        },
        refused: 'Server delete failed.',
        done: () => remove(path),
      }),
  };
  return { actions, busy: running };
}

/** What a row and a card offer. */
export const actionsOn = (entry: CameraFileEntry, actions: FileActions) => [
  { ...SHARE, onPress: () => actions.share(entry) },
  { ...DOWNLOAD, onPress: () => actions.download(entry) },
  { ...DELETE, onPress: () => actions.confirmDelete(entry) },
];

const sourceOf = (entry: CameraFileEntry, shown?: string) => (shown ? shownSource(entry, shown) : storedSource(entry));

/** Gives nothing where the browser has taken over, and fails where that did not open either. */
async function saveOrOpen({ address, name }: Source) {
  const current = whileCurrent();
  return downloadToGallery(address, name).catch(async (failure: unknown) => {
    if (!current()) return;
    await device.openAddress(address).catch(() => {
      throw failure;
    });
  });
}

/** Without an answer it is asked for once more. If none comes then either, the file may be gone all the same. */
async function erase(path: string, onUnanswered: () => void) {
  try {
    await deleteFile(path);
  } catch (first) {
    if (!gotNoAnswer(first)) throw first;
    await deleteFile(path).catch((second: unknown) => {
      if (second instanceof Refused) throw second;
      onUnanswered();
      throw first;
    });
  }
}
