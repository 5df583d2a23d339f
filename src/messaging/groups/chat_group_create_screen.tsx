import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useWrite } from '@/core/state/write';
import { FormField, List, SaveBar, Screen, SearchField, SectionTitle, Text, useAskBeforeLeaving } from '@/kit';
import { toggled } from '@/kit/lists/groups';

import type { ConversationKey } from '../chat/records';
import { useChatSelector } from '../chat/store';
import { ContactChoice } from './contact_row';
import { contactsNamed } from './contacts';
import { groupMaker } from './make_group';
import { useNoContact } from './no_contact';

/** Names a new group and chooses its first members. */
export function ChatGroupCreateScreen() {
  const t = useT();
  const contacts = useChatSelector((state) => state.contacts);
  const none = useNoContact();
  const [name, setName] = useState('');
  const [description, setDescription] = useState('');
  const [search, setSearch] = useState('');
  const wanted = useDeferredValue(search);
  const [chosen, setChosen] = useState<ReadonlySet<ConversationKey>>(new Set());
  const choose = (key: ConversationKey) => setChosen((last) => toggled(last, key));

  const [make] = useState(groupMaker);
  const [isMade, setMade] = useState(false);
  const { write, busy } = useWrite();
  const isChanged = Boolean(name.trim() || description.trim() || chosen.size);
  useAskBeforeLeaving(!isMade && isChanged, name.trim() || t('New group'), busy);
  const create = () => {
    if (!name.trim()) return Alert.alert(t('Group'), t('Group name is required'));
    if (!chosen.size) return Alert.alert(t('Group'), t('Select at least one member'));
    write(() => make({ name: name.trim(), description: description.trim(), members: [...chosen] }), {
      unreachable: MAY_EXIST,
      done: () => setMade(true),
      back: true,
    });
  };

  return (
    <Screen
      held={busy}
      title={t('New group')}
      scroll={false}
      footer={<SaveBar title={t('Create')} glyph="checkmark-circle" saving={busy} onPress={create} />}
    >
      <List
        data={contactsNamed(contacts, wanted)}
        keyOf={({ key }) => key}
        renderItem={(contact) => (
          <ContactChoice contact={contact} isChosen={chosen.has(contact.key)} onChoose={choose} />
        )}
        header={
          <>
            <View style={styles.fields}>
              <FormField value={name} onChange={setName} placeholder={t('Group name')} autoCapitalize="sentences" />
              <FormField
                value={description}
                onChange={setDescription}
                placeholder={t('Description (optional)')}
                autoCapitalize="sentences"
              />
              <SectionTitle title={`${t('Members')} (${chosen.size})`} />
            </View>
            <SearchField value={search} onChange={setSearch} placeholder={t('Search...')} />
          </>
        }
        empty={
          <Text tone="quiet" style={styles.none}>
            {none}
          </Text>
        }
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  fields: { padding: 16, paddingBottom: 4, gap: 12 },
  none: { textAlign: 'center', padding: 24 },
});
