/*
 * Shows a manual's chapters, titles and subtitles as one flat list in reading order. Readers can
 * open entries; those who may run the platform can also add, rename and delete them. One piece of
 * state holds the entry being named, and the editor is open as long as it is set. Deleting changes
 * the loaded outline directly and is followed by a quiet reload.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useMayRunPlatform } from '@/core/session/rights';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { removeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { Empty, LoadedList, Screen, StatBand, TONES, UI_GLYPHS } from '@/kit';
import { DELETE, EDIT, type RowAction } from '@/kit/lists/swipe_row';

import { deleteGuideNode, getGuideNode, getGuideOutline, type GuideEntry } from '../../api/guides';
import { LEVEL_STYLE } from '../look';
import { EntryEditor } from './entry_editor';
import { EntryRow } from './entry_row';
import { isSame, isWithin, newChapter, newUnder, type EditedEntry } from './entries';

/**
 * Deleting a holder takes along what stands under it, so the question says how far it reaches.
 */
const WHAT_GOES = {
  chapter: 'This deletes the chapter and everything under it.',
  title: 'This deletes the section and its subsections.',
  subtitle: 'This cannot be undone.',
} as const;

/** The table of contents of a manual. */
export function GuideOutlineScreen({ route, navigation }: ScreenProps<'GuideOutline'>) {
  const { guideid, title } = route.params;
  const t = useT();
  const isEditor = useMayRunPlatform();
  // Loaded under the manual's id. The counts, the list and the editor all read this one outline.
  const outline = useLoad(guideid, () => getGuideOutline(guideid));
  useReloadOnFocus(outline);
  // Holds a blank entry for adding or an existing one for renaming; undefined means that the
  // editor is closed.
  const [edited, setEdited] = useState<EditedEntry>();
  const { write } = useWrite({ parallel: true });

  const askToDelete = (entry: GuideEntry) => {
    // The two together identify an entry and also make up the key of the write: 'title 1' and
    // 'subtitle 1' are different deletions.
    const { level, id } = entry;
    const find = () => getGuideNode(level, id);
    write(() => removeRecord(() => deleteGuideNode(level, id), find), {
      ask: {
        title: t('Delete'),
        text: `${entry.title}\n\n${t(WHAT_GOES[level])}`,
        accept: t('Delete'),
        danger: true,
      },
      key: `${level} ${id}`,
      about: entry.title,
      title: t('Manuals'),
      refused: 'Failed',
      ended: outline.reloadQuietly,
      // Takes out the entry and what it holds. For chapter 4 that is the chapter itself and each
      // entry with chapterid 4, so no orphans stay in the list until the reload.
      done: () => outline.change((all) => all.filter((other) => !isSame(other, entry) && !isWithin(other, entry))),
    });
  };
  const actionsOf = (entry: GuideEntry): RowAction[] => {
    // Undefined for a subtitle, which therefore gets no Add button.
    const under = newUnder(entry);
    return [
      ...(under
        ? [{ label: 'Add', glyph: UI_GLYPHS.add, color: TONES.darkGreen, onPress: () => setEdited(under) } as const]
        : []),
      { ...EDIT, label: 'Rename', onPress: () => setEdited(entry) },
      { ...DELETE, onPress: () => askToDelete(entry) },
    ];
  };
  // Without a level it counts the whole list, and before anything is loaded it gives a dash. With
  // 2 chapters, 3 titles and 4 subtitles the band shows 2, 3 and 9.
  const count = (wanted?: GuideEntry['level']) =>
    outline.data?.filter(({ level }) => !wanted || level === wanted).length ?? '—';

  // Opening an entry passes all its fields on to the route, so the content screen learns chapterid
  // and titleid and can offer the pencil. The list keys join level and id, because ids repeat
  // across levels.
  return (
    <Screen
      title={title || t('Manual¦handbook')}
      subtitle={t('Table of contents')}
      align="start"
      onRefresh={outline.reload}
      refreshing={outline.loading}
      scroll={false}
    >
      <StatBand
        items={[
          { label: 'Chapters', value: count('chapter'), color: LEVEL_STYLE.chapter.color },
          { label: 'Sections', value: count('title'), color: LEVEL_STYLE.title.color },
          { label: 'Entries', value: count() },
        ]}
      />
      <LoadedList
        of={outline}
        keyOf={({ level, id }) => `${level}_${id}`}
        renderItem={(entry) => (
          <EntryRow
            entry={entry}
            actions={isEditor ? actionsOf(entry) : []}
            onPress={() => navigation.navigate('GuideContent', { guideid, ...entry })}
          />
        )}
        empty={
          <Empty
            glyph={LEVEL_STYLE.chapter.glyph}
            title={t('Empty manual')}
            subtitle={t(isEditor ? 'Add a first chapter to start.' : 'This manual has no content yet.')}
          />
        }
        withReason
        onAdd={isEditor ? () => setEdited(newChapter) : undefined}
      />
      {edited && (
        <EntryEditor guideid={guideid} entry={edited} outline={outline} onClose={() => setEdited(undefined)} />
      )}
    </Screen>
  );
}
