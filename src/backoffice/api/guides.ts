/** The platform's manuals: its operators write them, everybody reads those that are published. */
import type { Fields } from '@/core/server/http';
import { askOne, askPage, sendForm } from '@/core/server/plug_ins';
import { fields, number, rows, text, type Row } from '@/core/server/read';
import { carriedOut, Refused } from '@/core/server/replies';
import { changeRecord } from '@/core/state/record_writes';
import { firstRead } from '@/core/state/soon';
import { htmlToText } from '@/kit/values/html_text';

export const PUBLISHED = 1;

export type Guide = ReturnType<typeof readGuide>;
const readGuide = fields({
  id: number,
  title: text,
  descript: text,
  /** An icon class of the desktop client, which alone draws it. */
  icon: text,
  /** 1 when it is published; drafts have other values. */
  actived: (value) => number(value, PUBLISHED),
  /** For the server alone; it goes back as it came. */
  access: (value) => number(value, 2),
});

export type GuideFields = Omit<Guide, 'id'>;

/** What an entry of a manual is: a chapter, a section in it, or a subsection in that. */
export type GuideLevel = 'chapter' | 'title' | 'subtitle';

/** An entry is known by its level and its id together. */
export type GuideEntry = ReturnType<typeof readEntry>;
const readEntry = (level: GuideLevel, row: Row) => ({ level, ...readEntryFields(row) });
const readEntryFields = fields({
  id: number,
  /** What it stands in; 0 for none, or where the server doesn't say. */
  chapterid: number,
  titleid: number,
  title: text,
  descript: text,
});

/** An entry that was read by itself. */
export interface GuideNode extends GuideEntry {
  /** Its text, as HTML. */
  content: string;
}

/** What holds an entry is seen from where it stands, whatever its own row says. */
const readChapter = (row: Row): GuideEntry[] => {
  const chapter = readEntry('chapter', row);
  const sections = rows(row.titles).flatMap((titleRow) => {
    const section = { ...readEntry('title', titleRow), chapterid: chapter.id };
    const within = { chapterid: chapter.id, titleid: section.id };
    return [section, ...rows(titleRow.subtitles).map((under) => ({ ...readEntry('subtitle', under), ...within }))];
  });
  return [chapter, ...sections];
};

/** The beginning of an entry's text, in one line. */
export function htmlPreview(html: string, limit = 140) {
  const shown = htmlToText(html).replace(/\s+/g, ' ');
  return shown.length > limit ? `${shown.slice(0, limit)}…` : shown;
}

const PACKAGE = 'documenter';
const PUBLIC = { plug: 'Documenter', package: PACKAGE };
const EDIT = { plug: 'GuideEdit', package: PACKAGE };
const CONTENT = { plug: 'GuideContent', package: PACKAGE };

export const listPublishedGuides = async () => (await askPage({ ...PUBLIC, task: 'list' }, readGuide)).rows;

/** With the drafts. */
export const listAllGuides = async () => (await askPage({ ...EDIT, task: 'list', actived: -1 }, readGuide)).rows;

/** Null when it is no longer there. */
export const getGuide = (id: number) => askOne({ ...EDIT, task: 'get', id }, readGuide);

export const createGuide = (guide: GuideFields) => write(EDIT, { task: 'new', id: 0, ...guide }, true);

export const updateGuide = (guide: Guide) => write(EDIT, { task: 'update', ...guide });

export const deleteGuide = (id: number) => write(EDIT, { task: 'delete', id });

/** All entries as they follow each other: a chapter, its first section with its subsections, the next section … */
export const getGuideOutline = async (guideid: number) =>
  (await askPage({ ...CONTENT, task: 'outline', guideid }, readChapter)).rows.flat();

/** Null when it is no longer there. */
export const getGuideNode = (level: GuideLevel, id: number) =>
  askOne({ ...CONTENT, task: 'get', level, id }, (row): GuideNode => ({
    ...readEntry(level, row),
    content: text(row.content),
  }));

/** Without an id it is a new entry. The server stores all of it: what is left out would be lost. */
export const saveGuideNode = (guideid: number, node: Omit<GuideNode, 'id'> & { id?: number }) =>
  write(CONTENT, { task: 'save', guideid, ...node, id: node.id ?? 0 }, !node.id);

/** Changes the title and the description of an entry, whose text must be read to be kept. */
export async function renameGuideNode(guideid: number, entry: GuideEntry) {
  const { content } = await readStored(entry);
  await saveGuideNode(guideid, { ...entry, content });
}

/**
 * Changes the text of an entry, and leaves the names that it may have been given meanwhile. `seen` are the texts that its
 * author knows of: any other one is somebody else's work, which counts as seen once its loss was announced.
 */
export async function rewriteGuideNode(guideid: number, entry: GuideNode, seen: Set<string>) {
  const { title, descript, content } = entry;
  await changeRecord<Pick<GuideNode, 'title' | 'descript' | 'content'>>({
    of: entry.id,
    was: { title, descript },
    edited: { title, descript, content },
    read: () => readStored(entry),
    async send(named, { content: stored = '' }) {
      const isKnown = seen.has(stored);
      seen.add(stored).add(content);
      if (!isKnown) throw new Refused('This text has been changed meanwhile. Save again to replace it with yours.');
      await saveGuideNode(guideid, { ...entry, title: named.title, descript: named.descript });
    },
  });
}

async function readStored({ level, id }: GuideEntry) {
  const stored = await firstRead(getGuideNode(level, id));
  if (!stored) throw new Refused('It may have been deleted.');
  return stored;
}

export const deleteGuideNode = (level: GuideLevel, id: number) => write(CONTENT, { task: 'delete', level, id });

async function write(plugIn: typeof EDIT, form: Fields, once = false) {
  carriedOut(await sendForm(plugIn, form, once));
}
