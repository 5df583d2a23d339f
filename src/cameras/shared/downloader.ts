/** Keeps pictures and clips in the phone's gallery, and hands them to the share sheet. */
import { failureText } from '@/core/server/replies';
import { RequestFailed } from '@/core/server/wire';
import { whileCurrent } from '@/core/state/current';
import { files } from '@/platform/files';
import { gallery } from '@/platform/gallery';
import { shareLocalFile } from '@/platform/share';

export interface SavedGalleryItem {
  /** For `shareUri`, and good until a few more files have been fetched. */
  uri: string;
  filename: string;
  /** Where it lies, for the user; empty where that is not known. */
  path: string;
}

const MIME_TYPES = new Map([
  ['mp4', 'video/mp4'],
  ['mkv', 'video/x-matroska'],
  ['avi', 'video/x-msvideo'],
  ['mov', 'video/quicktime'],
  ['ts', 'video/mp2t'],
  ['webm', 'video/webm'],
  ['jpg', 'image/jpeg'],
  ['jpeg', 'image/jpeg'],
  ['png', 'image/png'],
  ['webp', 'image/webp'],
  ['gif', 'image/gif'],
  ['pdf', 'application/pdf'],
]);

const STORAGE_REASON = {
  title: 'Stockage',
  message: "Autoriser l'enregistrement des fichiers dans la galerie ?",
  accept: 'OK',
  refuse: 'Annuler',
};

export const inferMimeType = (name: string) =>
  MIME_TYPES.get(name.slice(name.lastIndexOf('.') + 1).toLowerCase()) ?? 'application/octet-stream';

/** `address` is a web address, or a data address with Base64 content. The name's extension says what it holds. */
export async function downloadToGallery(address: string, name: string): Promise<SavedGalleryItem> {
  if (!(await ensureLegacyPermission())) throw new RequestFailed('Storage permission denied');
  return withCopy(address, name, async (uri, filename) => ({ uri, ...(await gallery.add(uri, filename)) }));
}

const ensureLegacyPermission = () => gallery.askPermission(STORAGE_REASON).catch(() => false);

export const shareFile = (address: string, name: string, mimeType = inferMimeType(name), current = whileCurrent()) =>
  withCopy(address, name, (uri, filename) => shareLocalFile(uri, { filename, mimeType }, current));

export const shareUri = (uri: string, mimeType: string, current = whileCurrent()) =>
  shareLocalFile(uri, { filename: copies.get(uri) ?? '', mimeType }, current);

/** Sharing always leaves a copy in the gallery. */
export async function downloadAndShare(address: string, name: string, mimeType = inferMimeType(name)) {
  const current = whileCurrent();
  const saved = await downloadToGallery(address, name);
  await shareUri(saved.uri, mimeType, current).catch(() => shareFile(address, name, mimeType, current));
  return saved;
}

/** Whoever is handed a file reads it some time later, so the last ones stay; more would fill a small phone. */
const COPIES_KEPT = 5;
/** Their names by their uri, the oldest first. */
const copies = new Map<string, string>();
/** A second fetch under one name would replace the file that the first is still writing. */
const underWay = new Map<string, Promise<unknown>>();

async function withCopy<Result>(address: string, name: string, work: (uri: string, name: string) => Promise<Result>) {
  const filename = name.replace(/[/\\]|[^ -~\u00a0-\uffff]/g, '_');
  const run = async () => work(await fetchCopy(address, filename), filename);
  const done = underWay.get(filename)?.then(run, run) ?? run();
  underWay.set(filename, done);
  return done.finally(() => underWay.get(filename) === done && underWay.delete(filename));
}

const download = (address: string, filename: string) =>
  files.download(address, filename).catch((failure: unknown) => {
    throw new RequestFailed(failureText(failure));
  });

async function fetchCopy(address: string, filename: string) {
  // The type may hold commas of its own, as in "video/webm;codecs=vp8,opus".
  const head = /^data:.{0,200}?;base64,/i.exec(address)?.[0];
  const uri = await (head ? files.write(address.slice(head.length), filename) : download(address, filename));
  copies.delete(uri);
  copies.set(uri, filename);
  for (const old of [...copies.keys()].slice(0, -COPIES_KEPT)) {
    copies.delete(old);
    files.remove(old).catch(() => {});
  }
  return uri;
}
