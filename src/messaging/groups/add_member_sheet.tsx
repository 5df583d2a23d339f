import { useDeferredValue, useState } from 'react';
import { FlatList, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { SearchField, Sheet, Text } from '@/kit';

import { addMember } from '../chat/groups';
import type { ChatContact, ChatMember } from '../chat/records';
import { sayIfUnsent } from '../chat/say_if_unsent';
import { useChatSelector } from '../chat/store';
import { Candidate } from './contact_row';
import { candidates } from './contacts';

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
    if (!sayIfUnsent(addMember(groupId, userid, subuserid), t)) return;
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

function Candidates({ members, search, onAdd }: CandidatesProps) {
  const t = useT();
  const contacts = useChatSelector((state) => state.contacts);
  return (
    <FlatList
      data={candidates(contacts, members, useDeferredValue(search))}
      keyExtractor={({ key }) => key}
      keyboardShouldPersistTaps="handled"
      initialNumToRender={8}
      windowSize={5}
      style={styles.list}
      ListEmptyComponent={
        <Text tone="quiet" style={styles.none}>
          {t('No contact available.')}
        </Text>
      }
      renderItem={({ item }) => <Candidate contact={item} onAdd={onAdd} />}
    />
  );
}

const styles = StyleSheet.create({
  list: { height: 340, flexGrow: 0, flexShrink: 1 },
  none: { textAlign: 'center', padding: 24 },
});
