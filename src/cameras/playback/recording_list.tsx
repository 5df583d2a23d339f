/*
 * Lists the recordings of one channel and day as cards, below the day's figures and the stream's
 * address. The rows come from the loader's state, but the figures, the names and the text for an
 * empty day come from `recordings`, so both must describe the same day. A press is handed up with
 * its time and position, and which card is marked comes in from outside. With no rows, a button
 * offers to query the device.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { Icon } from '@/core/theme/icon';
import { Button, EmptyState, LoadedList, StatBand, Text, TONES, useTones } from '@/kit';

import { CAMERA_COLORS } from '../kit';
import { channelName } from './channel_bar';
import { figuresOf, type Recordings } from './recordings';
import type { Refresh } from './unit_requests';

interface RecordingListProps {
  /**
   * Without `change`, so this component can show the loaded times but can't alter them.
   */
  list: Omit<Loaded<readonly string[]>, 'change'>;
  recordings: Recordings;
  /** The position of the one that plays, or -1. */
  current: number;
  address?: string;
  refresh: Refresh;
  /**
   * Also called for the current card, which is labelled as a stop. The receiver has to tell the
   * two cases apart, for instance by comparing `index` with `current`.
   */
  onPress: (time: string, index: number) => void;
}

/** The figures and the address scroll away with the list: under a picture a small phone has little room left. */
export function RecordingList({ list, recordings, current, address, refresh, onPress }: RecordingListProps) {
  const t = useT();
  const { files, entries } = recordings;
  // Looked up by start time and not by position, since the entries may be fewer or in another
  // order: a sole entry for 08:01:00 names the card with that time, even if it is the second.
  // Where entries share a time, the last one's name shows.
  const names = new Map(entries.map((entry) => [entry.t, entry.f]));
  // Positions as keys can't clash when a start time occurs twice. A card may then pass to another
  // recording when the list shifts, which does no harm as long as cards hold no state. The figures
  // are left out for an empty list, where the range would read "undefined - undefined".
  return (
    <LoadedList
      of={list}
      keyOf={(_, position) => position}
      renderItem={(time, index) => (
        <RecordingCard
          time={time}
          index={index}
          name={names.get(time)}
          isCurrent={index === current}
          onPress={onPress}
        />
      )}
      header={
        <View style={styles.header}>
          {files.length > 0 && <StatBand items={figuresOf(files)} />}
          <AddressBox address={address} />
        </View>
      }
      empty={<NoRecording recordings={recordings} refresh={refresh} />}
      failure={t('Cannot contact server.')}
    />
  );
}

interface RecordingCardProps extends Pick<RecordingListProps, 'onPress'> {
  time: string;
  index: number;
  /**
   * Missing or empty where no name is held for that start time; the card then shows the time
   * alone.
   */
  name?: string;
  isCurrent: boolean;
}

function RecordingCard({ time, index, name, isCurrent, onPress }: RecordingCardProps) {
  const t = useT();
  const { colors, tint, quiet } = useTones(CAMERA_COLORS.accent);
  // The label gives a screen reader the action and the time, such as "Play 08:01:00", in place of
  // the texts inside.
  return (
    <Pressable
      role="button"
      accessibilityLabel={`${t(isCurrent ? 'Stop¦end it now' : 'Play')} ${time}`}
      onPress={() => onPress(time, index)}
      style={({ pressed }) => [
        styles.card,
        { backgroundColor: pressed ? colors.surfaceSecondary : colors.surface },
        { borderColor: isCurrent ? tint : colors.divider },
      ]}
    >
      <Icon name={isCurrent ? 'suspend' : 'Play'} size={22} color={isCurrent ? tint : quiet} />
      <View style={styles.texts}>
        <Text weight="bold" color={isCurrent ? tint : colors.text}>
          {time}
        </Text>
        {name ? (
          <Text numberOfLines={1} variant="note" tone="quiet">
            {name}
          </Text>
        ) : null}
      </View>
      {isCurrent && <View style={styles.dot} />}
    </Pressable>
  );
}

/** Stays open or closed from one recording to the next. */
function AddressBox({ address }: { address?: string }) {
  const [isOpen, setOpen] = useState(false);
  // This return comes after the hook, and the component stays mounted without an address. So the
  // choice to show it outlasts the gap between two streams.
  if (!address) return null;
  return (
    <View style={styles.box}>
      <Pressable role="button" aria-expanded={isOpen} onPress={() => setOpen(!isOpen)} style={styles.boxHead}>
        <Text variant="note" weight="bold" color={TONES.gray}>
          FLV URL
        </Text>
        <Icon name={isOpen ? 'eyes' : 'hides'} size={16} color={TONES.gray} />
      </Pressable>
      {isOpen && (
        <Text selectable numberOfLines={2} variant="note" tone="white" style={styles.address}>
          {address}
        </Text>
      )}
    </View>
  );
}

/**
 * The button has two separate flags, so it can be disabled without claiming that a synchronization
 * runs.
 */
function NoRecording({ recordings: { channel, day }, refresh }: Pick<RecordingListProps, 'recordings' | 'refresh'>) {
  const t = useT();
  return (
    <View style={styles.none}>
      <EmptyState
        glyph="playbacks"
        accent={TONES.gray}
        title={t('No recording')}
        subtitle={`CH${channel} (${channelName(channel, t)}) — ${day}`}
      />
      <Button
        title={t(refresh.syncing ? 'Synchronization...' : 'Query the device')}
        icon={<Icon name="filter2" size={16} color={TONES.white} />}
        accent={CAMERA_COLORS.accent}
        busy={refresh.syncing}
        disabled={refresh.disabled}
        onPress={refresh.handleRefresh}
      />
    </View>
  );
}

/**
 * In `texts`, `minWidth: 0` lets the column become narrower than a long file name, which is then
 * cut short instead of pushing the dot out.
 */
const styles = StyleSheet.create({
  header: { gap: 6, paddingBottom: 6 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    marginHorizontal: 12,
    marginBottom: 6,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderWidth: 1,
    borderRadius: 10,
  },
  texts: { flex: 1, minWidth: 0 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: CAMERA_COLORS.accent },
  box: { marginHorizontal: 12, paddingHorizontal: 12, borderRadius: 10, backgroundColor: '#1f2937' },
  boxHead: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: 44 },
  address: { paddingBottom: 10, fontFamily: 'monospace' },
  none: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
});
