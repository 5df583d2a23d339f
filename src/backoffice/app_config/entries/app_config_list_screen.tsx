import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useMayRunPlatform } from '@/core/session/rights';
import { useLoad } from '@/core/state/load';
import { usePages } from '@/core/state/pages';
import { removeRecord } from '@/core/state/record_writes';
import { useSearch } from '@/core/state/search';
import { useWrite } from '@/core/state/write';
import { countOf, Empty, ListPage, TONES } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';

import {
  deleteConfigEntry,
  getConfigEntry,
  listConfigCategories,
  listConfigEntries,
  type ConfigEntry,
} from '../../api/app_config';
import { CONFIG } from '../../kit';
import { categoryLabel, categoryTitle, CONFIG_GLYPHS } from '../look';
import { EntryCard } from './entry_card';
import { EntryEditor } from './entry_editor';

const PAGE_SIZE = 500;

const isLeft = (key: string) => async () => (await getConfigEntry(key)) !== null;

/** The settings of one category, or of all. */
export function AppConfigListScreen({ route }: ScreenProps<'AppConfigList'>) {
  const { category } = route.params ?? {};
  const t = useT();
  const mayEdit = useMayRunPlatform();
  const { wanted: query, field: search } = useSearch();
  const entries = usePages(
    [category, query],
    ({ start, limit }) => listConfigEntries({ category, query, start, limit }),
    { size: PAGE_SIZE, keyOf: ({ config_key }) => config_key },
  );
  const categories = useLoad(mayEdit ? 'categories' : null, listConfigCategories);
  const { write } = useWrite({ parallel: true });
  const [opened, setOpened] = useState<{ entry?: ConfigEntry }>();

  const rows = entries.data ?? [];
  const locked = rows.filter(({ editable }) => !editable).length;
  const name = category ? categoryTitle(category, t) : t('All categories');

  const askToDelete = ({ config_key }: ConfigEntry) =>
    write(() => removeRecord(() => deleteConfigEntry(config_key), isLeft(config_key)), {
      ask: {
        title: t('Delete'),
        text: `${config_key} — ${t('Delete this setting?')}`,
        accept: t('Delete'),
        danger: true,
      },
      key: config_key,
      about: config_key,
      title: t('App Config'),
      refused: 'Failed',
      ended: entries.reloadQuietly,
      done: () => entries.change((all) => all.filter((one) => one.config_key !== config_key)),
    });

  return (
    <ListPage
      title={t('Settings')}
      subtitle={entries.data ? `${name} · ${rows.length}` : name}
      favourite={screenFav(
        'AppConfigList',
        { label: category ? categoryLabel(category) : 'Settings', glyph: CONFIG_GLYPHS.entry, color: CONFIG.accent },
        { category },
      )}
      figures={[
        { label: 'Settings', value: countOf(entries), apart: true, color: CONFIG.accent },
        { label: 'Locked', value: locked, color: locked ? TONES.darkRed : undefined },
        { label: 'Not set', value: rows.filter(({ config_value }) => !config_value.trim()).length },
      ]}
      of={entries}
      search={search}
      placeholder={t('Search a key, a value or a description...')}
      keyOf={({ config_key }) => config_key}
      renderCard={(entry) => (
        <EntryCard
          entry={entry}
          withCategory={!category}
          onEdit={mayEdit ? () => setOpened({ entry }) : undefined}
          onDelete={mayEdit && entry.editable ? () => askToDelete(entry) : undefined}
        />
      )}
      empty={
        <Empty
          glyph={CONFIG_GLYPHS.entry}
          title={t('No setting')}
          subtitle={t('No configuration entry matches this filter.')}
        />
      }
      onAdd={mayEdit ? () => setOpened({}) : undefined}
    >
      {opened && (
        <EntryEditor
          entry={opened.entry}
          category={category}
          categories={categories.data ?? []}
          onSent={() => {
            entries.reloadQuietly();
            categories.reloadQuietly();
          }}
          // Until the list has come again, or fails to, the entry would open as it was, and be saved back so.
          onStored={(entry) =>
            entries.change((all) => all.map((one) => (one.config_key === entry.config_key ? entry : one)))
          }
          onClose={() => setOpened(undefined)}
        />
      )}
    </ListPage>
  );
}
