/*
 * Stores files in a `downloads` folder inside the application's cache. `download` and `write` both
 * start from `freshFile`, which cleans the name and clears the place, and return the uri by which
 * the other methods find the file again.
 */
import { Directory, File, Paths } from 'expo-file-system';

import type { Files } from './types';

function discard(file: File) {
  if (file.exists) {
    file.delete();
  }
}

/**
 * 'a/b[1].mp4' becomes 'a_b_1_.mp4', and a name of dots alone, such as '..', becomes '_'. Names
 * that are equal after this share one place, and the later file replaces the earlier.
 */
function freshFile(fileName: string) {
  const folder = new Directory(Paths.cache, 'downloads');
  folder.create({ idempotent: true, intermediates: true });
  // Names come from servers too: none may lead out of the folder, and the library fails on brackets and upright strokes.
  const file = new File(folder, fileName.replace(/[/\\[\]|]|^\.+$/g, '_'));
  discard(file);
  return file;
}

export const files: Files = {
  async download(url, fileName, onProgress) {
    const file = freshFile(fileName);
    const task = File.createDownloadTask(url, file, {
      onProgress: ({ bytesWritten, totalBytes }) =>
        onProgress?.({ downloaded: bytesWritten, total: totalBytes > 0 ? totalBytes : undefined }),
    });
    try {
      await task.downloadAsync();
    } catch (failure) {
      // A broken transfer may leave a part behind; it goes before the caller hears of the failure.
      discard(file);
      throw failure;
    }
    return file.uri;
  },
  async write(content, fileName) {
    const file = freshFile(fileName);
    file.write(content, { encoding: 'base64' });
    return file.uri;
  },
  async size(uri) {
    const file = new File(uri);
    if (!file.exists) {
      throw new Error('There is no such file.');
    }
    return file.size;
  },
  async read(uri, from, length) {
    // The handle reads just the wanted stretch, and is closed even when reading throws.
    const handle = new File(uri).open();
    try {
      handle.offset = from;
      return handle.readBytes(length);
    } finally {
      handle.close();
    }
  },
  remove: async (uri) => discard(new File(uri)),
};
