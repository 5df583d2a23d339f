/*
 * Lets the user search the contacts and add one of them to a group. The sheet holds the search
 * text and sends the request, while the list below the field works out whom to offer and reports
 * the one chosen.
 */
import { useDeferredValue, useState } from 'react';

import { useT } from '@/core/i18n';
import { SearchField, Sheet } from '@/kit';

import { addMember } from '../chat/groups';
import type { ChatContact, ChatMember } from '../chat/records';
import { sayIfUnsent } from '../chat/say_if_unsent';
import { useChatSelector } from '../chat/store';
import { FoundList } from '../shared/found_list';
import { Candidate } from './contact_row';
import { candidates } from './contacts';
import { useNoContact } from './no_contact';

interface AddMemberSheetProps {
  visible: boolean;
  groupId: number;
  members: readonly ChatMember[];
  onClose: () => void;
}

export function AddMemberSheet({ visible, groupId, members, onClose }: AddMemberSheetProps) {
  const t = useT();
  const [search, setSearch] = useState('');
  const add = ({ userid, subuserid }: ChatContact) => {
    // If the request could not be sent, the sheet stays open with its search, so the user can try
    // again.
    if (!sayIfUnsent(addMember(groupId, userid, subuserid), t)) return;
    // The sheet can stay mounted while it is not visible, so the text is emptied here for the next
    // time.
    setSearch('');
    onClose();
  };
  return (
    <Sheet visible={visible} onClose={onClose} title={t('Add member')} scroll={false}>
      <SearchField value={search} onChange={setSearch} placeholder={t('Search...')} />
      <Candidates members={members} search={search} onAdd={add} />
    </Sheet>
  );
}

interface CandidatesProps {
  members: readonly ChatMember[];
  search: string;
  onAdd: (contact: ChatContact) => void;
}

/**
 * The search text is deferred, so typing stays quick: React may first draw the field with the new
 * letter and the list with the old text, and work out the new list afterwards.
 */
function Candidates({ members, search, onAdd }: CandidatesProps) {
  const none = useNoContact();
  const contacts = useChatSelector((state) => state.contacts);
  return (
    <FoundList
      data={candidates(contacts, members, useDeferredValue(search))}
      none={none}
      renderItem={(contact) => <Candidate contact={contact} onAdd={onAdd} />}
    />
  );
}
