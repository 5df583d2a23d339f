/*
 * Lists the letters page by page with a search, and leads to the form for adding or changing one.
 * The search text goes both into the request and into the paging as its key, so that each text has
 * its own pages. A deletion asks first, takes the row out of the loaded pages when it succeeds,
 * and has the list reloaded quietly when it ends.
 */
import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { removeRecord } from '@/core/state/record_writes';
import { useSearch } from '@/core/state/search';
import { useWrite } from '@/core/state/write';
import { Empty, ListPage } from '@/kit';

import { deleteCourier, getCourier, listCouriers, type OrganizerCourier } from '../api/letters';
import { LetterCard } from './letter_card';

const PAGE_SIZE = 50;

/** The letters that the company wrote, the newest first. */
export function OrganizerCouriersScreen({ navigation }: ScreenProps<'OrganizerCouriers'>) {
  const t = useT();
  const { toast } = useAppAlert();
  const { wanted: query, field: search } = useSearch();
  const letters = usePages(query, ({ start, limit }) => listCouriers({ query, start, limit }), {
    size: PAGE_SIZE,
    // Rows are told apart by id, since their positions shift when a letter is added or deleted
    // between the loading of two pages.
    keyOf: ({ id }) => id,
  });
  useReloadOnFocus(letters);
  // Several letters may be deleted at the same time; each deletion has the id of its letter as its
  // key.
  const { write } = useWrite({ parallel: true });

  const askToDelete = ({ id, title }: OrganizerCourier) => {
    // Null from getCourier means that the letter is gone, and only then is the answer false.
    const isLeft = async () => (await getCourier(id)) !== null;
    write(() => removeRecord(() => deleteCourier(id), isLeft), {
      ask: { title: t('Delete courier?'), text: title || undefined, accept: t('Delete'), danger: true },
      key: String(id),
      about: title,
      title: t('Couriers'),
      refused: 'Could not delete',
      ended: letters.reloadQuietly,
      done() {
        // Removes the row at once, without waiting for the reload.
        letters.change((rows) => rows.filter((row) => row.id !== id));
        toast(t('Deleted'), { type: 'success' });
      },
    });
  };

  return (
    <ListPage
      title={t('Couriers')}
      of={letters}
      placeholder={t('Search title, recipient, object…')}
      search={search}
      renderCard={(letter) => (
        <LetterCard
          letter={letter}
          onPress={() => navigation.navigate('OrganizerCourierEdit', { id: letter.id })}
          onDelete={() => askToDelete(letter)}
        />
      )}
      empty={
        <Empty
          searched={query}
          glyph="new-message"
          title={t('No couriers')}
          subtitle={t('Draft your first letter or correspondence.')}
        />
      }
      onAdd={() => navigation.navigate('OrganizerCourierEdit')}
    />
  );
}
