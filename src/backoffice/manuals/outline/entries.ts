/*
 * Builds blank entries already placed under their holder, and compares entries by level and id.
 */
import type { GuideEntry } from '../../api/guides';

/** One that is still to be written has no id yet. */
export type EditedEntry = Omit<GuideEntry, 'id'> & { id?: number };

const BLANK = { chapterid: 0, titleid: 0, title: '', descript: '' };

export const newChapter: EditedEntry = { ...BLANK, level: 'chapter' };

/** Nothing stands under a subsection. */
export function newUnder({ level, id, chapterid }: GuideEntry): EditedEntry | undefined {
  // Under chapter 4 the new title gets chapterid 4. A subtitle below takes over its title's
  // chapterid as well.
  if (level === 'chapter') return { ...BLANK, level: 'title', chapterid: id };
  return level === 'title' ? { ...BLANK, level: 'subtitle', chapterid, titleid: id } : undefined;
}

export const isSame = (one: GuideEntry, other: GuideEntry) => one.level === other.level && one.id === other.id;

/**
 * A subtitle lies within its title and also within that title's chapter.
 */
export const isWithin = (entry: GuideEntry, holder: GuideEntry) =>
  (holder.level === 'chapter' && entry.chapterid === holder.id) ||
  (holder.level === 'title' && entry.titleid === holder.id);
