import { useEffect, useState } from 'react';

import { useI18n } from '@/core/i18n';
import { report } from '@/core/report';
import { networkStatus } from '@/core/server/network_status';
import { fetchMenu, getCachedMenu, type ServerMenuEntry } from '@/core/server/menu_entries';
import { setCachedMenu } from '@/core/server/server_menu';
import { useAuth } from '@/core/session/session';
import { useKeyName, whileCurrent } from '@/core/state/current';

import { DEFAULT_MENU_SECTIONS, parseServerMenu, pluginsFromMenu, type MoreSection } from './more_rows';

interface Shown {
  /** The account and sub-user whose menu it is. */
  owner: string | null;
  sections: readonly MoreSection[];
  /** Undefined until a menu was read. */
  plugins?: ReadonlySet<string>;
}

const NEXT_TRY = 60_000;

/**
 * The account's menu in the user's language: the copy that the device kept at once, the server's as soon as it comes.
 * A request that failed is sent again after a minute, or when there is a network again.
 */
export function useServerMenu() {
  const { user } = useAuth();
  const { lang } = useI18n();
  const accountId = user?.accid ?? 0;
  const owner = useKeyName('menu');
  const [shown, setShown] = useState<Shown>();
  const [settled, setSettled] = useState<string>();
  const asked = `${owner} ${lang}`;

  useEffect(() => {
    if (!accountId) return;
    const isAccountCurrent = whileCurrent();
    let open = true;
    let fresh = false;
    let stopWaiting: (() => void) | undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const isCurrent = () => open && isAccountCurrent();

    const show = (menu: readonly ServerMenuEntry[]) => {
      setShown({ owner, sections: parseServerMenu(menu), plugins: pluginsFromMenu(menu) });
      setSettled(asked);
    };
    const showKept = async () => {
      const menu = await getCachedMenu(accountId, lang);
      if (menu && !fresh && isCurrent() && parseServerMenu(menu).length) show(menu);
    };
    const kept = showKept();

    const fetch = async () => {
      try {
        const menu = await fetchMenu(lang);
        if (!isCurrent()) return;
        fresh = true;
        show(menu);
        await setCachedMenu(accountId, lang, menu);
      } catch (failure) {
        report('menu', failure);
        await kept;
        if (!isCurrent()) return;
        // The menu that is on screen, even one in another language, is truer than the general one.
        setShown((last) =>
          last?.owner === owner && last.sections.length ? last : { owner, sections: DEFAULT_MENU_SECTIONS },
        );
        setSettled(asked);
        stopWaiting ??= networkStatus.subscribe((isConnected) => isConnected && !fresh && void fetch());
        clearTimeout(timer);
        timer = setTimeout(() => !fresh && void fetch(), NEXT_TRY);
      }
    };
    void fetch();

    return () => {
      open = false;
      stopWaiting?.();
      clearTimeout(timer);
    };
  }, [accountId, owner, lang, asked]);

  const mine = shown?.owner === owner ? shown : undefined;
  return { sections: mine?.sections ?? [], plugins: mine?.plugins, loading: settled !== asked };
}
