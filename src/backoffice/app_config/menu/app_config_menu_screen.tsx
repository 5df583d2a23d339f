import { useT } from '@/core/i18n';
import { useMayRunPlatform } from '@/core/session/rights';
import { usePages } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { atLeast, countOf, EmptyState, OldNotice, StatBand, TONES } from '@/kit';
import type { MenuSection } from '@/kit/menu/menu_entry';
import { MenuScreen } from '@/kit/menu/menu_screen';

import { CONFIG_PAGES, listConfigEntries } from '../../api/app_config';
import { CONFIG } from '../../kit';
import { groupByCategory } from '../categories/groups';
import { CONFIG_GLYPHS } from '../look';
import { Maintenance } from './maintenance';

const SECTIONS: readonly MenuSection[] = [
  {
    items: [
      {
        label: 'Configuration categories',
        desc: 'Browse the settings by category',
        glyph: CONFIG_GLYPHS.categories,
        screen: 'AppConfigCategories',
      },
      {
        label: 'All settings',
        desc: 'Full key/value table with search',
        glyph: CONFIG_GLYPHS.entry,
        color: '#0ea5e9',
        screen: 'AppConfigList',
      },
    ],
  },
];

/** How many settings the platform's services have, and the ways into them. */
export function AppConfigMenuScreen() {
  const t = useT();
  const mayEdit = useMayRunPlatform();
  const entries = usePages('entries', listConfigEntries, CONFIG_PAGES);
  useReloadOnFocus(entries);
  const { data, hasMore, loading, failed, reload, reloadQuietly } = entries;
  const locked = data?.filter(({ editable }) => !editable).length;

  return (
    <MenuScreen
      title="App Config"
      subtitle={t('Application Configuration')}
      favourite="AppConfigMenu"
      sections={SECTIONS}
      bar={
        <>
          <StatBand
            items={[
              { label: 'Settings', value: countOf(entries), color: CONFIG.accent },
              { label: 'Categories', value: data ? atLeast(groupByCategory(data).length, hasMore) : '—' },
              { label: 'Locked', value: atLeast(locked ?? '—', hasMore), color: locked ? TONES.darkRed : undefined },
            ]}
          />
          {failed && !loading ? <OldNotice failed={failed} onRetry={reload} /> : null}
        </>
      }
      onRefresh={reload}
      refreshing={loading}
    >
      {mayEdit ? (
        <Maintenance onChanged={reloadQuietly} />
      ) : (
        <EmptyState
          glyph={CONFIG_GLYPHS.locked}
          title={t('Read-only access')}
          subtitle={t('Only the main account can change the application configuration.')}
        />
      )}
    </MenuScreen>
  );
}
