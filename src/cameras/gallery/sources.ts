import { imeiFilenameFromPath, resolveMedia } from '../api/media';
import { getFileUrls } from '../api/storage';
import type { CameraFileEntry } from './entries';

/** A file as it is saved or shared. */
export interface Source {
  address: string;
  name: string;
}

/** The storage server has every ".ts" clip as an MP4 too, which a phone's gallery can play. */
const preferMp4Url = (address: string) => address.replace(/\.ts(?=[?#]|$)/i, '.mp4');
const preferMp4Name = (name: string) => name.replace(/\.ts$/i, '.mp4');

export const storedSource = ({ path, filename }: CameraFileEntry): Source => ({
  address: preferMp4Url(getFileUrls(path).storage_url),
  name: preferMp4Name(filename),
});

/** What a viewer tries in turn: one address or two. */
export function addressesOf(entry: CameraFileEntry): string[] {
  const { storage_url, hls_url } = getFileUrls(entry.path);
  const { imei, filename } = imeiFilenameFromPath(entry.path);
  const { primary, fallback } = resolveMedia(imei, filename, (entry.type !== 'image' && hls_url) || storage_url);
  return primary === fallback ? [primary] : [primary, fallback];
}

/** What a viewer saves while it shows this address: never a playlist, which is only a few lines of text. */
export function shownSource(entry: CameraFileEntry, address: string): Source {
  const stored = storedSource(entry);
  return address === getFileUrls(entry.path).hls_url ? stored : { ...stored, address };
}
