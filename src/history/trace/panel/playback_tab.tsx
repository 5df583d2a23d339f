import { Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import type { PlaybackPoint } from '@/fleet/api/history';
import { FormattedLoc } from '@/fleet/shared/formatted_loc';
import { getSpeedColor } from '@/fleet/shared/speed_color';
import { SpeedLimit } from '@/fleet/shared/speed_limit';
import { useTones } from '@/kit';
import { Slider } from '@/platform/slider';

import { nextSpeed, type PlayerSpeed, type TracePlayer } from '../player';

interface PlaybackTabProps {
  points: readonly PlaybackPoint[];
  player: TracePlayer;
  speed: PlayerSpeed;
  onSpeed: (speed: PlayerSpeed) => void;
}

export function PlaybackTab({ points, player, speed, onSpeed }: PlaybackTabProps) {
  const t = useT();
  const { colors, quiet, fill, tint } = useTones();
  const { fontScale } = useWindowDimensions();
  const index = useStore(player.index);
  const isPlaying = useStore(player.playing);
  const point = points[index];
  const color = getSpeedColor(point?.spe ?? 0, point?.lim ?? 0, 1);
  return (
    // Points have more and less to say; the map must not change its size with each.
    <View style={[styles.tab, { height: 88 + 88 * fontScale }]}>
      <ScrollView style={styles.details} contentContainerStyle={styles.point}>
        <Place point={point} color={color} />
        {point && <Badges point={point} />}
      </ScrollView>
      <View style={styles.slider}>
        <Slider
          label={t('Position')}
          value={index}
          max={Math.max(1, points.length - 1)}
          onChange={(value) => player.drag(value)}
          fillColor={color}
          trackColor={colors.disabled}
        />
      </View>
      <View style={styles.controls}>
        <Text style={[styles.counter, { color: quiet }]}>
          {points.length ? index + 1 : 0}/{points.length}
        </Text>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={isPlaying ? t('Pause') : t('Play')}
          disabled={!points.length}
          onPress={() => player.togglePlay()}
          style={({ pressed }) => [styles.play, { backgroundColor: fill }, pressed && styles.pressed]}
        >
          <Icon name={isPlaying ? 'pause2' : 'play3'} size={18} color="#fff" />
        </Pressable>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${t('Speed')} ${speed}x`}
          onPress={() => onSpeed(nextSpeed(speed))}
          style={({ pressed }) => [styles.speed, pressed && styles.pressed]}
        >
          <Text style={[styles.speedLabel, { color: tint }]}>{speed}x</Text>
        </Pressable>
      </View>
    </View>
  );
}

function Place({ point, color }: { point: PlaybackPoint | undefined; color: string }) {
  const { colors, quiet, ink } = useTones();
  return (
    <View style={styles.place}>
      <View style={styles.where}>
        <FormattedLoc text={point?.loc} color={colors} numberOfLines={1} style={styles.loc} />
        <View style={styles.when}>
          <Text style={[styles.time, { color: colors.text }]}>{point?.dt.slice(11, 19) || '---'}</Text>
          <Text style={[styles.heading, { color: quiet }]}>{point?.dir ?? 0}°</Text>
        </View>
      </View>
      {point && point.lim > 0 ? <SpeedLimit limit={point.lim} size={30} /> : null}
      <View style={styles.now}>
        <Text numberOfLines={1} style={[styles.figure, { color: ink(color) }]}>
          {(point?.spe ?? 0).toFixed(0)}
        </Text>
        <Text style={[styles.unit, { color: quiet }]}>km/h</Text>
      </View>
    </View>
  );
}

function Badges({ point }: { point: PlaybackPoint }) {
  const { quiet } = useTones();
  const { drv, odo, fuel, evn, alm, inp } = point;
  return (
    <View style={styles.badges}>
      {drv ? <Fact icon="user" color={quiet} text={drv} /> : null}
      {odo > 0 ? <Fact icon="meter" color={quiet} text={`${odo.toFixed(0)} km`} /> : null}
      {fuel > 0 ? <Fact icon="fuelpump" color={quiet} text={`${fuel} L`} /> : null}
      {evn ? (
        <Fact icon={alm > 0 ? 'warning' : 'flash'} color={alm > 0 ? '#ef4444' : '#fd8e00'} filled text={evn} />
      ) : null}
      {inp[0] === '1' ? <Fact color="#22c55e" text="ACC" /> : null}
      {inp[2] === '1' ? <Fact color="#22c55e" text="ENG" /> : null}
    </View>
  );
}

function Fact({ icon, color, text, filled }: { icon?: string; color: string; text: string; filled?: boolean }) {
  const { ink } = useTones();
  const shown = ink(color);
  return (
    <View style={[styles.fact, filled && { backgroundColor: `${color}20` }]}>
      {icon && <Icon name={icon} size={11} color={shown} />}
      <Text numberOfLines={1} style={[styles.factText, { color: shown }]}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tab: { flexShrink: 1, paddingBottom: 4 },
  details: { flex: 1 },
  point: { paddingHorizontal: 14, paddingTop: 8, gap: 4 },
  place: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  where: { flex: 1, minWidth: 0 },
  loc: { fontSize: 13, fontWeight: '600' },
  when: { flexDirection: 'row', justifyContent: 'space-between' },
  time: { fontSize: 15, fontWeight: 'bold', fontVariant: ['tabular-nums'] },
  heading: { fontSize: 13, fontVariant: ['tabular-nums'] },
  now: { minWidth: 44, alignItems: 'center' },
  figure: { fontSize: 24, lineHeight: 27, fontWeight: '800', fontVariant: ['tabular-nums'] },
  unit: { fontSize: 10 },
  badges: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 10, rowGap: 2 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 4, maxWidth: '100%', borderRadius: 6, paddingVertical: 2 },
  factText: { flexShrink: 1, fontSize: 11, fontWeight: '600' },
  slider: { paddingHorizontal: 14, marginVertical: -4 },
  controls: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 14 },
  counter: { flex: 1, fontSize: 12, fontVariant: ['tabular-nums'] },
  play: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  speed: { flex: 1, minHeight: 44, justifyContent: 'center', alignItems: 'flex-end' },
  speedLabel: { fontSize: 15, fontWeight: 'bold' },
});
