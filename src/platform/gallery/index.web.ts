/*
 * Hands the file to the browser as a download, which needs no permission here.
 */
import { offerDownload } from '../browser/download_link';
import type { Gallery } from './types';

export const gallery: Gallery = {
  askPermission: async () => true,
  async add(uri, filename) {
    offerDownload(uri, filename);
    return { filename, path: '' };
  },
};
