/** A manual's content: chapters, the sections in them, and their subsections. */
import type { World } from '../../world/world';

/** As a manual is written down here. */
export interface Text {
  title: string;
  descript?: string;
  /** HTML; "" for what is still to be written. */
  content?: string;
  under?: readonly Text[];
}

export interface Entry {
  /** Counted for each level apart: a section and its chapter may have the same one. */
  id: number;
  title: string;
  descript: string;
  content: string;
  under: Entry[];
}

export interface Guide {
  id: number;
  title: string;
  descript: string;
  /** Of the desktop client's icon font. */
  icon: string;
  actived: number;
  access: number;
  chapters: Entry[];
}

export const LEVELS = ['chapter', 'title', 'subtitle'] as const;
export type Level = (typeof LEVELS)[number];

export interface Found {
  entry: Entry;
  guide: Guide;
  /** What it stands in, the chapter first. */
  path: Entry[];
  siblings: Entry[];
}

export function findEntry(guides: readonly Guide[], level: Level, id: number): Found | undefined {
  for (const guide of guides) {
    let places: Omit<Found, 'entry' | 'guide'>[] = [{ path: [], siblings: guide.chapters }];
    for (let depth = LEVELS.indexOf(level); depth > 0; depth--)
      places = places.flatMap(({ path, siblings }) =>
        siblings.map((entry) => ({ path: [...path, entry], siblings: entry.under })),
      );
    for (const place of places) {
      const entry = place.siblings.find((one) => one.id === id);
      if (entry) return { entry, guide, ...place };
    }
  }
  return undefined;
}

/** Numbers the entries of all manuals as they were written, level by level. */
export function numbered(texts: readonly (readonly Text[])[]): Entry[][] {
  const last = [0, 0, 0];
  const number = ({ title, descript = '', content = '', under = [] }: Text, depth: number): Entry => {
    const id = (last[depth] = (last[depth] ?? 0) + 1);
    return { id, title, descript, content: content.trim(), under: under.map((text) => number(text, depth + 1)) };
  };
  return texts.map((chapters) => chapters.map((text) => number(text, 0)));
}

export const newEntry = (world: World): Entry => ({
  id: world.nextId(),
  title: '',
  descript: '',
  content: '',
  under: [],
});
