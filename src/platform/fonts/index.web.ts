import type { FontFiles } from './types';

const TRY_AGAIN_AFTER = 10_000;

// The language's own types know only half of this set.
const known = document.fonts as unknown as Set<FontFace>;

/** Nothing waits for the fonts: on a bad network the pages are usable before their pictograms are there. */
export function loadFonts(files: FontFiles) {
  for (const [family, file] of Object.entries(files)) load(family, file);
}

function load(family: string, file: unknown) {
  const font = new FontFace(family, `url("${file}")`);
  known.add(font);
  font.load().catch(() => {
    known.delete(font);
    setTimeout(() => load(family, file), TRY_AGAIN_AFTER);
  });
}
