import { openByName } from '@/core/navigation/navigation';
import { parseJson } from '@/core/server/read';
import { GUARD_TABS } from '@/guard/routes';
import { pageParameter } from '@/platform/page';

import { tabTable } from '../routes';
import { readLink } from './link';

const TABS: readonly string[] = [...Object.keys(tabTable), ...GUARD_TABS];

let opened = false;

/** The one way in for what is asked from outside: an address, a pressed notification. */
export const openLink = (route: string, params: unknown) => openByName(route, readLink(route, params));

/**
 * In a browser the address may name a screen to open after sign-in, once in a visit:
 *
 *   /?route=TracePlayback&params={"vindex":12,"date1":"2027-01-05"}
 *   /?route=Map
 *
 * `npm run shots` takes its pictures this way. It gives nobody a right: whoever opens such an address signs in as
 * always, and the server decides what the screen may show.
 */
export function openRequestedRoute() {
  const route = pageParameter('route');
  if (opened || !route || TABS.includes(route)) return;
  opened = true;
  openLink(route, requestedParams());
}

/** The same for a tab. Which tabs there are is known once the fleet has been counted. */
export function openRequestedTab(offered: readonly string[]) {
  const tab = pageParameter('route');
  if (opened || !tab || !offered.includes(tab)) return;
  opened = true;
  openLink('MainTabs', { screen: tab, params: requestedParams() });
}

const requestedParams = () => parseJson(pageParameter('params'));
