import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { IconButton, ListRow, Pill, TONES, UI_GLYPHS, useTones } from '@/kit';

import { ContactAvatar } from '../shared/chat_avatar';
import { nameOf, type ChatMember } from '../chat/records';

const asContact = ({ displayName, company, userid, online }: ChatMember) => ({
  username: displayName,
  cmpname: company,
  userid,
  online,
});
export const memberName = (member: ChatMember) => nameOf(asContact(member));

interface MemberRowProps {
  member: ChatMember;
  /** Left out where they can't be removed. */
  onRemove?: (member: ChatMember) => void;
}

export function MemberRow({ member, onRemove }: MemberRowProps) {
  const t = useT();
  const { error } = useTones();
  const { role, company } = member;
  const name = memberName(member);
  return (
    <ListRow
      title={name}
      subtitle={company === name ? '' : company}
      left={<ContactAvatar contact={asContact(member)} size={40} />}
      right={
        <View style={styles.right}>
          {role !== 'member' && (
            <Pill
              title={t(role === 'owner' ? 'Owner' : 'Admin').toUpperCase()}
              color={role === 'owner' ? TONES.amber : TONES.blue}
              small
            />
          )}
          {onRemove && (
            <IconButton
              glyph={UI_GLYPHS.del}
              name={`${t('Remove')}: ${name}`}
              size={18}
              color={error}
              onPress={() => onRemove(member)}
            />
          )}
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({ right: { flexDirection: 'row', alignItems: 'center' } });
