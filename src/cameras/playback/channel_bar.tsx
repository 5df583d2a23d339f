/*
 * Draws a row of radio buttons, one per channel, and gives channels their names. Channels with
 * recordings carry a dot and the others are faint. The parent holds the chosen value and hears of
 * a press through onChange.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Text, useTones } from '@/kit';

import { CAMERA_COLORS } from '../kit';

/**
 * Channel 1 is at index 0, so the order of the names is the order of the channels.
 */
const NAMES: readonly TextKey[] = ['Road', 'Cabin', 'Door', 'Rear'];
/**
 * Channels 5 to 9 are called CH5 to CH9; from 10 on channelName returns an empty text and leaves
 * it to the caller what to show.
 */
const LAST_NAMED = 9;

/** Empty for a channel that has none. */
export function channelName(channel: number, t: (text: string) => string) {
  const name = NAMES[channel - 1];
  if (name) return t(name);
  return channel <= LAST_NAMED ? `CH${channel}` : '';
}

interface ChannelBarProps {
  /**
   * The numbers serve as React keys too, so none may occur twice.
   */
  channels: readonly number[];
  /** Those that have recordings. */
  recorded: readonly number[];
  value: number;
  onChange: (channel: number) => void;
}

/** The channels share the row; more of them than a finger can tell apart make it scroll. */
export function ChannelBar({ channels, recorded, value, onChange }: ChannelBarProps) {
  const t = useT();
  const { colors, tint, quiet } = useTones(CAMERA_COLORS.accent);
  return (
    <View>
      <ScrollView
        horizontal
        role="radiogroup"
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.row}
      >
        {channels.map((channel) => {
          const isChosen = channel === value;
          // Affects look and label alone: a channel without recordings can still be pressed.
          const hasRecordings = recorded.includes(channel);
          // Fills in for the empty name, so channel 12 shows CH12 and not a blank second line.
          const name = channelName(channel, t) || `CH${channel}`;
          return (
            <Pressable
              key={channel}
              role="radio"
              accessibilityLabel={`CH${channel} ${name}${hasRecordings ? '' : `, ${t('No recording')}`}`}
              aria-checked={isChosen}
              onPress={() => onChange(channel)}
              style={({ pressed }) => [
                styles.button,
                { backgroundColor: colors.surface, borderColor: isChosen ? tint : colors.border },
                (pressed || !hasRecordings) && styles.faint,
              ]}
            >
              <Text variant="small" weight="bold" color={isChosen ? tint : colors.text}>{`CH${channel}`}</Text>
              <Text numberOfLines={1} variant="tiny" color={isChosen ? tint : quiet}>
                {name}
              </Text>
              {hasRecordings && <View style={styles.dot} />}
            </Pressable>
          );
        })}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 1, gap: 6, paddingHorizontal: 12, paddingVertical: 6 },
  button: {
    flexGrow: 1,
    width: 52,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: 10,
  },
  faint: { opacity: 0.5 },
  dot: {
    position: 'absolute',
    top: 4,
    right: 4,
    width: 6,
    height: 6,
    borderRadius: 3,
    backgroundColor: CAMERA_COLORS.running,
  },
});
