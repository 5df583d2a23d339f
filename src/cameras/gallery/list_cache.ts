/**
 * The last listings, kept on the device. Their keys name account and sub-user, so that nobody is shown another's; the
 * session's clearing of caches would not do, as it runs at every start and misses a module that was never loaded.
 */
import { list, number, parseJson, record, text } from '@/core/server/read';
import { nextTurn, oneAtATime } from '@/core/state/turns';
import { msSince } from '@/core/time/since';
import { storage } from '@/platform/storage';

import { imeiFilenameFromPath } from '../api/media';
import { readItems, type DashcamStorageItem } from '../api/storage';
import { mayLackUpload } from '../frame/uploads';

export interface Folder {
  accid: number;
  subid: number;
  /** Of the unit whose folder it is; empty for the folder of the whole account. */
  imei: string;
}

interface CachedListing {
  items: DashcamStorageItem[];
  fetchedAt: number;
}

const PREFIX = 'cf_list_';
/** The keys of the listings, the one saved last first: they are too large to be read for their age. */
const RECENT = 'cf_recent';
/** One of 5000 files takes 2 MB. */
const LISTINGS_KEPT = 4;
const FRESH = 300_000;

export const pathOf = ({ accid, imei }: Folder) => (imei ? `${accid}/${imei}` : String(accid));

const ownerOf = ({ accid, subid }: Folder) => `${PREFIX}${subid}_${accid}/`;
const keyOf = (folder: Folder) => ownerOf(folder) + folder.imei;

const queue = oneAtATime();

/** One after the other, or two deletions would each bring the other's file back. A failure counts as no cache. */
const inLine = <Result>(work: () => Promise<Result>) => queue(work).catch(() => null);

export const loadListCache = (folder: Folder) => inLine(() => read(folder));

export const saveListCache = (folder: Folder, items: readonly DashcamStorageItem[]) =>
  inLine(() => write(folder, items));

export const isListCacheFresh = ({ fetchedAt }: CachedListing) =>
  msSince(fetchedAt) < FRESH && !mayLackUpload(fetchedAt);

/** After its deletion. A file stands in its unit's listing and in its account's: the one not on show is dropped. */
export const forgetFile = (folder: Folder, path: string) =>
  inLine(async () => {
    await storage.remove(keyOf({ ...folder, imei: folder.imei ? '' : imeiFilenameFromPath(path).imei }));
    const left = (await read(folder))?.items.filter((item) => item.path !== path);
    if (left) await write(folder, left);
  });

async function read(folder: Folder): Promise<CachedListing | null> {
  const { items, fetchedAt } = record(parseJson(await storage.get(keyOf(folder))));
  if (!Array.isArray(items)) return null;
  await nextTurn();
  return { items: await readItems(items), fetchedAt: number(fetchedAt) };
}

async function write(folder: Folder, items: readonly DashcamStorageItem[]) {
  const key = keyOf(folder);
  const earlier = list(parseJson(await storage.get(RECENT))).map((other) => text(other));
  const own = earlier.filter((other) => other !== key && other.startsWith(ownerOf(folder)));
  const recent = [key, ...own].slice(0, LISTINGS_KEPT);
  const unwanted = (await storage.keys()).filter((other) => other.startsWith(PREFIX) && !recent.includes(other));
  if (unwanted.length) await storage.remove(...unwanted);
  await storage.set(RECENT, JSON.stringify(recent));
  await storage.set(key, JSON.stringify({ items, fetchedAt: Date.now() }));
}
