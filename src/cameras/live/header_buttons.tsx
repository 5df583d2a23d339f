/*
 * Offers the switches that concern all streams at once: stopping or starting them, and choosing
 * between one camera and the grid. What is shown as chosen comes from the live view store, and
 * each press calls a method of the live streams, whose change to that store redraws the buttons.
 * With fewer than two channels the layout choice is left out.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { useStore } from '@/core/state/store';
import { IconButton, Text, TONES, useTones } from '@/kit';

import { CAMERA_COLORS } from '../kit';
import { gridOf, type LiveStreams } from './streams/live_streams';

export function HeaderButtons({ live, cables }: { live: LiveStreams; cables: readonly number[] }) {
  // `isOff` turns the first button around: while the streams are off it is a green start,
  // otherwise a red stop.
  const { layout, isOff } = useStore(live.view);
  return (
    <>
      <IconButton
        glyph={isOff ? 'Play' : 'suspend'}
        label={isOff ? 'Start the streams' : 'Stop the streams'}
        color={isOff ? CAMERA_COLORS.running : TONES.red}
        onPress={() => live.toggleStreams()}
      />
      {cables.length > 1 && (
        <View role="radiogroup" style={styles.layouts}>
          <LayoutButton label="One camera" count={1} chosen={layout === 'single'} onPress={() => live.select()} />
          <LayoutButton
            label="Grid"
            count={gridOf(cables).length}
            chosen={layout === 'grid'}
            onPress={() => live.startGrid()}
          />
        </View>
      )}
    </>
  );
}

interface LayoutButtonProps {
  label: TextKey;
  /**
   * Drawn as the button's whole face: 1 for the single picture, and for the grid the number of
   * channels that `gridOf` picks.
   */
  count: number;
  chosen: boolean;
  onPress: () => void;
}

/**
 * The label is for screen readers only. The touch area is 44 by 44 and its padding of 5 on each
 * side leaves a visible tile of 34 by 34, so shrinking the tile need not shrink the reach.
 */
function LayoutButton({ label, count, chosen, onPress }: LayoutButtonProps) {
  const t = useT();
  const { colors, fill } = useTones(CAMERA_COLORS.accent);
  return (
    <Pressable role="radio" aria-checked={chosen} accessibilityLabel={t(label)} onPress={onPress} style={styles.reach}>
      <View style={[styles.tile, { backgroundColor: chosen ? fill : colors.surfaceSecondary }]}>
        <Text maxFontSizeMultiplier={1.3} weight="bold" tone={chosen ? 'white' : 'quiet'}>
          {count}
        </Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  layouts: { flexDirection: 'row' },
  reach: { width: 44, height: 44, padding: 5 },
  tile: { flex: 1, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
});
