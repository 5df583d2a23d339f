/*
 * Lets the user choose a group or a contact and forwards the message text there. ForwardModal
 * holds the search, forwardTargets turns the store's groups and contacts into filtered rows, and a
 * pressed row hands its key back up to choose.
 */
import { useDeferredValue, useState } from 'react';

import { useT, type Translate } from '@/core/i18n';
import { finder } from '@/core/text/finder';
import { Icon } from '@/core/theme/icon';
import { ListRow, SearchField, Sheet, useTones } from '@/kit';

import { ContactAvatar, GroupAvatar } from '../shared/chat_avatar';
import { FoundList } from '../shared/found_list';
import { gkey, nameOf, type ChatContact, type ChatGroup, type ConversationKey } from '../chat/records';
import { sayIfUnsent } from '../chat/say_if_unsent';
import { forwardMessage } from '../chat/sending';
import { useChatSelector } from '../chat/store';

interface ForwardModalProps {
  /** The message as it was written; undefined while the sheet is closed. */
  content: string | undefined;
  onClose: () => void;
}

/** Sends a message on to one other conversation. */
export function ForwardModal({ content, onClose }: ForwardModalProps) {
  const t = useT();
  const [search, setSearch] = useState('');
  // When sayIfUnsent gives false, the sheet and the search stay, so another target can be tried.
  // After a success the search is emptied by hand, because this component outlives the closed
  // sheet. Empty content sends nothing and just closes.
  const choose = (key: ConversationKey) => {
    if (content && !sayIfUnsent(forwardMessage(content, key), t)) return;
    setSearch('');
    onClose();
  };
  return (
    <Sheet visible={content !== undefined} onClose={onClose} title={t('Forward to...')} scroll={false}>
      <SearchField value={search} onChange={setSearch} placeholder={t('Search...')} />
      <Targets search={search} onChoose={choose} />
    </Sheet>
  );
}

/**
 * One shape for both kinds of row; whether contact is set decides which avatar is drawn.
 */
interface Target {
  key: ConversationKey;
  name: string;
  sub: string;
  /** None for a group. */
  contact?: ChatContact;
}

/** Groups first; those whose name or second line holds what is searched. */
export function forwardTargets(
  groups: Readonly<Record<number, ChatGroup>>,
  contacts: Readonly<Record<ConversationKey, ChatContact>>,
  search: string,
  t: Translate,
): Target[] {
  const isFound = finder(search);
  // Groups come in ascending order of id, as whole-number keys do, and contacts in the order in
  // which they were added, since a key such as '9:0' is no whole number. The filter keeps this
  // order.
  const all = [
    ...Object.values(groups).map(({ id, name }) => ({ key: gkey(id), name, sub: t('Group') })),
    ...Object.values(contacts).map((contact) => ({
      key: contact.key,
      name: nameOf(contact),
      contact,
      // A user without a name of their own is called by their company's.
      sub: contact.username ? contact.cmpname : '',
    })),
  ];
  return all.filter(({ name, sub }) => isFound(name, sub));
}

function Targets({ search, onChoose }: { search: string; onChoose: (key: ConversationKey) => void }) {
  const t = useT();
  // Each selector returns an object that the store already holds. One that built a pair of both
  // would return a new object at each call.
  const groups = useChatSelector((state) => state.groups);
  const contacts = useChatSelector((state) => state.contacts);
  // The deferred search lets the field show a keystroke first; the list may be filtered a moment
  // later.
  return (
    <FoundList
      data={forwardTargets(groups, contacts, useDeferredValue(search), t)}
      none={t('Nothing to show')}
      renderItem={(target) => <TargetRow target={target} onChoose={onChoose} />}
    />
  );
}

function TargetRow({ target, onChoose }: { target: Target; onChoose: (key: ConversationKey) => void }) {
  const { tint } = useTones();
  const { key, name, sub, contact } = target;
  return (
    <ListRow
      title={name}
      subtitle={sub}
      left={contact ? <ContactAvatar contact={contact} size={40} /> : <GroupAvatar size={40} />}
      right={<Icon glyph="forward1" size={18} color={tint} />}
      leads={false}
      onPress={() => onChoose(key)}
    />
  );
}
