/*
 * Offers the phone's facilities through what a browser has. Addresses are sorted by protocol, the
 * theme is written to the root element and a meta tag, and the location permission is learnt by
 * asking for a position.
 */
import type { Device } from './types';

export const device: Device = {
  async openAddress(address) {
    const { protocol, href } = new URL(address, location.href);
    if (protocol === 'http:' || protocol === 'https:') {
      // Opened blank first: with 'noopener' the call returns null even on success, so a blocked
      // page could not be told apart. The link back is cut before the address loads.
      const opened = window.open('about:blank');
      if (!opened) {
        throw new Error('The browser opens no new page.');
      }
      opened.opener = null;
      opened.location.href = href;
    } else if (['tel:', 'mailto:', 'sms:'].includes(protocol)) {
      location.href = href;
    } else {
      // Applications of a phone, and addresses that would run as a script of this page.
      throw new Error(`A browser does not open "${protocol}" addresses.`);
    }
  },
  async copyText(text) {
    await navigator.clipboard.writeText(text);
  },
  vibrate(pattern) {
    // A browser's pattern begins with a vibration, ours with a pause.
    navigator.vibrate?.(typeof pattern === 'number' ? pattern : [0, ...pattern]);
  },
  async setSystemBars(navigationBarColor, dark) {
    const page = document.documentElement.style;
    page.colorScheme = dark ? 'dark' : 'light';
    page.backgroundColor = navigationBarColor;
    // An existing tag is used again, so repeated calls do not pile up more of them.
    let meta = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
    if (!meta) {
      meta = document.createElement('meta');
      meta.name = 'theme-color';
      document.head.append(meta);
    }
    meta.content = navigationBarColor;
  },
  apiLevel: 0,
  askLocationPermission: () =>
    new Promise((answer) => {
      if (!('geolocation' in navigator)) {
        answer(false);
        return;
      }
      // The position itself is thrown away, so one of any age will do. Only a denial answers
      // false: a timeout or an unknown position does not mean that the user refused.
      navigator.geolocation.getCurrentPosition(
        () => answer(true),
        (failure) => answer(failure.code !== failure.PERMISSION_DENIED),
        { maximumAge: Infinity, timeout: 10_000 },
      );
    }),
};
