/*
 * Answers the requests that list, read and edit the manuals. guidesOf holds a world's manuals as
 * living arrays and objects; the edits change them in place, so later reads see the result. A
 * request first finds its guide or entry by id, then rights are checked, and what is found is
 * turned into rows with ids as texts. Listing, outline and reading are open to everyone for
 * published manuals, while the operator's main user also reaches the unpublished ones and alone
 * may change anything.
 */
import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { OPERATOR } from '../../world/accounts';
import { perWorld } from '../../world/kept';
import type { World } from '../../world/world';
import { DONE } from '../messaging/records';
import { BILLING_DRAFT, COPIED_PAGES } from './drafts';
import { INSTALLER_HANDBOOK } from './installer_handbook';
import { findEntry, LEVELS, newEntry, numbered, type Entry, type Found, type Guide, type Level } from './outline';
import { USER_GUIDE } from './user_guide';

/**
 * The order must match the list of contents in guidesOf, since title and chapters are joined by
 * position and the id is that position plus one. The two numbers are actived and access.
 */
const TITLES = [
  ['Guide de l’utilisateur', 'Suivre sa flotte, recevoir les alertes, revoir les trajets', 'icon-book', 1, 2],
  ['Installer’s handbook', 'Fitting, wiring and testing a tracker', 'icon-wrench', 1, 2],
  ['Facturation et recouvrement', 'Pour la comptabilité des partenaires', 'icon-calculator', 0, 1],
  ['Pages to take over', '', '', 0, 1],
] as const;

/**
 * All four manuals are numbered in one go, so that within a level no two entries share an id,
 * whichever manual they stand in. Entries are later looked up by level and id without naming the
 * manual, which would find the wrong one if each manual began again at 1.
 */
const guidesOf = perWorld((): Guide[] => {
  const contents = numbered([USER_GUIDE, INSTALLER_HANDBOOK, BILLING_DRAFT, COPIED_PAGES]);
  return TITLES.map(([title, descript, icon, actived, access], index) => ({
    id: index + 1,
    title,
    descript,
    icon,
    actived,
    access,
    chapters: contents[index] ?? [],
  }));
});

const isEditor = ({ account, user }: Context) => account.id === OPERATOR && !user;

/** Editors are the operator's main user alone. */
const editing = (answer: (context: Context) => unknown) => (context: Context) =>
  isEditor(context) ? answer(context) : NO_RIGHT;

/**
 * Anything but 1 counts as unpublished, including the NaN that readGuide makes of a missing field.
 */
const isPublished = ({ actived }: Guide) => actived === 1;

/** The platform writes numbers as texts here, and nothing for what is empty. */
const guideRow = ({ chapters: _, ...guide }: Guide) => ({
  ...guide,
  id: String(guide.id),
  descript: guide.descript || null,
  icon: guide.icon || null,
  actived: String(guide.actived),
});

/**
 * A missing id becomes NaN, which equals nothing, so the answer is undefined and no guide is
 * picked by accident.
 */
const findGuide = (world: World, id?: string) => guidesOf(world).find((guide) => guide.id === Number(id));

/**
 * Both new and update read their fields here. The title is trimmed so that one made of spaces ends
 * up empty and is refused by the callers. Neither id nor chapters is among the fields, so an
 * update cannot touch them.
 */
function readGuide({ params }: Context) {
  const { title = '', descript = '', icon = '', actived, access } = params;
  return { title: title.trim(), descript, icon, actived: Number(actived), access: Number(access) };
}

/**
 * Leaves out the HTML: an outline stays small, and getEntry adds the content for the one entry it
 * returns.
 */
const entryRow = ({ id, title, descript }: Entry) => ({ id: String(id), title, descript: descript || null });

/**
 * Each nested row repeats the ids of what it stands in, as numbers, while its own id is a text.
 * These are the values that a later save needs to find the place again.
 */
function outline(context: Context) {
  const guide = findGuide(context.world, context.params.guideid);
  if (!guide) return refused('This manual has been deleted.');
  if (!isPublished(guide) && !isEditor(context)) return NO_RIGHT;
  const rows = guide.chapters.map((chapter) => ({
    ...entryRow(chapter),
    titles: chapter.under.map((section) => ({
      ...entryRow(section),
      chapterid: chapter.id,
      subtitles: section.under.map((entry) => ({ ...entryRow(entry), chapterid: chapter.id, titleid: section.id })),
    })),
  }));
  return { success: true, rows };
}

/**
 * An unknown level stops here, before findEntry would turn it into a depth. No manual is named in
 * the request: level and id are enough.
 */
function entryAsked({ world, params }: Context): Found | undefined {
  const level = LEVELS.find((one) => one === params.level);
  return level && findEntry(guidesOf(world), level, Number(params.id));
}

