/*
 * Draws the card of the vehicle that the map follows, entirely from the record it is given. It
 * keeps no state and reads no vehicle data itself, so its figures are as fresh as the owner's last
 * drawing. The upper line carries the actions: the name centres the map, the live button opens the
 * `RealTime` screen and the cross closes. The lower line holds the readings.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { Icon } from '@/core/theme/icon';
import { useColors } from '@/core/theme/theme';
import { Text, TEXT_SIZES, TONES, useTones } from '@/kit';

import type { VehicleRecord } from '../../api/vehicles';
import { STATE_COLORS } from '../../shared/colors';
import { FormattedLoc } from '../../shared/formatted_loc';
import { speedText } from '../../shared/readings';
import { VehicleTagComponent } from '../../shared/vehicle_tag';
import { Floating } from './floating';

interface FollowPanelProps {
  /**
   * Its `vindex` and `tag` are also what the `RealTime` screen receives.
   */
  vehicle: VehicleRecord;
  onCenter: () => void;
  /**
   * The panel does not hide itself; the owner has to stop drawing it.
   */
  onClose: () => void;
}

/** The followed vehicle, live. */
export function FollowPanel({ vehicle, onCenter, onClose }: FollowPanelProps) {
  const t = useT();
  const colors = useColors();
  const { ink } = useTones();
  // The defaults stand in for undefined only, not for null. Without a limit the sign is left out,
  // and without a speed the vehicle is shown as standing.
  const { vindex, tag, loc, adr, sdt, dir = 0, maxsp = 0, spe = 0 } = vehicle;
  // An empty `loc` falls back to `adr`, and an empty `sdt` to dashes. The limit is tested with `>
  // 0` because a bare 0 before `&&` would be drawn itself, which React Native refuses outside a
  // text. The speed takes the moving colour from anything above 0, while `markerColor` asks for
  // more than 2: at 1 km/h the figure already counts as moving.
  return (
    <Floating style={styles.panel}>
      <View style={styles.row}>
        <View style={styles.badge}>
          <View style={styles.light} />
          <Text maxFontSizeMultiplier={1.2} variant="tiny" weight="heavy" tone="white">
            LIVE
          </Text>
        </View>
        <Pressable accessibilityRole="button" onPress={onCenter} style={styles.name}>
          <VehicleTagComponent tag={tag} cameraIconSize={12} style={[styles.tag, { color: colors.text }]} />
        </Pressable>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('Real Time')}
          onPress={() => navigate('RealTime', { vindex, tag })}
          style={styles.button}
        >
          <View style={styles.round}>
            <Icon name="live" size={18} color={ink('#0ea5e9')} />
          </View>
        </Pressable>
        <Pressable accessibilityRole="button" accessibilityLabel={t('Close')} onPress={onClose} style={styles.button}>
          <Text allowFontScaling={false} variant="lead" tone="quiet">
            ✕
          </Text>
        </Pressable>
      </View>
      <View style={styles.row}>
        <View style={styles.place}>
          <FormattedLoc text={loc || adr} color={colors} />
          <View style={styles.times}>
            <Text variant="note" tone="quiet">
              {sdt || '---'}
            </Text>
            <Text variant="note" tone="quiet">{`${dir}°`}</Text>
          </View>
        </View>
        {maxsp > 0 && (
          <View style={styles.limit}>
            <Text allowFontScaling={false} variant="note" weight="heavy" style={styles.limitText}>
              {maxsp}
            </Text>
          </View>
        )}
        <View style={styles.speed}>
          <Text
            maxFontSizeMultiplier={1.2}
            variant="bigFigure"
            weight="heavy"
            color={ink(spe > 0 ? STATE_COLORS.moving : STATE_COLORS.stopped)}
            style={styles.speedText}
          >
            {speedText(spe)}
          </Text>
          <Text maxFontSizeMultiplier={1.2} variant="tiny" tone="quiet">
            km/h
          </Text>
        </View>
      </View>
    </Floating>
  );
}

/**
 * The round live button measures 34 but sits in a touch area of 44. `minWidth: 0` lets a long
 * address shrink instead of pushing the speed off the card, and tabular figures keep the speed
 * from shifting as its digits change. The limit sign is a circle of 30 that widens for a longer
 * number; its black on white is fixed, whatever the theme.
 */
const styles = StyleSheet.create({
  panel: { alignSelf: 'stretch', paddingLeft: 12, paddingBottom: 10 },
  row: { flexDirection: 'row', alignItems: 'center' },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 7,
    paddingVertical: 2,
    borderRadius: 10,
    backgroundColor: TONES.red,
  },
  light: { width: 6, height: 6, borderRadius: 3, backgroundColor: TONES.white },
  name: { flex: 1, minHeight: 44, justifyContent: 'center', paddingHorizontal: 8 },
  tag: { fontSize: TEXT_SIZES.title, fontWeight: '700' },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  round: {
    width: 34,
    height: 34,
    borderRadius: 17,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#0ea5e920',
  },
  place: { flex: 1, minWidth: 0, gap: 2 },
  times: { flexDirection: 'row', justifyContent: 'space-between' },
  limit: {
    minWidth: 30,
    height: 30,
    marginLeft: 10,
    borderRadius: 15,
    borderWidth: 3,
    borderColor: TONES.red,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: TONES.white,
  },
  limitText: { color: '#000' },
  speed: { minWidth: 56, alignItems: 'center', paddingHorizontal: 8 },
  speedText: { lineHeight: 27, fontVariant: ['tabular-nums'] },
});
