import { useMemo, useRef } from 'react';
import { Pressable, StyleSheet, View, type GestureResponderEvent, type ViewStyle } from 'react-native';

import { fill, useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Text, TONES, useTones } from '@/kit';

import { CAMERA_COLORS } from '../kit';
import { DAY_MINUTES, findClosestFile, segmentsOf, timeToMinutes } from './timeline';

interface TimelineBarProps {
  files: readonly string[];
  selectedTime?: string;
  playingTime?: string;
  /** Of the whole, with the bar's margins. */
  width: number;
  /** At the touch, and again and again while the finger slides. */
  onTimeSelect: (time: string, index: number) => void;
  /** The finger has left the bar. */
  onRelease: () => void;
  /** Makes the picked time a button. */
  onPlay?: () => void;
}

const MARGIN = 12;
const HOURS = ['00', '03', '06', '09', '12', '15', '18', '21'];
const LEAST_MOVE = 4;
/** A browser would otherwise take a slide for scrolling, or for marking the hours. */
const OWN_TOUCHES = { userSelect: 'none', touchAction: 'none' } as ViewStyle;
const STEPS = [{ name: 'increment' }, { name: 'decrement' }];

/** A day as a bar of 24 hours: where there are recordings, what plays and what is picked. */
export function TimelineBar(props: TimelineBarProps) {
  const { files, selectedTime, playingTime, width, onTimeSelect, onRelease, onPlay } = props;
  const t = useT();
  const barWidth = width - 2 * MARGIN;
  // Read once for a list, not at each move of the cursor.
  const starts = useMemo(() => files.map(timeToMinutes), [files]);
  const touch = useRef({ barAt: 0, picked: 0 });
  const xOf = (time: string) => (timeToMinutes(time) / DAY_MINUTES) * barWidth || 0;

  const select = (index: number) => {
    const time = files[index];
    if (time !== undefined) onTimeSelect(time, index);
  };
  const pick = (x: number) => {
    touch.current.picked = x;
    select(findClosestFile(starts, x, barWidth));
  };
  const begin = ({ nativeEvent: { pageX, locationX } }: GestureResponderEvent) => {
    // Android measures a later `locationX` from whichever view then lies under the finger.
    touch.current.barAt = pageX - locationX + MARGIN;
    pick(locationX - MARGIN);
  };
  const move = ({ nativeEvent }: GestureResponderEvent) => {
    const x = nativeEvent.pageX - touch.current.barAt;
    if (Math.abs(x - touch.current.picked) > LEAST_MOVE) pick(x);
  };

  return (
    <View>
      <View
        accessible
        role="slider"
        accessibilityLabel={t('Timeline')}
        aria-valuemin={0}
        aria-valuemax={DAY_MINUTES}
        aria-valuenow={Math.floor(timeToMinutes(selectedTime ?? '')) || 0}
        aria-valuetext={selectedTime}
        accessibilityActions={STEPS}
        onAccessibilityAction={({ nativeEvent }) =>
          select(files.indexOf(selectedTime ?? '') + (nativeEvent.actionName === 'increment' ? 1 : -1))
        }
        style={[styles.reach, OWN_TOUCHES]}
        onStartShouldSetResponder={() => true}
        onResponderTerminationRequest={() => false}
        onResponderGrant={begin}
        onResponderMove={move}
        onResponderRelease={onRelease}
      >
        <View style={styles.drawing}>
          <Hours width={barWidth} />
          <View style={styles.bar}>
            <Segments starts={starts} width={barWidth} />
            {playingTime ? <View style={[styles.playing, { left: xOf(playingTime) }]} /> : null}
          </View>
          {selectedTime ? <View style={[styles.cursor, { left: xOf(selectedTime) - 6 }]} /> : null}
        </View>
      </View>
      {selectedTime ? <Picked time={selectedTime} onPlay={onPlay} /> : null}
    </View>
  );
}

function Hours({ width }: { width: number }) {
  return HOURS.map((hour) => (
    <Text
      key={hour}
      variant="tiny"
      tone="quiet"
      maxFontSizeMultiplier={1.2}
      style={[styles.hour, { left: (Number(hour) / 24) * width - 8 }]}
    >
      {hour}
    </Text>
  ));
}

function Segments({ starts, width }: { starts: readonly number[]; width: number }) {
  const scale = width / DAY_MINUTES;
  return segmentsOf(starts).map(({ start, end }) => (
    <View key={start} style={[styles.segment, { left: start * scale, width: Math.max(2, (end - start) * scale) }]} />
  ));
}

function Picked({ time, onPlay }: { time: string; onPlay?: () => void }) {
  const t = useT();
  const { tint } = useTones(CAMERA_COLORS.accent);
  return (
    <Pressable
      role="button"
      accessibilityLabel={fill(t('Play from {0}'), time)}
      disabled={!onPlay}
      onPress={onPlay}
      style={({ pressed }) => [styles.picked, pressed && styles.pressed]}
    >
      {onPlay && <Icon name="play3" size={13} color={tint} />}
      <Text weight="bold" color={tint} style={styles.time}>
        {time}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  reach: { paddingHorizontal: MARGIN, paddingVertical: 4 },
  // Only the whole takes touches, so that they are measured from its edge.
  drawing: { paddingTop: 16, pointerEvents: 'none' },
  hour: { position: 'absolute', top: 0, width: 16, textAlign: 'center' },
  bar: { height: 28, borderRadius: 4, overflow: 'hidden', backgroundColor: '#374151' },
  segment: { position: 'absolute', top: 0, bottom: 0, borderRadius: 2, backgroundColor: CAMERA_COLORS.accent },
  playing: { position: 'absolute', top: 0, bottom: 0, width: 2, backgroundColor: TONES.red },
  cursor: {
    position: 'absolute',
    top: 14,
    width: 12,
    height: 32,
    borderRadius: 6,
    borderWidth: 2,
    borderColor: CAMERA_COLORS.accent,
    backgroundColor: TONES.white,
  },
  picked: {
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: 16,
  },
  pressed: { opacity: 0.6 },
  time: { fontVariant: ['tabular-nums'] },
});
