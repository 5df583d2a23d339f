import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { TONES, useTones } from '@/kit';
import { Avatar } from '@/kit/widgets';

import { nameOf, type ChatContact } from '../chat/records';

const PALETTE = ['#3498db', TONES.darkGreen, '#f5b80c', '#c0392b', '#9b59b6', '#1abc9c', '#7c2d12'];
const GROUP = '#6366f1';
const SIZE = 44;

/** Everybody keeps the colour of their name. */
export function colorOf(name: string) {
  let hash = 0;
  for (let at = 0; at < name.length; at++) hash = (Math.imul(hash, 31) + name.charCodeAt(at)) | 0;
  return PALETTE[Math.abs(hash) % PALETTE.length];
}

interface ContactAvatarProps {
  contact: Pick<ChatContact, 'username' | 'cmpname' | 'userid' | 'online'>;
  size?: number;
}

export function ContactAvatar({ contact, size = SIZE }: ContactAvatarProps) {
  const name = nameOf(contact);
  return (
    <View aria-hidden={!contact.online}>
      <Avatar name={name} size={size} color={colorOf(name)} />
      {contact.online && <OnlineDot />}
    </View>
  );
}

function OnlineDot() {
  const t = useT();
  const { colors } = useTones();
  return <View role="img" aria-label={t('Online')} style={[styles.dot, { borderColor: colors.surface }]} />;
}

export function GroupAvatar({ size = SIZE }: { size?: number }) {
  return (
    <View style={[styles.group, { width: size, height: size, borderRadius: size / 2 }]}>
      <Icon glyph="users1" size={size / 2} color={TONES.white} />
    </View>
  );
}

const styles = StyleSheet.create({
  dot: {
    position: 'absolute',
    right: -1,
    bottom: -1,
    width: 14,
    height: 14,
    borderRadius: 7,
    borderWidth: 2,
    backgroundColor: TONES.darkGreen,
  },
  group: { alignItems: 'center', justifyContent: 'center', backgroundColor: GROUP },
});
