import { StatusBar } from 'react-native';

import { useInView } from '@/core/navigation/in_view';
import { useStore } from '@/core/state/store';
import { darkTheme, InDarkTheme } from '@/core/theme/theme';
import { useT } from '@/core/i18n';
import { Screen } from '@/kit';
import { EndList } from '@/kit/conversation/end_list';
import { FavoriteButton, screenFav } from '@/kit/menu/favourites';

import { Controls } from './controls';
import { LogRow } from './log_row';
import { useSocketLog } from './use_socket_log';

const FAVOURITE = screenFav('WsDebug', { label: 'WebSocket Debug', glyph: 'connection', color: '#0ea5e9' });

/** What goes over the application's realtime socket, line by line, and a way to say something there by hand. */
export function WsDebugScreen() {
  const inView = useInView();
  return (
    <InDarkTheme>
      {inView && <StatusBar barStyle="light-content" backgroundColor={darkTheme.colors.surface} />}
      <SocketConsole />
    </InDarkTheme>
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
      actions={<FavoriteButton fav={FAVOURITE} />}
      bar={<Controls log={log} entries={entries} />}
      scroll={false}
    >
      <EndList streams items={entries} renderItem={(entry) => <LogRow entry={entry} />} />
    </Screen>
  );
}
