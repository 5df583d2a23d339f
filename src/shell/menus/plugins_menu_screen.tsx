import { ask } from '@/core/ask';
import { useLoad } from '@/core/current';
import { useT } from '@/core/i18n';
import { record, rows } from '@/core/read';
import { accepted } from '@/core/replies';

import { Empty, Failed, Loading, Screen } from '../kit';
import { openByName } from '../navigation';
import { MenuCard } from './menu_card';
import { PLUGIN_ROUTES, readPlugins, type PluginMenuItem } from './plugins';

/** The plug-ins that the platform has enabled for the account; those that this application does not serve are dimmed. */
export function PluginsMenuScreen() {
  const t = useT();
  const { data, loading, failed, reload } = useLoad('plugins', loadPlugins);
  const content = () => {
    if (data?.length) return <MenuCard rows={data.map(rowOf)} />;
    if (loading) return <Loading />;
    return failed ? <Failed onRetry={reload} /> : <Empty glyph={59676} title={t('No plugin available')} />;
  };
  return <Screen title={t('Plugins')}>{content()}</Screen>;
}

async function loadPlugins() {
  return readPlugins(rows(record(accepted(await ask({ sys: 'GetMenu' }))).menu));
}

function rowOf({ prg, ...item }: PluginMenuItem) {
  const route = PLUGIN_ROUTES.get(prg);
  return { ...item, onPress: route && (() => openByName(route)) };
}
