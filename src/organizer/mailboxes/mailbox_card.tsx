/*
 * Draws one mailbox as a card that opens on a press and offers deletion as its swipe action. It
 * shows the login and server, the folder with the time of the last check, and the last error if
 * there is one.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { CardText, fmtDateTime, nameOf, Pill, Text, TONES, UI_GLYPHS, useTones } from '@/kit';
import { DELETE } from '@/kit/lists/swipe_row';
import { SwipeCard } from '@/kit/records/swipe_card';

import type { OrganizerMailbox } from '../api/work_mail';
import { priorityMeta } from '../shared/work_looks';

interface MailboxCardProps {
  box: OrganizerMailbox;
  onPress: () => void;
  onDelete: () => void;
}

export function MailboxCard({ box, onPress, onDelete }: MailboxCardProps) {
  const t = useT();
  const { error } = useTones();
  const { username, imap_host, imap_port, imap_ssl, folder, active, last_check, last_error } = box;
  // One colour serves sign and pill, so the two cannot disagree about whether the mailbox is
  // active.
  const color = active ? TONES.green : TONES.gray;
  // The priority that tasks made from this mail start with, not a rank of the mailbox itself.
  const priority = priorityMeta(box.def_priority);
  // With port 993 the first line ends in ":993 · SSL" if imap_ssl is set, otherwise in ":993".
  return (
    <SwipeCard
      title={nameOf(box)}
      sign={{ glyph: 'mail', color }}
      pill={{ title: t(active ? 'Active' : 'Disabled'), color, filled: active }}
      onPress={onPress}
      actions={[{ ...DELETE, onPress: onDelete }]}
    >
      <CardText lines={1}>{`${username}@${imap_host}:${imap_port}${imap_ssl ? ' · SSL' : ''}`}</CardText>
      <View style={styles.line}>
        <View style={styles.check}>
          <CardText lines={2}>{`${folder} · ${t('Last check')} ${fmtDateTime(last_check)}`}</CardText>
        </View>
        <Pill title={t(priority.label)} color={priority.color} />
      </View>
      {last_error ? (
        <Text numberOfLines={2} variant="caption" tone="error">
          <Icon glyph={UI_GLYPHS.warning} size={12} color={error} /> {last_error}
        </Text>
      ) : null}
    </SwipeCard>
  );
}

/**
 * With minWidth 0 a long folder name is wrapped or cut and does not push the priority pill out of
 * the card.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  check: { flex: 1, minWidth: 0 },
});
