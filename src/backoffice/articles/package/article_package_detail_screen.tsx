/*
 * Shows the lines of a package with their cost and, to those who may administer, lets them add,
 * change and remove lines. Each edit is a function from one list of lines to the next. store
 * applies it to the lines on screen, to show the result at once, and hands the same function to
 * changePackageItems. Sent and loaded lines are kept apart, so a refused change disappears once
 * the sent ones are cleared. The editor and the add page only build a line and leave the writing
 * to store.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useMayAdminister } from '@/core/session/rights';
import { useKeyName } from '@/core/state/current';
import { useLoad } from '@/core/state/load';
import { useWrite, type WriteOptions } from '@/core/state/write';
import { Empty, fmtAmount, ListPage, nameOf, StatBand } from '@/kit';

import { changePackageItems, listPackageItems, type PackageItem } from '../../api/articles';
import { COLORS, GLYPHS } from '../look';
import { AddItemPage } from './add_item_page';
import { packageSummary, withChanged, withItem } from './composition';
import { LineCard } from './line_card';
import { LineEditor } from './line_editor';

/** What a package is made of. A link can put another one in its place, which must not get what was open for this one. */
export function ArticlePackageDetailScreen({ route }: ScreenProps<'ArticlePackageDetail'>) {
  // A different key makes React drop the old PackagePage with its sent, edited, adds and category
  // state, and mount a new one.
  return <PackagePage key={useKeyName(route.params.id)} {...route.params} />;
}

function PackagePage({ id, name }: ScreenProps<'ArticlePackageDetail'>['route']['params']) {
  const t = useT();
  const loaded = useLoad(id, () => listPackageItems(id));
  const { write, busy } = useWrite();
  /** What is on its way to the server. */
  const [sent, setSent] = useState<readonly PackageItem[]>();
  // The line as it was when opened. withChanged needs it to find the line to replace, by id and,
  // where the article stands there twice, by its counts.
  const [edited, setEdited] = useState<PackageItem>();
  const [adds, setAdds] = useState(false);
  // Kept here because AddItemPage is unmounted when it closes; it opens at the same category the
  // next time.
  const [category, setCategory] = useState<number>();
  // Every change sends the whole package: one that was never read would be emptied, and two could overtake each other.
  const mayEdit = useMayAdminister() && loaded.data !== undefined;
  // What is on its way comes before what was loaded, and both are undefined until the first read
  // succeeds.
  const shown = sent ?? loaded.data;
  const items = shown ?? [];
  // All zeros for no lines. The bar therefore passes shown && total, so that a package not yet
  // read isn't given a total of 0.
  const { hardware, installation, subscription, total } = packageSummary(items);

  // change can be run on two different lists: the lines shown here, and those that
  // changePackageItems works from. So it must find its line by content, not by position, and leave
  // the list it is given unmodified.
  const store = (
    change: (items: readonly PackageItem[]) => readonly PackageItem[],
    next: Pick<WriteOptions<unknown>, 'ask' | 'back'>,
  ) =>
    write(
      () => {
        // If withItem or withChanged throws here, the next line isn't reached and nothing has been
        // sent.
        setSent(change(items));
        return changePackageItems(id, change);
      },
      {
        ...next,
        about: name,
        title: t('Packages'),
        refused: 'Update Error',
        // Needed after a refusal as well as a success: while sent is set, it hides whatever is
        // loaded.
        ended() {
          setSent(undefined);
          loaded.reloadQuietly();
        },
        // Puts the stored lines in place of the loaded ones without waiting for the quiet reload.
        done: (stored) => loaded.change(() => stored),
      },
    );
  // Matches by article id, so where an article stands in the package twice, both of its lines go.
  const remove = (item: PackageItem) =>
    store((all) => all.filter((other) => other.id !== item.id), {
      ask: {
        title: t('Remove'),
        text: `${nameOf(item)} — ${t('Remove this item from the package?')}`,
        accept: t('Remove'),
        danger: true,
      },
    });

  return (
    <ListPage
      title={name || t('Package')}
      subtitle={(count) => `${count} ${t(count > 1 ? 'items' : 'item')}`}
      bar={<StatBand items={[{ label: 'Total', value: fmtAmount(shown && total), color: COLORS.articles }]} />}
      figures={[
        { label: 'Hardware', value: fmtAmount(hardware), color: COLORS.hardware },
        { label: 'Installation', value: fmtAmount(installation), color: COLORS.installation },
        { label: 'Subscription', value: fmtAmount(subscription), color: COLORS.recurring },
      ]}
      of={{ ...loaded, data: shown }}
      renderCard={(item) => (
        <LineCard
          item={item}
          edits={mayEdit ? { onPress: () => setEdited(item), onRemove: () => remove(item) } : undefined}
          disabled={busy}
        />
      )}
      empty={
        <Empty glyph={GLYPHS.packages} title={t('Empty package')} subtitle={t('Add articles to build this offer.')} />
      }
      onAdd={mayEdit ? () => setAdds(true) : undefined}
      adding={busy}
    >
      {edited && (
        <LineEditor
          item={edited}
          busy={busy}
          onApply={(item) => store((all) => withChanged(all, edited, item), { back: () => setEdited(undefined) })}
          onClose={() => setEdited(undefined)}
        />
      )}
      {adds && (
        <AddItemPage
          // Without what is only on its way there.
          items={loaded.data ?? []}
          category={category}
          onCategory={setCategory}
          busy={busy}
          onAdd={(item) => store((all) => withItem(all, item), { back: () => setAdds(false) })}
          onClose={() => setAdds(false)}
        />
      )}
    </ListPage>
  );
}
