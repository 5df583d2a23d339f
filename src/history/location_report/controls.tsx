/*
 * Gives the user buttons to step, play, pause and change the speed of a shared `TracePlayer`. The
 * buttons only call the player; the position and the playing state come back through its stores,
 * so steps made by the timer and by hand show up in the same way. The counter turns the zero-based
 * index into a place: index 0 of 4000 with more to load reads 1/4000+, and without points it reads
 * 0/0.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { atLeast, IconButton, Text, TONES, UI_GLYPHS, useTones } from '@/kit';

import type { TracePlayer } from '../trace/player';

/**
 * Has to be a power of two, because the speed doubles from 1 and is compared for equality. With 10
 * it would go from 8 to 16 and never return to 1.
 */
const FASTEST = 16;

/** Steps through the points held, by hand or by itself. */
export function Controls({ player, count, hasMore }: { player: TracePlayer; count: number; hasMore: boolean }) {
  const t = useT();
  const { colors, ink } = useTones();
  // Kept for the label, while the player runs on a speed of its own. Both must be set together or
  // the button would show a speed that is not in use.
  const [speed, setSpeed] = useState(1);
  const index = useStore(player.index);
  const isPlaying = useStore(player.playing);

  // Neither step is limited here: at index 0 this one asks for -1, and the range is left to the
  // player.
  const stepPrev = () => player.drag(index - 1);
  const stepNext = () => player.drag(index + 1);
  const togglePlay = () => player.togglePlay();
  // Successive taps give 2, 4, 8, 16 and then 1 again. Playing is not interrupted by this.
  const cycleSpeed = () => {
    const next = speed === FASTEST ? 1 : speed * 2;
    setSpeed(next);
    player.setSpeed(next);
  };
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <IconButton
        glyph={UI_GLYPHS.back}
        size={16}
        label="Previous¦the one before"
        disabled={!count}
        onPress={stepPrev}
      />
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t(isPlaying ? 'Pause' : 'Play')}
        disabled={!count}
        onPress={togglePlay}
        style={({ pressed }) => [
          styles.play,
          { backgroundColor: isPlaying ? TONES.red : TONES.green },
          (pressed || !count) && styles.faint,
        ]}
      >
        <Icon name={isPlaying ? 'pause2' : 'play3'} size={18} color={TONES.white} />
      </Pressable>
      <IconButton glyph="arrow-right1" size={16} label="Next¦the one after" disabled={!count} onPress={stepNext} />
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${t('Speed')} ${speed}X`}
        onPress={cycleSpeed}
        style={({ pressed }) => [styles.speed, pressed && styles.faint]}
      >
        <View style={styles.badge}>
          <Text variant="small" weight="bold" color={ink(TONES.blue)}>
            {speed}X
          </Text>
        </View>
      </Pressable>
      <Text variant="small" tone="quiet" style={styles.counter}>
        {count ? index + 1 : 0}/{atLeast(count, hasMore)}
      </Text>
    </View>
  );
}

/**
 * The play and speed buttons keep a touch area at least 44 high, even though the badge drawn
 * inside the latter is smaller.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  play: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  faint: { opacity: 0.5 },
  speed: { minWidth: 52, minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  badge: { paddingHorizontal: 10, paddingVertical: 5, borderRadius: 8, backgroundColor: `${TONES.blue}20` },
  counter: { flex: 1, fontVariant: ['tabular-nums'], textAlign: 'right' },
});