function getEntry(context: Context) {
  const found = entryAsked(context);
  // An entry that is gone gives an empty list and not a refusal, unlike the outline of a deleted
  // manual.
  if (!found) return { success: true, rows: [] };
  if (!isPublished(found.guide) && !isEditor(context)) return NO_RIGHT;
  // The path is as long as the entry is deep: empty for a chapter, one chapter for a section,
  // chapter and section for a subsection. What is missing becomes 0. As first numbered, "Fuel
  // probe" is subtitle 5 with chapterid 6 and titleid 8, whereas chapter 6 itself gets 0 for both.
  const [chapter, section] = found.path;
  const { content } = found.entry;
  const row = { ...entryRow(found.entry), chapterid: chapter?.id ?? 0, titleid: section?.id ?? 0, content };
  return { success: true, rows: [row] };
}

/** The entries among which one of this level stands, by what it is said to belong to. */
function placeOf(world: World, level: Level, params: Context['params']): Entry[] | undefined {
  // Each level needs one more id than the one above it: guideid, then chapterid, then titleid. If
  // one of them leads nowhere the result is undefined, which saveEntry refuses. The array returned
  // is the stored one and no copy, because saveEntry compares it by identity and pushes into it.
  const guide = findGuide(world, params.guideid);
  const chapter = guide?.chapters.find(({ id }) => id === Number(params.chapterid));
  if (level === 'chapter') return guide?.chapters;
  return level === 'title' ? chapter?.under : chapter?.under.find(({ id }) => id === Number(params.titleid))?.under;
}

/** All is stored as it was sent: an entry that is given another place moves, one that is given no text has none. */
function saveEntry(context: Context) {
  // Every check comes before the first write, so a refused save changes nothing and takes no new
  // id.
  const { world, params } = context;
  const { title = '', descript = '', content = '' } = params;
  const level = LEVELS.find((one) => one === params.level);
  const place = level && placeOf(world, level, params);
  if (!title.trim()) return refused('An entry needs a title.');
  if (!place) return refused('What this entry belongs to has been deleted.');
  const known = entryAsked(context);
  // An id that is missing or 0 asks for a new entry. Any other number must belong to an existing
  // entry of that level; otherwise a save to a deleted entry would quietly create another.
  if (Number(params.id) && !known) return refused('This entry has been deleted.');
  // Assigning to the known entry keeps its id and its `under`, so whatever stands below it moves
  // along.
  const entry = Object.assign(known?.entry ?? newEntry(world), { title: title.trim(), descript, content });
  // The same array means that the entry stays where it is, in its old position. A new entry has no
  // siblings yet, so it is only pushed; a moved one is first taken out of its old array and then
  // added at the end of the new one.
  if (known?.siblings !== place) {
    known?.siblings.splice(known.siblings.indexOf(entry), 1);
    place.push(entry);
  }
  return { ...DONE, id: entry.id };
}

/**
 * Outline and get stand here without `editing` because they check for themselves whether the
 * manual is published. Documenter lists published manuals only, even to an editor; GuideEdit lists
 * them all.
 */
export const answers: Answers = {
  'plug/Documenter/list': ({ world }) => ({
    success: true,
    rows: guidesOf(world).filter(isPublished).map(guideRow),
  }),
  'plug/GuideEdit/list': editing(({ world }) => ({ success: true, rows: guidesOf(world).map(guideRow) })),
  'plug/GuideEdit/get': editing(({ world, params }) => {
    const guide = findGuide(world, params.id);
    return { success: true, rows: guide ? [guideRow(guide)] : [] };
  }),
  'plug/GuideEdit/new': editing((context) => {
    const guide = { id: context.world.nextId(), ...readGuide(context), chapters: [] };
    if (!guide.title) return refused('A manual needs a title.');
    guidesOf(context.world).push(guide);
    return { ...DONE, id: guide.id };
  }),
  'plug/GuideEdit/update': editing((context) => {
    // The id and chapters survive the assignment, since readGuide returns neither.
    const [guide, fields] = [findGuide(context.world, context.params.id), readGuide(context)];
    if (!guide) return refused('This manual has been deleted.');
    if (!fields.title) return refused('A manual needs a title.');
    Object.assign(guide, fields);
    return { ...DONE, id: guide.id };
  }),
  'plug/GuideEdit/delete': editing(({ world, params }) => {
    // The guide was found in this same array, so indexOf cannot give -1, with which splice would
    // remove the last manual. Its chapters go with it.
    const [all, guide] = [guidesOf(world), findGuide(world, params.id)];
    if (!guide) return refused('This manual has been deleted.');
    all.splice(all.indexOf(guide), 1);
    return DONE;
  }),
  'plug/GuideContent/outline': outline,
  'plug/GuideContent/get': getEntry,
  'plug/GuideContent/save': editing(saveEntry),
  'plug/GuideContent/delete': editing((context) => {
    // Cuts the entry out of the array it stands in, and with it all that is below it.
    const found = entryAsked(context);
    if (!found) return refused('This entry has been deleted.');
    found.siblings.splice(found.siblings.indexOf(found.entry), 1);
    return DONE;
  }),
};
