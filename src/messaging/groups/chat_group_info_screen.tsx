import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { navigate, type ScreenProps } from '@/core/navigation/navigation';
import { wsManager } from '@/core/socket/socket';
import { Icon } from '@/core/theme/icon';
import { Button, IconButton, List, ListRow, OldNotice, Screen, Text, UI_GLYPHS, useTones } from '@/kit';

import { GroupAvatar } from '../shared/chat_avatar';
import { deleteGroup, fetchMembers, leaveGroup, removeMember } from '../chat/groups';
import { keyOf, type ChatGroup, type ChatMember } from '../chat/records';
import { sayIfUnsent } from '../chat/say_if_unsent';
import { useChatSelector } from '../chat/store';
import { useConnection, useSessionEnd } from '../chat/use_connection';
import { AddMemberSheet } from './add_member_sheet';
import { GroupEditor } from './group_editor';
import { MemberRow, memberName } from './member_row';

const NOBODY: readonly ChatMember[] = [];

/** Who is in a group, and what the user may change in it. */
export function ChatGroupInfoScreen({ route, navigation }: ScreenProps<'ChatGroupInfo'>) {
  const groupId = Number(route.params.groupId);
  const t = useT();
  const group = useChatSelector(({ groups }) => groups[groupId]);
  const members = useChatSelector((state) => state.members[groupId]);
  const connection = useConnection();
  const ended = useSessionEnd(connection);
  const isConnected = connection === 'reading' || connection === 'ready';
  const [open, setOpen] = useState<'edit' | 'add'>();
  const close = () => setOpen(undefined);

  useEffect(() => {
    if (isConnected) fetchMembers(groupId);
  }, [groupId, isConnected]);

  const canManage = group?.role === 'owner' || group?.role === 'admin';
  const ask = (title: string, text: string, accept: string, onPress: () => void) =>
    Alert.alert(title, text, [
      { text: t('Cancel'), style: 'cancel' },
      { text: accept, style: 'destructive', onPress },
    ]);
  const remove = (member: ChatMember) =>
    ask(t('Remove member'), memberName(member), t('Remove'), () =>
      sayIfUnsent(removeMember(groupId, member.userid, member.subuserid), t),
    );
  /** The conversation below this screen is gone with the group. */
  const toList = () => {
    const { routes } = navigation.getState();
    if (routes.some(({ name }) => name === 'ChatList')) return navigation.popTo('ChatList');
    navigation.popToTop();
    navigate('ChatList');
  };
  const leave = () =>
    ask(t('Leave group'), t('You will no longer receive messages from this group.'), t('Leave'), () => {
      if (sayIfUnsent(leaveGroup(groupId), t)) toList();
    });
  const destroy = () =>
    ask(t('Delete group'), t('The group will be permanently deleted for everyone.'), t('Delete'), () => {
      if (sayIfUnsent(deleteGroup(groupId), t)) toList();
    });

  return (
    <Screen
      title={t('Group info')}
      scroll={false}
      actions={canManage && <IconButton glyph={UI_GLYPHS.edit} label="Edit group" onPress={() => setOpen('edit')} />}
    >
      {connection === 'lost' && <OldNotice failed={ended} onRetry={() => wsManager.wake()} />}
      <List
        data={members ?? NOBODY}
        keyOf={({ userid, subuserid }) => keyOf(userid, subuserid)}
        renderItem={(member) => (
          <MemberRow member={member} onRemove={canManage && member.role === 'member' ? remove : undefined} />
        )}
        header={
          <>
            <Head group={group} count={members?.length ?? group?.memberCount ?? 0} />
            {canManage && <AddRow onPress={() => setOpen('add')} />}
          </>
        }
        footer={<Ways isOwner={group?.role === 'owner'} onLeave={leave} onDelete={destroy} />}
      />
      <AddMemberSheet visible={open === 'add'} groupId={groupId} members={members ?? NOBODY} onClose={close} />
      {open === 'edit' && group && <GroupEditor group={group} onClose={close} />}
    </Screen>
  );
}

function Head({ group, count }: { group: ChatGroup | undefined; count: number }) {
  const t = useT();
  return (
    <View style={styles.head}>
      <GroupAvatar size={80} />
      <Text accessibilityRole="header" variant="headline" weight="bold" style={styles.centred}>
        {group?.name}
      </Text>
      {group?.description ? (
        <Text variant="small" tone="quiet" style={styles.centred}>
          {group.description}
        </Text>
      ) : null}
      <Text variant="caption" weight="semibold" tone="quiet" style={styles.count}>
        {`${count} ${t('members')}`}
      </Text>
    </View>
  );
}

function AddRow({ onPress }: { onPress: () => void }) {
  const t = useT();
  return <ListRow glyph="user-add" title={t('Add member')} onPress={onPress} />;
}

interface WaysProps {
  isOwner: boolean;
  onLeave: () => void;
  onDelete: () => void;
}

function Ways({ isOwner, onLeave, onDelete }: WaysProps) {
  const t = useT();
  const { error } = useTones();
  return (
    <View style={styles.ways}>
      <Button
        title={t('Leave group')}
        variant="secondary"
        icon={<Icon glyph="logout" size={16} color={error} />}
        onPress={onLeave}
      />
      {isOwner && (
        <Button
          title={t('Delete group')}
          variant="danger"
          icon={<Icon glyph="trash1" size={16} color="white" />}
          onPress={onDelete}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', padding: 20, gap: 6 },
  // A browser breaks a long word only then.
  centred: { textAlign: 'center', maxWidth: '100%' },
  count: { textTransform: 'uppercase', letterSpacing: 0.4 },
  ways: { padding: 16, gap: 10 },
});
