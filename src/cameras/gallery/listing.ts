import { useEffect, useEffectEvent, useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useInView } from '@/core/navigation/in_view';
import { Refused } from '@/core/server/replies';
import { RequestFailed } from '@/core/server/wire';
import { useAuth } from '@/core/session/session_context';
import { wsManager } from '@/core/socket/socket';
import type { MediaFileEvent } from '@/core/socket/socket_events';
import { whileCurrent } from '@/core/state/current';
import { useLoad } from '@/core/state/load';
import { getVehicleImei } from '@/fleet/api/vehicles';

import { listFiles, NETWORK_ERROR, type DashcamListResult } from '../api/storage';
import type { CameraTabParams } from '../route_params';
import { isFile, mapToEntries, type CameraFileEntry } from './entries';
import { forgetFile, isListCacheFresh, loadListCache, pathOf, saveListCache, type Folder } from './list_cache';

const DENIED = 'ACCESS_DENIED';
const SIGN_OUT_AFTER = 500;
/** A unit may send several files in a row, and a listing may be megabytes. */
const READ_AFTER = 1000;

/** The uploads of a vehicle's unit: at once as the device has kept them, and from the server unless those are young. */
export function useListing({ vindex, imei, tag }: CameraTabParams) {
  const { accid = 0, subid = 0 } = useAuth().user ?? {};
  const endSession = useEndSession();

  const sought = useLoad(imei || !accid ? null : (vindex ?? null), () => findUnit(vindex ?? 0, accid), {
    once: true,
  });
  const unit = imei ? { imei, isOwn: true } : sought.data;
  const folder: Folder = { accid, subid, imei: unit?.imei ?? '' };
  const path = unit && accid ? pathOf(folder) : null;

  const kept = useLoad(path, () => keptListing(folder), { once: true });
  const [refreshed, setRefreshed] = useState<string | null>(null);
  const isSpared = kept.data?.isFresh && refreshed !== path;
  const fetched = useLoad(kept.loading || isSpared ? null : path, () => fetchListing(folder, endSession), {
    // New files are told by the socket.
    once: true,
  });

  useNewFiles(tag, fetched.reading, () => {
    kept.change((held) => held && { ...held, isFresh: false });
    fetched.reloadQuietly();
  });

  const entries = fetched.data ?? kept.data?.entries;
  const loading = sought.loading || kept.loading || fetched.loading;
  return {
    /** Undefined while nothing is held. */
    entries,
    loading,
    /** The user has asked for the listing anew, and waits. */
    refreshing: loading && path !== null && refreshed === path,
    failed: sought.failed ?? fetched.failed,
    /** Empty unless it is known to be this vehicle's. */
    ownImei: unit?.isOwn ? unit.imei : '',
    /** What shows is all that the account has. */
    isWholeAccount: unit?.isOwn === false,
    reload() {
      if (!unit) return sought.reload();
      setRefreshed(path);
      fetched.reload();
    },
    /** After the server has deleted it. */
    remove(file: string) {
      const without = (held: CameraFileEntry[]) => held.filter((entry) => entry.path !== file);
      kept.change((held) => held && { ...held, entries: without(held.entries) });
      fetched.change(without);
      void forgetFile(folder, file);
    },
  };
}

/** Reads again once a file has reached the server, from the vehicle of that name or, without one, from any. */
function useNewFiles(tag: string | undefined, reading: boolean, read: () => void) {
  const inView = useInView();
  const [isOutdated, setOutdated] = useState(false);
  const take = useEffectEvent((file: MediaFileEvent) => {
    if (!tag || file.tag === tag) setOutdated(true);
  });
  useEffect(() => {
    const stops = [wsManager.onPicture((file) => take(file)), wsManager.onVideo((file) => take(file))];
    return () => stops.forEach((stop) => stop());
  }, []);

  const goOn = useEffectEvent(read);
  useEffect(() => {
    if (!isOutdated || !inView || reading) return;
    const timer = setTimeout(() => {
      setOutdated(false);
      goOn();
    }, READ_AFTER);
    return () => clearTimeout(timer);
  }, [isOutdated, inView, reading]);
}

/** Where the vehicle's record names no unit, the account's folders stand in: its only one, or all of them. */
async function findUnit(vindex: number, accid: number) {
  const imei = await getVehicleImei(vindex);
  if (imei) return { imei, isOwn: true };
  const reply = await listFiles(String(accid));
  if (!reply.success) throw failureOf(reply);
  const [only, ...others] = reply.items.filter(({ type }) => type === 'directory');
  return { imei: only && !others.length ? only.name : '', isOwn: false };
}

async function keptListing(folder: Folder) {
  const cached = await loadListCache(folder);
  if (!cached?.items.length) return null;
  const entries = await mapToEntries(cached.items);
  return { entries, isFresh: isListCacheFresh(cached) };
}

async function fetchListing(folder: Folder, onDenied: () => void) {
  const current = whileCurrent();
  const reply = await listFiles(pathOf(folder), true);
  const isMissing = /^(NOT_FOUND$|LIST_FAILED_404)/.test(reply.msg ?? '');
  if (!reply.success && !isMissing) {
    if (reply.msg === DENIED && current()) onDenied();
    throw failureOf(reply);
  }
  if (current()) void saveListCache(folder, reply.items.filter(isFile));
  return mapToEntries(reply.items);
}

/** `Refused` carries what the server said, if anything. */
const failureOf = ({ msg = '' }: Pick<DashcamListResult, 'msg'>) =>
  msg === NETWORK_ERROR ? new RequestFailed(msg) : new Refused(msg);

function useEndSession() {
  const t = useT();
  const { logout } = useAuth();
  return () => {
    const current = whileCurrent();
    const told = { isRead: false };
    const ok = { text: 'OK', onPress: () => (told.isRead = true) };
    const tell = () => Alert.alert(t('Session expired'), t('Please login again.'), [ok]);
    tell();
    setTimeout(async () => {
      if (!current()) return;
      await logout();
      // Signing out closes every dialog, too soon for this one to have been read.
      if (!told.isRead) tell();
    }, SIGN_OUT_AFTER);
  };
}
