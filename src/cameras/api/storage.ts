/** The server on which the cameras' uploads are filed. A reading that fails is a result. */
import { config } from '@/config';
import { direct, RequestFailed, type DirectOptions } from '@/core/server/http';
import { flag, givenText, isRecord, list, number, record, text, type Row } from '@/core/server/read';
import { Refused } from '@/core/server/replies';
import { inTurns } from '@/core/state/turns';
import { encodeText } from '@/core/text/encode';

import { dbUrl, imeiFilenameFromPath, isPictureName, segmentsOf, STORAGE_HOST } from './media';
import { isCritical } from './severity';

export const DASHCAM = config.dashcamServer;
export const STORAGE = STORAGE_HOST;

/** The `msg` of a request that brought no reply. */
export const NETWORK_ERROR = 'NETWORK_ERROR';

/** What made a camera record a file. */
export interface DashcamEvent {
  /** Its label. */
  event?: string;
  category?: string;
  category_label?: string;
  severity?: string;
  severity_label?: string;
  /** A hash sign and six digits. */
  color?: string;
  address?: string;
  lat?: number;
  lng?: number;
  speed?: number;
}

export interface DashcamStorageItem {
  /** "file" or "directory". */
  type: string;
  path: string;
  name: string;
  size: number;
  mtime: string;
  is_video: boolean;
  is_image: boolean;
  event?: DashcamEvent;
}

export interface DashcamListResult {
  success: boolean;
  path: string;
  items: DashcamStorageItem[];
  count: number;
  msg?: string;
}

export interface DashcamStats {
  success: boolean;
  total_files?: number;
  total_size?: number;
  total_size_human?: string;
}

export interface MediaFileUrls {
  success: true;
  path: string;
  storage_url: string;
  /** Empty for a picture. */
  hls_url: string;
  thumb_url: string;
  /** On the main server; empty where the path names no unit. */
  db_url: string;
}

/** A phone waits for ever by itself. A listing has no limit: it may be megabytes, and can be asked for anew. */
const DELETE_TIMEOUT = 30_000;

const encPath = (path: string) => segmentsOf(path).map(encodeText).join('/');

/** Encoding leaves dots as they are, and the address would then name a folder further up. */
const climbs = (path: string) => segmentsOf(path).some((segment) => segment === '.' || segment === '..');

/** The reply whatever its status; fails when none came. */
async function send(path: string, options?: DirectOptions) {
  const { status, data } = await direct(`${DASHCAM}/api/${path}`, options).catch((failure: unknown) => {
    if (failure instanceof RequestFailed && failure.status !== undefined) return failure;
    throw failure;
  });
  return { status, body: record(data) };
}

const read = (path: string, options?: DirectOptions) => send(path, options).catch(() => undefined);

/** One folder; with `recursive` all that lies below it. A folder that does not exist is an empty one. */
export async function listFiles(path = '', recursive = false): Promise<DashcamListResult> {
  const nothing = { path, items: [], count: 0 };
  if (climbs(path)) return { ...nothing, success: false };
  const reply = await read(`files/list${path && `/${encPath(path)}`}`, { params: recursive ? { recursive } : {} });
  if (!reply) return { ...nothing, success: false, msg: NETWORK_ERROR };
  if (reply.status === 404) return { ...nothing, success: true };
  const { body } = reply;
  const items = await readItems(body.items);
  return {
    success: flag(body.success) || items.length > 0,
    path: text(body.path) || path,
    items,
    count: number(body.count) || items.length,
    msg: givenText(body.error),
  };
}

/** Of a reply, or as the device has kept them. */
export const readItems = (items: unknown) => inTurns(list(items).filter(isRecord), normalizeItem);

function normalizeItem(item: Row): DashcamStorageItem {
  const path = text(item.path);
  return {
    type: text(item.type),
    path,
    name: text(item.name) || imeiFilenameFromPath(path).filename,
    size: number(item.size),
    mtime: text(item.mtime),
    is_video: flag(item.is_video),
    is_image: flag(item.is_image),
    event: [item.event, item.location].some(isRecord)
      ? readEvent(record(item.event), record(item.location))
      : undefined,
  };
}

const readEvent = (event: Row, location: Row): DashcamEvent => ({
  event: givenText(event.event),
  category: givenText(event.category),
  category_label: givenText(event.category_label),
  severity: givenText(event.severity) ?? (isCritical(text(event.event)) ? 'critical' : undefined),
  severity_label: givenText(event.severity_label),
  color: readColor(event.color),
  address: givenText(event.address),
  lat: number(location.latitude ?? event.lat, undefined),
  lng: number(location.longitude ?? event.lng, undefined),
  speed: number(location.speed ?? event.speed, undefined),
});

function readColor(value: unknown) {
  const digits = /^#?([\da-f]{3}|[\da-f]{6})$/i.exec(text(value).trim())?.[1];
  return digits && `#${digits.length === 3 ? digits.replace(/./g, '$&$&') : digits}`;
}

/** A file that is gone is deleted. */
export async function deleteFile(path: string): Promise<void> {
  if (!encPath(path) || climbs(path)) throw new Refused();
  const { body } = await send(`files/delete/${encPath(path)}`, { method: 'DELETE', timeout: DELETE_TIMEOUT });
  if (!flag(body.success) && body.error !== 'NOT_FOUND') throw new Refused(text(body.error));
}

/** How much all cameras of an account have uploaded. */
export async function getStats(accountId: number | undefined): Promise<DashcamStats> {
  const body = accountId ? (await read(`clients/${accountId}/detail`))?.body : undefined;
  if (!body || !Object.keys(body).length || body.success === false) return { success: false };
  return {
    success: true,
    total_files: number(body.total_files ?? body.files, undefined),
    total_size: number(body.total_size ?? body.size, undefined),
    total_size_human: givenText(body.total_size_human ?? body.size_human),
  };
}

/** Asks nobody, so its texts are made where they are needed and kept nowhere. */
export function getFileUrls(path: string): MediaFileUrls {
  const encoded = encPath(path);
  const { imei, filename } = imeiFilenameFromPath(path);
  const isPicture = isPictureName(path);
  return {
    success: true,
    path,
    storage_url: `${STORAGE}/${encoded}`,
    hls_url: isPicture ? '' : `${STORAGE}/hls/${encoded}/master.m3u8`,
    thumb_url: isPicture ? `${STORAGE}/${encoded}?w=400` : `${DASHCAM}/api/thumb/${encoded}`,
    db_url: dbUrl(imei, filename),
  };
}
