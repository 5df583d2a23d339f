import { pageOrigin } from '@/platform/page';

/**
 * Every setting of a deployment, read here and nowhere else. A setting is an environment variable at build time;
 * without one the application talks to the demo server: in a browser the one that served the page, on an emulator the
 * one on the developer's machine.
 */
const demoServer = pageOrigin() ?? 'http://10.0.2.2:4100';
const mainServer = trimSlash(process.env.EXPO_PUBLIC_MAIN_SERVER || demoServer);
const publicSite = trimSlash(process.env.EXPO_PUBLIC_PUBLIC_SITE || mainServer);

export const config = {
  /** "fleet" or "guard": which of the two applications this build is. */
  flavor: process.env.EXPO_PUBLIC_APP_FLAVOR || 'fleet',
  /** Scheme, host and port of the platform's main server, without a path. */
  mainServer,
  /** The same server for the realtime sockets. */
  socketServer: mainServer.replace(/^http/, 'ws'),
  /** The main server's domain; its video relays are called by what stands before it in their host names. */
  relayDomain: process.env.EXPO_PUBLIC_RELAY_DOMAIN || mainServer.replace(/^\w+:\/\/(www\.)?|:\d+$/g, ''),
  /** Lists and deletes what the cameras have uploaded, and makes the thumbnails of their clips. */
  dashcamServer: trimSlash(process.env.EXPO_PUBLIC_DASHCAM_SERVER || `${mainServer}/dashcam`),
  /** Serves those files. */
  storageServer: trimSlash(process.env.EXPO_PUBLIC_STORAGE_SERVER || `${mainServer}/storage`),
  /**
   * The platform's client for desktops, whose icon fonts the pages of a report use. Those pages have no origin, so this
   * host must send its fonts with "Access-Control-Allow-Origin: *".
   */
  webClientSite: trimSlash(process.env.EXPO_PUBLIC_WEB_CLIENT_SITE || mainServer),
  /** Shows a position to whoever wants it in a map application. */
  mapSearchSite: trimSlash(process.env.EXPO_PUBLIC_MAP_SEARCH_SITE || 'https://www.google.com'),
  /** Where the update manifest and the packages lie. */
  updateSite: trimSlash(process.env.EXPO_PUBLIC_UPDATE_SITE || mainServer),
  /** Pictures and pages shown on the home screen. */
  publicSite,
  /** The taxi application, a separate one: its package id, and the store's web page to install it from. */
  taxiPackage: process.env.EXPO_PUBLIC_TAXI_PACKAGE || 'com.torvane.taxi',
  taxiStorePage: process.env.EXPO_PUBLIC_TAXI_STORE_PAGE || `${publicSite}/pages/taxi`,
  /** Where a subscription is renewed. */
  renewalSite: trimSlash(process.env.EXPO_PUBLIC_RENEWAL_SITE || mainServer),
  /** Who renews it by telephone (international form) and by e-mail. */
  salesPhone: process.env.EXPO_PUBLIC_SALES_PHONE || '+237690000000',
  contactEmail: process.env.EXPO_PUBLIC_CONTACT_EMAIL || 'contact@torvane.example',
  /** Vector-tile styles of the browser's map; the demo server offers a plain offline one. */
  mapStyleServer: trimSlash(process.env.EXPO_PUBLIC_MAP_STYLE_SERVER || mainServer),
  /** Who operates this deployment; stands at the foot of the sign-in page. */
  companyName: process.env.EXPO_PUBLIC_COMPANY_NAME || 'Torvane',
  /** Pictures from above for the browser's map, an address with {z}, {x} and {y}; empty leaves them to the style server. */
  satelliteTiles: process.env.EXPO_PUBLIC_SATELLITE_TILES ?? '',
  /** Account id of the platform's operator, which holds every right. */
  operatorAccountId: Number(process.env.EXPO_PUBLIC_OPERATOR_ACCOUNT_ID || 1),
  /** Tells a phone its public address, where the video relay names no server for that. */
  stunServer: process.env.EXPO_PUBLIC_STUN_SERVER || 'stun:stun.l.google.com:19302',
  /** The 16 characters asked before an engine is cut; while it has another length every code is refused. */
  securityCode: process.env.EXPO_PUBLIC_SECURITY_CODE ?? '',
};

function trimSlash(address: string) {
  return address.replace(/\/+$/, '');
}
