/** Where the files lie that cameras have uploaded. A storage path is "account/IMEI/…/file name". */
import { config } from '@/config';
import { encodeText } from '@/core/text/encode';

export const VANTORO_HOST = config.mainServer;
export const STORAGE_HOST = config.storageServer;

export const isPictureName = (name: string) => /\.(jpe?g|png|webp|gif)$/i.test(name);

export const segmentsOf = (path: string) => path.split('/').filter(Boolean);

/** The file in the main server's own store; empty without either part. */
export const dbUrl = (imei: string, filename: string) =>
  imei && filename ? `${VANTORO_HOST}/media/db/n/${encodeText(imei)}/${encodeText(filename)}` : '';

export function imeiFilenameFromPath(path = '') {
  const segments = segmentsOf(path);
  return { imei: segments[1] ?? '', filename: segments.at(-1) ?? '' };
}

/** Which address to try first. The main server has a ".ts" clip only as it was recorded, which few players take. */
export function resolveMedia(imei: string, filename: string, fallback = '') {
  const isTs = /\.ts$/i.test(filename);
  const own = dbUrl(imei, filename);
  return { isImage: isPictureName(filename), isTs, primary: isTs ? fallback || own : own || fallback, fallback };
}
