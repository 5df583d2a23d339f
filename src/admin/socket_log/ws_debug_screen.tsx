import { useT } from '@/core/i18n';
import { useStore } from '@/core/state/store';
import { Screen } from '@/kit';
import { EndList } from '@/kit/conversation/end_list';
import { DarkPage } from '@/kit/frame/dark_page';
import { FavoriteButton, makeFav } from '@/kit/menu/favourites';

import { Controls } from './controls';
import { LogRow } from './log_row';
import { useSocketLog } from './use_socket_log';

/** What goes over the application's realtime socket, line by line, and a way to say something there by hand. */
export function WsDebugScreen() {
  return (
    <DarkPage>
      <SocketConsole />
    </DarkPage>
  );
}

function SocketConsole() {
  const t = useT();
  const log = useSocketLog();
  const entries = useStore(log);
  return (
    <Screen
      title={t('WebSocket Diagnostics')}
      align="start"
      actions={<FavoriteButton fav={makeFav('WsDebug')} />}
      bar={<Controls log={log} entries={entries} />}
      scroll={false}
    >
      <EndList streams items={entries} renderItem={(entry) => <LogRow entry={entry} />} />
    </Screen>
  );
}
