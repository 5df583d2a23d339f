/*
 * Plays a voice note and shows how far it has come. The button only switches `plays`; an effect
 * follows that state, starting the player and stopping it through its cleanup. The player's
 * callbacks bring back length and place in seconds, from which the bar and the time are drawn.
 */
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Text, useTones } from '@/kit';
import { playAudio } from '@/platform/audio_player';

import { fmtDuration } from '../chat/voice';

interface VoiceBubbleProps {
  url: string;
  /** It stands in a bubble of the user's own. */
  mine: boolean;
}

/** Plays a voice note, each time from its beginning. */
export function VoiceBubble({ url, mine }: VoiceBubbleProps) {
  const t = useT();
  const { tint, colors } = useTones();
  const [plays, setPlaying] = useState(false);
  // While this is 0 the time shown is the whole length. It keeps its value on a pause, until the
  // player reports a new place.
  const [position, setPosition] = useState(0);
  const [duration, setDuration] = useState(0);

  // What `playAudio` returns is the cleanup, so a pause, a new url and the unmounting of the
  // bubble all stop the sound in the same way.
  useEffect(() => {
    if (!plays) return;
    return playAudio(url, {
      onDuration: setDuration,
      onPosition: setPosition,
      onEnd: () => {
        setPlaying(false);
        setPosition(0);
      },
      onError: () => setPlaying(false),
    });
  }, [plays, url]);

  // Two hex digits for the opacity are added to this colour further down, so it has to be in the
  // form #rrggbb.
  const accent = mine ? TONES.white : tint;
  // 30 seconds of 75 fill 40 percent. An unknown length gives 0 and avoids a division by zero, and
  // a place beyond the reported length stops at 100.
  const share = duration > 0 ? Math.min(100, (position / duration) * 100) : 0;
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t(plays ? 'Pause' : 'Play')}
        hitSlop={5}
        onPress={() => setPlaying(!plays)}
        style={[styles.button, { backgroundColor: `${accent}22` }]}
      >
        <Icon glyph={plays ? 'pause1' : 'play3'} size={20} color={accent} />
      </Pressable>
      <View style={styles.progress}>
        <View style={[styles.bar, { backgroundColor: `${mine ? TONES.white : TONES.gray}55` }]}>
          <View style={[styles.bar, { width: `${share}%`, backgroundColor: accent }]} />
        </View>
        <Text variant="note" weight="semibold" color={mine ? TONES.white : colors.text}>
          {fmtDuration((position || duration) * 1000)}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minWidth: 170 },
  button: { width: 34, height: 34, borderRadius: 17, alignItems: 'center', justifyContent: 'center' },
  progress: { flex: 1, gap: 5 },
  bar: { height: 4, borderRadius: 2 },
});
