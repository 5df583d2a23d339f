/*
 * Shows a drive's journal in two forms: a strip with its latest lines that opens on a tap, and a
 * full page with the whole list. Both read the session's entries through useLive, so a new entry
 * redraws whichever is mounted while its tab is in view. The entries arrive newest first and
 * nothing here sorts them again. Neither form knows whether the page is open: that is left to the
 * parent, which passes the callbacks.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Empty, List, OverlayScreen, Pill, Text, TONES, useTones } from '@/kit';

import type { DriveSession } from '../session/drive_session';
import type { DriveJournalEntry } from '../session/journal';
import { useLive } from './use_live';

/**
 * A cap and not a minimum: with two entries the strip has two lines, with ten it has the first
 * three, while its count still says ten.
 */
const NEWEST = 3;

/** The last things that happened, over the map. */
export function JournalStrip({ session, onOpen }: { session: DriveSession; onOpen: () => void }) {
  const t = useT();
  // Stays above the early return, because React needs the same hooks on each render, also on the
  // one that brings the first entry.
  const entries = useLive(session.journal.entries);
  if (!entries.length) return null;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${t('Journal')} (${entries.length})`}
      onPress={onOpen}
      style={({ pressed }) => [styles.strip, pressed && styles.pressed]}
    >
      <View style={styles.count}>
        <Text maxFontSizeMultiplier={1.2} variant="caption" weight="bold" tone="white">
          {entries.length} {t('events')}
        </Text>
        <Icon name="list" size={14} color={TONES.white} />
      </View>
      {entries.slice(0, NEWEST).map(({ id, color, time, msg }) => (
        <View key={id} style={styles.line}>
          <View style={[styles.dot, { backgroundColor: color }]} />
          <Text maxFontSizeMultiplier={1.2} variant="note" style={[styles.time, styles.faint]}>
            {time}
          </Text>
          <Text numberOfLines={1} maxFontSizeMultiplier={1.2} variant="caption" tone="white" style={styles.message}>
            {msg}
          </Text>
        </View>
      ))}
    </Pressable>
  );
}

/** All that happened on the drive, newest first. */
export function JournalPage({ session, onClose }: { session: DriveSession; onClose: () => void }) {
  const t = useT();
  const { ink } = useTones();
  // Title and list share this one reading, so the number in brackets agrees with the rows.
  const entries = useLive(session.journal.entries);
  return (
    <OverlayScreen
      title={`${t('Journal')} (${entries.length})`}
      sign={<Icon name="list" size={18} color={ink(TONES.green)} />}
      scroll={false}
      onClose={onClose}
    >
      <List
        data={entries}
        keyOf={({ id }) => id}
        renderItem={(entry) => <Entry entry={entry} />}
        empty={<Empty glyph="list" title={t('No event')} />}
      />
    </OverlayScreen>
  );
}

/**
 * Unlike a line of the strip, it names the entry's type in a pill and lets a long message wrap.
 */
function Entry({ entry }: { entry: DriveJournalEntry }) {
  const { colors } = useTones();
  const { color, time, type, msg } = entry;
  return (
    <View style={[styles.entry, { borderBottomColor: colors.divider }]}>
      <View style={styles.head}>
        <View style={[styles.dot, { backgroundColor: color }]} />
        <Text variant="caption" tone="quiet" style={styles.time}>
          {time}
        </Text>
        <Pill title={type} color={color} />
      </View>
      <Text variant="small">{msg}</Text>
    </View>
  );
}

/**
 * The tabular figures are of equal width, so changing times don't push the messages beside them.
 */
const styles = StyleSheet.create({
  strip: { gap: 3, paddingHorizontal: 10, paddingVertical: 8, borderRadius: 12, backgroundColor: '#000000b3' },
  pressed: { opacity: 0.7 },
  count: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 7 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  time: { fontVariant: ['tabular-nums'] },
  faint: { color: '#ffffffb3' },
  message: { flex: 1 },
  entry: { gap: 4, paddingHorizontal: 16, paddingVertical: 10, borderBottomWidth: StyleSheet.hairlineWidth },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
