/*
 * Draws one radio button per fitted channel, as a bar under the page or as a column over a
 * full-window picture. Both forms read the selected channel from the shared view store and hand it
 * to the same button, which watches the stream of its own channel. A press goes back to the live
 * streams as a channel switch, and the changed view then marks another button as chosen.
 */
import { useSyncExternalStore } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { Text, TONES, useTones } from '@/kit';
import { useBottomInset } from '@/kit/frame/insets';

import { SHADE } from '../frame/overlays';
import { CAMERA_COLORS } from '../kit';
import { isLive } from './streams/channel_stream';
import type { LiveStreams } from './streams/live_streams';

interface ChannelsProps {
  live: LiveStreams;
  cables: readonly number[];
}

/** Every fitted channel, along the screen's lower edge. */
export function ChannelBar({ live, cables }: ChannelsProps) {
  const { colors } = useTones();
  const bottom = useBottomInset();
  // In the grid no button is marked: several channels are shown there, though `selected` still
  // holds one of them.
  const { selected, layout } = useStore(live.view);
  return (
    <View style={{ backgroundColor: colors.surface, paddingBottom: bottom }}>
      <ScrollView horizontal role="radiogroup" contentContainerStyle={styles.bar}>
        {cables.map((number) => (
          <ChannelButton key={number} live={live} number={number} chosen={layout === 'single' && number === selected} />
        ))}
      </ScrollView>
    </View>
  );
}

/** The same over a picture that has the whole window. */
export function ChannelColumn({ live, cables }: ChannelsProps) {
  // The layout is not asked here, because over the whole window a single channel is shown, even if
  // the layout in the store is still the grid.
  const { selected } = useStore(live.view);
  return (
    <ScrollView role="radiogroup" style={styles.edge} contentContainerStyle={styles.column}>
      {cables.map((number) => (
        <ChannelButton key={number} live={live} number={number} chosen={number === selected} overPicture />
      ))}
    </ScrollView>
  );
}

interface ChannelButtonProps {
  live: LiveStreams;
  number: number;
  chosen: boolean;
  /**
   * Switches the button from bordered to filled and leaves out the camera icon.
   */
  overPicture?: boolean;
}

function ChannelButton({ live, number, chosen, overPicture = false }: ChannelButtonProps) {
  const t = useT();
  const { colors, quiet, tint, fill } = useTones(CAMERA_COLORS.accent);
  const { stream } = live.channel(number);
  // The snapshot is a plain boolean, so React redraws the button only when the answer changes and
  // not for each tick of a start message. The status is tested as well because `isLive` is also
  // true for a stream that is still loading.
  const plays = useSyncExternalStore(stream.subscribe, () => stream.get().status === 'playing' && isLive(stream.get()));
  // Over a picture the chosen button is filled with the accent, so its text turns white; in the
  // bar the accent colours the border and the text instead. The playing dot is left out on the
  // chosen button over a picture.
  const ink = overPicture ? (chosen ? TONES.white : colors.drawerText) : chosen ? tint : quiet;
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      accessibilityLabel={plays ? `CH${number}, ${t('Live')}` : `CH${number}`}
      onPress={() => live.switchChannel(number)}
      style={({ pressed }) => [
        styles.button,
        overPicture
          ? { backgroundColor: chosen ? fill : SHADE }
          : [styles.inBar, { borderColor: chosen ? tint : colors.border }],
        pressed && styles.pressed,
      ]}
    >
      {!overPicture && <Icon name="camera" size={15} color={plays ? CAMERA_COLORS.running : ink} />}
      <Text maxFontSizeMultiplier={1.3} variant="caption" weight="bold" color={ink}>
        {`CH${number}`}
      </Text>
      {plays && !(overPicture && chosen) && <View style={styles.dot} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: { flexGrow: 1, justifyContent: 'center', gap: 6, padding: 8 },
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0 },
  column: { flexGrow: 1, justifyContent: 'center', gap: 6 },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    minWidth: 52,
    minHeight: 44,
    borderRadius: 10,
  },
  inBar: { flexGrow: 1, minWidth: 72, maxWidth: 140, borderWidth: 1.5 },
  pressed: { opacity: 0.6 },
  dot: {
    position: 'absolute',
    top: 5,
    right: 5,
    width: 6,
    height: 6,
    borderRadius: 3,
    backgroundColor: CAMERA_COLORS.running,
  },
});
