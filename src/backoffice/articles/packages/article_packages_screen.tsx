/*
 * Lists the packages that match the search and lets those who may administer create, copy, edit
 * and delete them. useRecords keeps the list, what is being edited and the course of a deletion,
 * while the calls and texts it needs are supplied here. Pressing a card opens the package's
 * content; editing the package itself is one of the row actions. PackageEditor is mounted only
 * while something is being edited, and is given the package to copy, if there is one.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useMayAdminister } from '@/core/session/rights';
import { useReloadOnFocus } from '@/core/state/poll';
import { useSearch } from '@/core/state/search';
import { Empty, fmtAmount, ListPage, nameOf, useRecords } from '@/kit';
import { DELETE, EDIT, type RowAction } from '@/kit/lists/swipe_row';
import { screenFav } from '@/kit/menu/favourites';

import { deletePackage, listPackages, type ArticlePackage } from '../../api/articles';
import { COLORS, GLYPHS } from '../look';
import { PackageCard } from './package_card';
import { PackageEditor } from './package_editor';

/** The commercial offers, which are made of articles. */
export function ArticlePackagesScreen({ navigation }: ScreenProps<'ArticlePackages'>) {
  const t = useT();
  const mayEdit = useMayAdminister();
  const { wanted, field: search } = useSearch();
  const { loaded, editing, add, presses, askToDelete } = useRecords({
    key: wanted,
    title: t('Packages'),
    question: t('Delete'),
    list: () => listPackages(wanted),
    // Asks without the search text, unlike list, so that a package outside the current matches is
    // found as well.
    reread: () => listPackages(),
    remove: deletePackage,
    called: nameOf,
    asks: (name) => `${name} — ${t('Delete this package?')}`,
    // Has a reason to give only for a package that is still there; otherwise it returns undefined
    // and adds no text.
    whyKept: (isKept) =>
      isKept ? { title: t('Packages'), text: t('This package is assigned to an account or a vehicle.') } : undefined,
  });
  useReloadOnFocus(loaded);
  /** What the new package that is being written is a copy of. */
  const [source, setSource] = useState<ArticlePackage>();
  // Every new package has to start through here. The source is set even when there is none, as a
  // plain add after a clone would otherwise begin as a copy of the earlier package.
  const begin = (from?: ArticlePackage) => {
    setSource(from);
    add();
  };
  // Both figures above the list are worked out from this, so they cover only what the search
  // found, and are 0 until the first answer.
  const packages = loaded.data ?? [];

  // Clone goes through begin and not straight to add, so that the source is set along with the new
  // record. The list is built only for those who may edit; others get an empty one.
  const actionsOn = (one: ArticlePackage): RowAction[] => [
    { ...EDIT, onPress: presses(one).onPress },
    { label: 'Clone¦make a copy', glyph: GLYPHS.clone, color: COLORS.packages, onPress: () => begin(one) },
    { ...DELETE, onPress: () => askToDelete(one) },
  ];

  return (
    <ListPage
      title={t('Packages')}
      favourite={screenFav('ArticlePackages', { label: 'Packages', glyph: GLYPHS.packages, color: COLORS.packages })}
      figures={[
        { label: 'Packages', value: packages.length, color: COLORS.packages },
        {
          label: 'Cumulated value',
          value: fmtAmount(packages.reduce((sum, { total }) => sum + total, 0)),
          color: COLORS.articles,
        },
      ]}
      of={loaded}
      placeholder={t('Search a package...')}
      search={search}
      renderCard={(one) => (
        <PackageCard
          one={one}
          onPress={() => navigation.navigate('ArticlePackageDetail', { id: one.id, name: one.name })}
          actions={mayEdit ? actionsOn(one) : []}
        />
      )}
      empty={
        <Empty
          searched={wanted}
          glyph={GLYPHS.packages}
          title={t('No package')}
          subtitle={t('Create a package to bundle articles into an offer.')}
        />
      }
      onAdd={mayEdit ? () => begin() : undefined}
    >
      {editing && <PackageEditor editing={editing} source={source} />}
    </ListPage>
  );
}
