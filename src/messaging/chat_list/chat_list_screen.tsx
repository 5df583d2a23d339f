import { useDeferredValue, useEffect } from 'react';

import { useT } from '@/core/i18n';
import { useLatestInView } from '@/core/navigation/in_view';
import type { ScreenProps } from '@/core/navigation/navigation';
import { wsManager } from '@/core/socket/socket';
import { useSearch } from '@/core/state/search';
import { today } from '@/core/time/days';
import { Empty, Failed, IconButton, List, Loading, OldNotice, Screen, SearchField } from '@/kit';

import { handshake } from '../chat/connection';
import { setSearch, SHORTEST_SEARCH } from '../chat/directory';
import { peek, useChatSelector, useChatState } from '../chat/store';
import { useConnection, useSessionEnd, useSignedIn } from '../chat/use_connection';
import { ConversationRow } from './conversation_row';
import { chatRows, keyOfRow } from './rows';

const wake = () => wsManager.wake();

/** All conversations, and everybody with whom one can begin. */
export function ChatListScreen({ navigation }: ScreenProps<'ChatList'>) {
  const t = useT();
  const { field, wanted } = useSearch();
  // Letters show at once; the list follows when there is time.
  const typed = useDeferredValue(field.value);
  const connection = useConnection();
  const ended = useSessionEnd(connection);
  const isSignedIn = useSignedIn();
  // Behind an open conversation the list need not follow every message, and in a burst of lines it is drawn in between.
  const { contacts, groups, searchResults } = useDeferredValue(useLatestInView(useChatState()));
  // Asked for at every drawing, so that a list that stays open sees midnight pass.
  const day = useChatSelector(today);
  const rows = chatRows({ contacts, groups, searchResults }, typed);

  useEffect(() => {
    if (Object.keys(peek().contacts).length === 0) handshake();
  }, []);
  // What was typed before the server could hear it is asked for once it can.
  useEffect(() => setSearch(wanted), [wanted, isSignedIn]);

  return (
    <Screen
      title={t('Chat')}
      scroll={false}
      actions={<IconButton glyph="user-add" label="New group" onPress={() => navigation.navigate('ChatGroupCreate')} />}
    >
      <SearchField {...field} placeholder={t('Search or start a conversation...')} />
      {connection === 'lost' && rows.length > 0 && <OldNotice failed={ended} onRetry={wake} />}
      <List
        // What is found begins at the top.
        key={typed.trim()}
        data={rows}
        keyOf={keyOfRow}
        renderItem={(row) => <ConversationRow row={row} today={day} />}
        empty={<NoRows connection={connection} ended={ended} typed={typed} />}
      />
    </Screen>
  );
}

const hasAny = () => Object.keys({ ...peek().contacts, ...peek().groups }).length > 0;

interface NoRowsProps {
  connection: ReturnType<typeof useConnection>;
  /** See `useSessionEnd`. */
  ended: unknown;
  typed: string;
}

function NoRows({ connection, ended, typed }: NoRowsProps) {
  const t = useT();
  if (connection === 'lost') return <Failed text={t('Cannot contact server.')} failed={ended} onRetry={wake} />;
  // Thousands of contacts take a slow phone a moment to draw.
  const isComing = connection === 'opening' || (!typed.trim() && (connection === 'reading' || hasAny()));
  if (isComing) return <Loading />;
  if (typed.trim().length >= SHORTEST_SEARCH) return <Empty glyph="search" title={t('No result.')} />;
  return <Empty glyph="bubbles" title={t('No conversation yet. Search a contact to start.')} />;
}
