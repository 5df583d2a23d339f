import { useState } from 'react';

import type { ScreenProps } from '@/core/navigation/navigation';
import { Screen } from '@/kit';

import { gkey, keyOf, type ConversationKey } from '../chat/records';
import { Composer } from './composer';
import { ConversationActions } from './conversation_actions';
import { SearchBar, SearchResults } from './message_search';
import { Messages } from './messages';
import { useOnScreen } from './on_screen';
import { useConversationTitle } from './title';

/**
 * One route shows every conversation, and the press on a notification changes the one that is open. Nothing that was
 * begun in one may stand in the next: each is drawn anew.
 */
export function ChatConversationScreen({ route }: ScreenProps<'ChatConversation'>) {
  const key = keyFrom(route.params);
  return <Conversation key={key} conversation={key} />;
}

/** Addresses have texts for numbers, and may lack them. */
function keyFrom(params: ScreenProps<'ChatConversation'>['route']['params'] | undefined): ConversationKey {
  const { groupId, userid, subuserid } = { groupId: undefined, userid: 0, subuserid: 0, ...params };
  return groupId === undefined ? keyOf(Number(userid), Number(subuserid)) : gkey(Number(groupId));
}

function Conversation({ conversation }: { conversation: ConversationKey }) {
  useOnScreen(conversation);
  const title = useConversationTitle(conversation);
  const [isSearching, setSearching] = useState(false);
  return (
    <Screen
      {...title}
      align="start"
      scroll={false}
      actions={<ConversationActions conversation={conversation} onSearch={() => setSearching(true)} />}
      bar={isSearching && <SearchBar conversation={conversation} onClose={() => setSearching(false)} />}
      footer={<Composer conversation={conversation} />}
    >
      <Messages conversation={conversation} />
      {isSearching && <SearchResults />}
    </Screen>
  );
}
