/*
 * Draws one line of the chat list, for a contact or a group alike, and opens its conversation at a
 * press. `isGroup` decides wherever the two differ: name, second line, avatar and route. What is
 * shown comes from the record in `row`; the store itself is read only at the press, when a person
 * not yet among the contacts goes through `ensureContact` before the screen changes.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { Badge, Text, useTones } from '@/kit';

import { ensureContact } from '../chat/directory';
import { nameOf } from '../chat/records';
import { peek } from '../chat/store';
import { ContactAvatar, GroupAvatar } from '../shared/chat_avatar';
import { isGroup, whenLabel, type ChatRow } from './rows';

/**
 * An unchanged conversation keeps its record, and the day is a plain text, so both compare
 * cheaply. A new day redraws the rows: a message of 15:07 then shows its date in place of the
 * time.
 */
interface ConversationRowProps {
  row: ChatRow;
  /** "YYYY-MM-DD" */
  today: string;
}

/** The list asks for all its rows anew whenever one changes; `memo` leaves out those whose record is the same. */
export const ConversationRow = memo(function ConversationRow({ row, today }: ConversationRowProps) {
  const t = useT();
  const { colors, fill } = useTones();
  const name = isGroup(row) ? row.name : nameOf(row);
  // Stands in for the last message where there is none: the number of members for a group, the
  // company for a contact, or nothing if the company is already shown as the name.
  const about = isGroup(row) ? `${row.memberCount} ${t('members')}` : row.cmpname === name ? '' : row.cmpname;
  const { unread } = row;
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => open(row)}
      style={({ pressed }) => [
        styles.row,
        { backgroundColor: pressed ? colors.surfaceSecondary : colors.surface, borderBottomColor: colors.divider },
      ]}
    >
      {isGroup(row) ? <GroupAvatar /> : <ContactAvatar contact={row} />}
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text numberOfLines={1} variant="large" weight={unread ? 'bold' : 'semibold'} style={styles.grow}>
            {name}
          </Text>
          <Text variant="note" tone={unread ? 'tint' : 'quiet'} weight={unread ? 'semibold' : undefined}>
            {whenLabel(row.lastDate, today)}
          </Text>
        </View>
        <View style={styles.line}>
          <Text numberOfLines={1} variant="small" tone={unread ? undefined : 'quiet'} style={styles.grow}>
            {row.lastMessage || about}
          </Text>
          <Badge count={unread} color={fill} />
        </View>
      </View>
    </Pressable>
  );
});

function open(row: ChatRow) {
  if (isGroup(row)) return navigate('ChatConversation', { groupId: row.id });
  const { key, userid, subuserid } = row;
  // Whom the directory has found is no contact yet.
  if (!peek().contacts[key]) ensureContact(row);
  // A person is addressed by two numbers, a group by `groupId` alone; the conversation screen goes
  // by whether `groupId` is there.
  navigate('ChatConversation', { userid, subuserid });
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 68,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 20 },
  grow: { flex: 1, minWidth: 0 },
});
