/*
 * Lists the manuals, with figures above and a search over title and description. The right to run
 * the platform decides which list is fetched and whether adding, editing and deleting are offered.
 * useRecords holds the list together with the state of the editor, and a press on a card leads on
 * to the manual's table of contents.
 */
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useMayRunPlatform } from '@/core/session/rights';
import { useReloadOnFocus } from '@/core/state/poll';
import { CardText, Empty, ListPage, TONES, useRecords } from '@/kit';
import { DELETE, EDIT } from '@/kit/lists/swipe_row';
import { makeFav } from '@/kit/menu/favourites';
import { SwipeCard } from '@/kit/records/swipe_card';

import { deleteGuide, getGuide, listAllGuides, listPublishedGuides, PUBLISHED } from '../../api/guides';
import { MANUALS } from '../../kit';
import { GuideEditor } from './guide_editor';

/** The platform's manuals. Whoever writes them sees the drafts too. */
export function GuidesListScreen({ navigation }: ScreenProps<'GuidesList'>) {
  const t = useT();
  const isEditor = useMayRunPlatform();
  // Cards, the add button and the editor below all work through this one set of records.
  const { loaded, editing, add, presses, askToDelete } = useRecords({
    title: t('Manuals'),
    question: t('Delete'),
    list: isEditor ? listAllGuides : listPublishedGuides,
    // With an id the answer is a list of one manual, or an empty list where getGuide gives null.
    // Without an id, as for a new manual, the full list is read, drafts included.
    reread: async (id) => (id ? [await getGuide(id)].filter((guide) => guide !== null) : listAllGuides()),
    remove: deleteGuide,
    called: ({ title }) => title,
    // The name stands first, with a blank line between it and the warning.
    asks: (name) => `${name}\n\n${t('This deletes the manual and all its chapters. This cannot be undone.')}`,
  });
  useReloadOnFocus(loaded);
  const guides = loaded.data ?? [];
  // Whatever isn't PUBLISHED counts as a draft. Of 5 manuals with 2 drafts, the figures show 5, 3
  // and 2.
  const drafts = guides.filter(({ actived }) => actived !== PUBLISHED).length;

  return (
    <ListPage
      title={t('Manuals')}
      favourite={makeFav('GuidesList')}
      figures={[
        { label: 'Manuals', value: guides.length, color: MANUALS.accent },
        ...(isEditor
          ? ([
              { label: 'Published', value: guides.length - drafts, color: TONES.darkGreen },
              { label: 'Drafts', value: drafts, color: drafts ? TONES.amber : undefined },
            ] as const)
          : []),
      ]}
      of={loaded}
      placeholder={t('Search a manual...')}
      searched={({ title, descript }) => [title, descript]}
      renderCard={(guide) => {
        // A draft is marked twice, by a grey book and by a pill. The same test as in the count
        // above keeps cards and figures in agreement.
        const isDraft = guide.actived !== PUBLISHED;
        return (
          <SwipeCard
            title={guide.title}
            sign={{ glyph: 'book', color: isDraft ? TONES.gray : MANUALS.accent }}
            pill={isDraft ? { title: t('Draft'), color: TONES.gray } : undefined}
            onPress={() => navigation.navigate('GuideOutline', { guideid: guide.id, title: guide.title })}
            actions={
              isEditor
                ? [
                    { ...EDIT, onPress: presses(guide).onPress },
                    { ...DELETE, onPress: () => askToDelete(guide) },
                  ]
                : []
            }
          >
            {guide.descript ? <CardText lines={2}>{guide.descript}</CardText> : null}
          </SwipeCard>
        );
      }}
      empty={
        <Empty
          title={t('No manual')}
          subtitle={t(isEditor ? 'Create a manual to start writing documentation.' : 'No manual published yet.')}
        />
      }
      onAdd={isEditor ? add : undefined}
    >
      {editing && <GuideEditor editing={editing} />}
    </ListPage>
  );
}
