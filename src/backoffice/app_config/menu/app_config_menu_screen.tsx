import { useT } from '@/core/i18n';
import { useMayRunPlatform } from '@/core/session/rights';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { EmptyState, OldNotice, StatBand, TONES } from '@/kit';
import type { MenuSection } from '@/kit/menu/menu_entry';
import { MenuScreen } from '@/kit/menu/menu_screen';

import { listConfigEntries } from '../../api/app_config';
import { CONFIG } from '../../kit';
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
  const figures = useLoad('figures', readFigures);
  useReloadOnFocus(figures);
  const { data, loading, failed, reload, reloadQuietly } = figures;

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
              { label: 'Settings', value: data?.total ?? '—', color: CONFIG.accent },
              { label: 'Categories', value: data?.categories ?? '—' },
              { label: 'Locked', value: data?.locked ?? '—', color: data?.locked ? TONES.darkRed : undefined },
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

async function readFigures() {
  const { rows, total } = await listConfigEntries({ limit: 1000 });
  return {
    total: total || rows.length,
    categories: new Set(rows.map(({ category }) => category)).size,
    locked: rows.filter(({ editable }) => !editable).length,
  };
}
