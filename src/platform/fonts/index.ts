import { loadAsync } from 'expo-font';

import type { FontFiles } from './types';

/** A package has its fonts built in; a development build is given them here. Nothing waits for them. */
export function loadFonts(files: FontFiles) {
  for (const [family, file] of Object.entries(files)) loadAsync(family, file).catch(() => {});
}
