// @ts-expect-error -- the library's types leave this module out
import { Networking } from 'react-native';

/** Empties the phone's cookie store, without waiting for it. */
export function clearCookies() {
  try {
    Networking.clearCookies(() => undefined);
  } catch {
    // Without the store there are no cookies to clear.
  }
}
