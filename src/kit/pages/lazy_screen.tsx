import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { RouteEntry, Screen } from '@/core/navigation/route_table';
import { report } from '@/core/report';
import { networkStatus } from '@/core/server/network_status';
import { useColors } from '@/core/theme/theme';
import { reloadPage } from '@/platform/page';

import { Look } from '../look/area_look';
import { Failed } from '../states/states';
import { FullWindowSpinner } from './full_window_spinner';

type AnyScreen = Screen<object>;

const loaded = new WeakMap<object, AnyScreen>();

/** Loads a route's module ahead, so that its first drawing already shows it. */
export async function loadScreen(entry: RouteEntry): Promise<AnyScreen> {
  const screen = await entry.load();
  // The navigator gives each screen the props of its own route, which the route's table was checked for.
  const Page = screen as AnyScreen;
  loaded.set(entry, Page);
  return Page;
}

/**
 * The component of a route. Its module is loaded when the route is first opened; when that fails, as on a bad network,
 * the user can ask again.
 */
export function lazyScreen(entry: RouteEntry): AnyScreen {
  /** How often it could not be had while there was a network. */
  let misses = 0;
  return function LazyScreen(props: object) {
    const [page, setPage] = useState<{ Page?: AnyScreen; failed?: boolean }>({ Page: loaded.get(entry) });
    const waiting = !page.Page && !page.failed;

    useEffect(() => {
      if (!waiting) return;
      let open = true;
      loadScreen(entry).then(
        (Page) => open && setPage({ Page }),
        (failure: unknown) => {
          report('screen', failure);
          if (networkStatus.isConnected) misses += 1;
          if (open) setPage({ failed: true });
        },
      );
      return () => {
        open = false;
      };
    }, [waiting]);

    if (page.Page)
      return (
        <Look value={entry.look}>
          <page.Page {...props} />
        </Look>
      );
    if (!page.failed) return <FullWindowSpinner />;
    // A new version on the server may have taken the file away that this one asks for.
    return <NotLoaded reload={misses > 1 ? reloadPage : undefined} onRetry={() => setPage({})} />;
  };
}

function NotLoaded({ reload, onRetry }: { reload?: () => void; onRetry: () => void }) {
  const t = useT();
  const retry = useEffectEvent(onRetry);
  useEffect(() => networkStatus.subscribe((isConnected) => isConnected && retry()), []);
  return (
    <View style={[styles.window, { backgroundColor: useColors().background }]}>
      <Failed text={t('This page could not be loaded')} retry={reload && 'Reload'} onRetry={reload ?? onRetry} />
    </View>
  );
}

const styles = StyleSheet.create({ window: { flex: 1 } });
