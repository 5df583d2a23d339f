import { Directory, File, Paths } from 'expo-file-system';

import type { KeptFiles } from './types';

const addressOf = (path: string) => (path.startsWith('file://') ? path : `file://${path}`);

export const keptFiles: KeptFiles = {
  async keep(uri, folder, name) {
    const place = new Directory(Paths.document, folder);
    place.create({ idempotent: true, intermediates: true });
    const file = new File(place, name);
    if (file.exists) file.delete();
    await new File(addressOf(uri)).copy(file);
    return file.uri.replace('file://', '');
  },
  addressOf: async (path) => (new File(addressOf(path)).exists ? addressOf(path) : undefined),
  async remove(path) {
    const file = new File(addressOf(path));
    if (file.exists) file.delete();
  },
};
