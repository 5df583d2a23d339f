import { useT } from '@/core/i18n';
import { openByName } from '@/core/navigation/navigation';
import { getMenu } from '@/core/server/server_menu';
import { useLoad } from '@/core/state/load';
import { Empty, Failed, Loading, Screen } from '@/kit';
import { MenuCard } from '@/kit/menu/menu_card';

import { PLUGIN_ROUTES, readPlugins, type PluginMenuItem } from './plugins';

/** The plug-ins that the platform has enabled for the account; those that this application does not serve are dimmed. */
export function PluginsMenuScreen() {
  const t = useT();
  const { data, loading, failed, reload } = useLoad('plugins', loadPlugins);
  const content = () => {
    if (data?.length) return <MenuCard rows={data.map(rowOf)} />;
    if (loading) return <Loading />;
    return failed ? (
      <Failed failed={failed} onRetry={reload} />
    ) : (
      <Empty glyph="mplugin" title={t('No plugin available')} />
    );
  };
  return <Screen title={t('Plugins')}>{content()}</Screen>;
}

const loadPlugins = async () => readPlugins(await getMenu());

function rowOf({ prg, label, ...item }: PluginMenuItem) {
  const route = PLUGIN_ROUTES.get(prg);
  return { ...item, title: label, onPress: route && (() => openByName(route)) };
}
