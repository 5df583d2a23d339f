/*
 * Shows the point the player stands on and the controls that move it. The slider and the play
 * button call the player, and the tab reads the position and the playing state back from the
 * player's stores. The index picks the point, and from that follow the details, the counter and
 * the color of both the speed and the slider. Only the playback speed is held by the caller.
 */
import { Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { POINTS_AT_ONCE, type PlaybackPoint } from '@/fleet/api/history';
import { STATE_COLORS } from '@/fleet/shared/colors';
import { FormattedLoc } from '@/fleet/shared/formatted_loc';
import { getSpeedColor } from '@/fleet/shared/speed_color';
import { SpeedLimit } from '@/fleet/shared/speed_limit';
import { atLeast, Fact, Text, TEXT_SIZES, TONES, useTones } from '@/kit';
import { Slider } from '@/platform/slider';

import { nextSpeed, type PlayerSpeed, type TracePlayer } from '../player';

interface PlaybackTabProps {
  /**
   * The player's index counts in this array, so both must belong to the same trace.
   */
  points: readonly PlaybackPoint[];
  player: TracePlayer;
  speed: PlayerSpeed;
  /**
   * Gets what `nextSpeed` makes of the current speed at each press.
   */
  onSpeed: (speed: PlayerSpeed) => void;
}

/**
 * Also renders without points: the time is then "---", the speed 0, the counter "0/0", and the
 * play button is disabled.
 */
export function PlaybackTab({ points, player, speed, onSpeed }: PlaybackTabProps) {
  const t = useT();
  const { colors, fill } = useTones();
  // Only half of the height follows the font size: 176 at a scale of 1, 220 at 1.5. Details that
  // need more room scroll inside it.
  const { fontScale } = useWindowDimensions();
  const index = useStore(player.index);
  const isPlaying = useStore(player.playing);
  const point = points[index];
  const color = getSpeedColor(point?.spe ?? 0, point?.lim ?? 0, 1);
  // The slider's `max` is at least 1, so that one point or none still leaves it a range. The
  // counter starts from 1, so index 0 of 500 points reads "1/500". When as many points arrived as
  // one request may bring, there can be more, and `atLeast` is told so.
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
        <Text variant="caption" tone="quiet" style={styles.counter}>
          {points.length ? index + 1 : 0}/{atLeast(points.length, points.length >= POINTS_AT_ONCE)}
        </Text>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={isPlaying ? t('Pause') : t('Play')}
          disabled={!points.length}
          onPress={() => player.togglePlay()}
          style={({ pressed }) => [styles.play, { backgroundColor: fill }, pressed && styles.pressed]}
        >
          <Icon name={isPlaying ? 'pause2' : 'play3'} size={18} color={TONES.white} />
        </Pressable>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${t('Speed')} ${speed}x`}
          onPress={() => onSpeed(nextSpeed(speed))}
          style={({ pressed }) => [styles.speed, pressed && styles.pressed]}
        >
          <Text variant="large" weight="bold" tone="tint">
            {speed}x
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

/**
 * The time is cut from characters 11 to 18 of `dt`, which is HH:MM:SS in "YYYY-MM-DD HH:MM:SS".
 * `||` and not `??` gives the dashes, because a `dt` that is too short leaves an empty string. A
 * limit of 0 or less shows no sign.
 */
function Place({ point, color }: { point: PlaybackPoint | undefined; color: string }) {
  const { colors, ink } = useTones();
  return (
    <View style={styles.place}>
      <View style={styles.where}>
        <FormattedLoc text={point?.loc} color={colors} numberOfLines={1} style={styles.loc} />
        <View style={styles.when}>
          <Text variant="large" weight="bold" style={styles.time}>
            {point?.dt.slice(11, 19) || '---'}
          </Text>
          <Text variant="small" tone="quiet" style={styles.heading}>
            {point?.dir ?? 0}°
          </Text>
        </View>
      </View>
      {point && point.lim > 0 ? <SpeedLimit limit={point.lim} size={30} /> : null}
      <View style={styles.now}>
        <Text numberOfLines={1} variant="bigFigure" weight="heavy" color={ink(color)} style={styles.figure}>
          {(point?.spe ?? 0).toFixed(0)}
        </Text>
        <Text variant="tiny" tone="quiet">
          km/h
        </Text>
      </View>
    </View>
  );
}

/**
 * Each badge has its own sign of a missing value: fuel is hidden below 0, since 0 is a reading,
 * but the odometer already at 0. An event needs its text to show; `alm` only changes its glyph and
 * color. `inp` is read by place, the first for ACC and the third for ENG: "101" shows both, "100"
 * only ACC, and an empty string neither.
 */
function Badges({ point }: { point: PlaybackPoint }) {
  const { drv, odo, fuel, evn, alm, inp } = point;
  return (
    <View style={styles.badges}>
      {drv ? <Fact small glyph="user" text={drv} /> : null}
      {odo > 0 ? <Fact small glyph="meter" text={`${odo.toFixed(0)} km`} /> : null}
      {fuel >= 0 ? <Fact small glyph="fuelpump" text={`${fuel} L`} /> : null}
      {evn ? (
        <Fact
          small
          bold
          glyph={alm > 0 ? 'warning' : 'flash'}
          color={alm > 0 ? STATE_COLORS.alarm : TONES.orange}
          text={evn}
        />
      ) : null}
      {inp[0] === '1' ? <Fact small bold color={TONES.green} text="ACC" /> : null}
      {inp[2] === '1' ? <Fact small bold color={TONES.green} text="ENG" /> : null}
    </View>
  );
}

/**
 * The details take the height that is left, which keeps the slider and the buttons at the bottom
 * however much a point has to say. Counter and speed both have `flex: 1`, so the play button
 * between them stays in the middle. Digits of equal width keep the figures from jittering during
 * playback.
 */
const styles = StyleSheet.create({
  tab: { flexShrink: 1, paddingBottom: 4 },
  details: { flex: 1 },
  point: { paddingHorizontal: 14, paddingTop: 8, gap: 4 },
  place: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  where: { flex: 1, minWidth: 0 },
  loc: { fontSize: TEXT_SIZES.small, fontWeight: '600' },
  when: { flexDirection: 'row', justifyContent: 'space-between' },
  time: { fontVariant: ['tabular-nums'] },
  heading: { fontVariant: ['tabular-nums'] },
  now: { minWidth: 44, alignItems: 'center' },
  figure: { lineHeight: 27, fontVariant: ['tabular-nums'] },
  badges: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 10, rowGap: 4 },
  slider: { paddingHorizontal: 14, marginVertical: -4 },
  controls: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 14 },
  counter: { flex: 1, fontVariant: ['tabular-nums'] },
  play: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  speed: { flex: 1, minHeight: 44, justifyContent: 'center', alignItems: 'flex-end' },
});
