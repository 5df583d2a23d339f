import { loadAsync } from 'expo-font';

import centuryGothic from '@/assets/fonts/century_gothic.ttf';
import icomoon from '@/assets/fonts/icomoon.ttf';
import logomoon from '@/assets/fonts/logomoon.ttf';

/**
 * Fetches the fonts in a browser; an Android package has them built in. Nothing waits for them: on a bad network the
 * pages are usable before their pictograms are there.
 */
export function loadFonts() {
  const fonts = { icomoon, logomoon, CenturyGothic: centuryGothic };
  for (const [family, file] of Object.entries(fonts)) loadAsync(family, file).catch(() => {});
}
