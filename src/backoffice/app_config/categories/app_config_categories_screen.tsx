import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { finder } from '@/core/text/finder';
import { atLeast, Chevron, Empty, ListPage, RecordCard, TONES } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';

import { CONFIG_PAGES, listConfigEntries } from '../../api/app_config';
import { CONFIG } from '../../kit';
import { categoryLook, categoryTitle, CONFIG_GLYPHS } from '../look';
import { groupByCategory } from './groups';

const TITLE = 'Configuration categories';
const FAVOURITE = screenFav('AppConfigCategories', {
  label: TITLE,
  glyph: CONFIG_GLYPHS.categories,
  color: CONFIG.accent,
});

export function AppConfigCategoriesScreen({ navigation }: ScreenProps<'AppConfigCategories'>) {
  const t = useT();
  const loaded = usePages('categories', listConfigEntries, CONFIG_PAGES);
  useReloadOnFocus(loaded);
  const [search, setSearch] = useState('');

  const entries = loaded.data ?? [];
  const locked = entries.filter(({ editable }) => !editable).length;
  const isFound = finder(search);
  const groups = groupByCategory(entries).filter(({ category }) => isFound(category));

  return (
    <ListPage
      title={t(TITLE)}
      favourite={FAVOURITE}
      figures={[
        { label: 'Categories', value: groups.length, color: CONFIG.accent },
        { label: 'Settings', value: entries.length },
        { label: 'Locked', value: locked, color: locked ? TONES.darkRed : undefined },
      ]}
      of={{ ...loaded, data: loaded.data && groups }}
      search={{ value: search, onChange: setSearch }}
      placeholder={t('Search a category...')}
      keyOf={({ category }) => category}
      renderCard={(group) => {
        const look = categoryLook(group.category);
        return (
          <RecordCard
            title={categoryTitle(group.category, t)}
            subtitle={group.locked ? `${group.locked} ${t('locked')}` : t('All entries editable')}
            sign={look}
            pill={{ title: String(atLeast(group.entries, loaded.hasMore)), color: look.color }}
            marks={<Chevron size={13} />}
            onPress={() => navigation.navigate('AppConfigList', { category: group.category })}
          />
        );
      }}
      empty={
        <Empty
          searched={search.trim()}
          glyph={CONFIG_GLYPHS.categories}
          title={t('No category')}
          subtitle={t('Seed the default configuration to populate the table.')}
        />
      }
    />
  );
}
