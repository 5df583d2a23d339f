import { device } from '@/platform/device';
import { position } from '@/platform/position';

import type { GpsFix } from '../api/records';

let asked = false;

/** The user is asked once in a run; a refusal is not nagged about in an emergency. */
async function ensureLocationPermission(): Promise<boolean> {
  if (await position.isAllowed()) return true;
  if (asked) return false;
  asked = true;
  return device.askLocationPermission();
}

async function read(timeout: number, accurate: boolean): Promise<GpsFix | null> {
  if (!(await ensureLocationPermission())) return null;
  const fix = await position.once({ accurate, timeout, maxAge: accurate ? 15_000 : 60_000 });
  return {
    lat: fix.latitude,
    lng: fix.longitude,
    accuracy_m: Math.round(fix.accuracy ?? 0),
    device_ts: new Date(fix.timestamp || Date.now()).toISOString(),
  };
}

/** Null when it is not known in time, which counts from now: the question for the permission may stand unanswered. */
export async function currentFix(timeout = 6000, accurate = true): Promise<GpsFix | null> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<null>((answer) => {
    timer = setTimeout(() => answer(null), timeout + 500);
  });
  const fix = read(timeout, accurate).catch(() => null);
  return Promise.race([fix, late]).finally(() => clearTimeout(timer));
}

/** As an action carries it; without a position it carries none. */
export const placeOf = (fix: GpsFix | null) => (fix ? { lat: fix.lat, lng: fix.lng } : {});
export const spotOf = (fix: GpsFix | null) => (fix ? { ...placeOf(fix), accuracy_m: fix.accuracy_m } : {});
