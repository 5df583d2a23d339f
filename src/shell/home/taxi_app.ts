import { config } from '@/config';
import { encodeText } from '@/core/text/encode';
import { device } from '@/platform/device';

export interface TaxiOptions {
  /** "home", "ride", "search" or "preferences"; home when left out. */
  screen?: string;
  rideId?: string;
  destLat?: number;
  destLng?: number;
  destName?: string;
}

/** The link that opens the taxi application, a separate one, at a screen of its own. */
export function buildUrl({ screen, rideId, destLat, destLng, destName }: TaxiOptions = {}) {
  const page = `torvanetaxi://${screen || 'home'}`;
  if (screen === 'ride' && rideId) return `${page}/${encodeText(rideId)}`;
  const query = new URLSearchParams();
  if (destLat !== undefined) query.append('dest_lat', String(destLat));
  if (destLng !== undefined) query.append('dest_lng', String(destLng));
  if (destName) query.append('dest_name', destName);
  const destination = query.toString();
  return destination ? `${page}?${destination}` : page;
}

/** Opens the taxi application, else a place to install it from. */
export async function openTaxiApp(options?: TaxiOptions): Promise<'opened' | 'store' | 'unavailable'> {
  if (await tryOpen(buildUrl(options))) return 'opened';
  const stores = [`market://details?id=${config.taxiPackage}`, config.taxiStorePage, `${config.publicSite}/beta/`];
  for (const store of stores) {
    if (await tryOpen(store)) return 'store';
  }
  return 'unavailable';
}

/** False when nothing opens the address. */
export async function tryOpen(address: string) {
  // A browser would take an empty address for this very page.
  if (!address) return false;
  try {
    await device.openAddress(address);
    return true;
  } catch {
    return false;
  }
}
