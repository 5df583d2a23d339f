/*
 * Gives a group its info button, and a single contact two call buttons and a menu.
 * ConversationActions holds whether the menu is open; the menu's entries close it first and act
 * afterwards. Calls and the making of a group run through shared hooks that follow work under way.
 */
import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { whileCurrent } from '@/core/state/current';
import { useRunning } from '@/core/state/running';
import { useWrite } from '@/core/state/write';
import { IconButton, ListRow, Sheet } from '@/kit';

import { callManager } from '../calls/call_manager';
import { isGroupKey, nameOf, type ConversationKey } from '../chat/records';
import { peek } from '../chat/store';
import { makeGroupWith } from '../groups/make_group';
import { openGroup } from './title';

interface ConversationActionsProps {
  conversation: ConversationKey;
  onSearch: () => void;
}

/** The buttons of a conversation's header. */
export function ConversationActions({ conversation, onSearch }: ConversationActionsProps) {
  const [isOpen, setOpen] = useState(false);
  // The state above is unused for a group, but a hook may not stand behind this return.
  if (isGroupKey(conversation)) {
    return <IconButton glyph="info1" label="Group info" onPress={() => openGroup(conversation)} />;
  }
  return (
    <>
      <CallButtons conversation={conversation} />
      <IconButton glyph="dots-three-vertical" label="More" onPress={() => setOpen(true)} />
      <Menu visible={isOpen} onClose={() => setOpen(false)} conversation={conversation} onSearch={onSearch} />
    </>
  );
}

function CallButtons({ conversation }: { conversation: ConversationKey }) {
  const t = useT();
  // Until a call stands, a second press would only hear that another one is under way.
  const { running, run } = useRunning<string>(true);
  // Returns a press handler, so call(false) in the markup places no call by itself. Both kinds run
  // under the one key 'call'.
  const call = (withVideo: boolean) => () =>
    void run('call', async () => {
      // The contact is read at the press, without subscribing to the store. If it is not there,
      // the press ends without a word.
      const contact = peek().contacts[conversation];
      if (!contact) return;
      // Taken before the wait, so that a late refusal is not shown once current() no longer holds.
      const current = whileCurrent();
      const isPlaced = await callManager.startCall(contact.userid, contact.subuserid, nameOf(contact), withVideo);
      if (!isPlaced && current()) Alert.alert(t('Call'), t('Call not available'));
    });
  const isCalling = running.length > 0;
  return (
    <>
      <IconButton glyph="phone1" label="Voice call" onPress={call(false)} disabled={isCalling} />
      <IconButton glyph="video" label="Video call" onPress={call(true)} disabled={isCalling} />
    </>
  );
}

/** A window that closes gives the focus back to the button that opened it, and would take it from the search field. */
const WINDOW_GONE = 300;

interface MenuProps extends ConversationActionsProps {
  visible: boolean;
  onClose: () => void;
}

/**
 * What is left in sheet is visible and onClose, which go on to the Sheet as they are.
 */
function Menu({ conversation, onSearch, ...sheet }: MenuProps) {
  const t = useT();
  // Wraps an action so that the sheet is told to close before it runs. For the search the closing
  // comes at once and onSearch 300 ms later.
  const run = (action: () => void) => () => {
    sheet.onClose();
    action();
  };
  const { write } = useWrite();
  // Once the group is made, the user stays here and chooses whether to open it; the new id is the
  // route to it.
  const makeGroup = () =>
    write(() => makeGroupWith(conversation), {
      unreachable: MAY_EXIST,
      done: ({ id, name }) =>
        Alert.alert(t('New group'), name, [
          { text: t('Close'), style: 'cancel' },
          { text: t('Open it'), onPress: () => navigate('ChatConversation', { groupId: id }) },
        ]),
    });
  return (
    <Sheet {...sheet} title={t('More')} scroll={false}>
      <ListRow
        glyph="search"
        title={t('Search in conversation')}
        onPress={run(() => setTimeout(onSearch, WINDOW_GONE))}
      />
      <ListRow glyph="users1" title={t('New group with this contact')} onPress={run(makeGroup)} />
    </Sheet>
  );
}
