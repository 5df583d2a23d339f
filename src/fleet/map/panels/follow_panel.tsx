import { Pressable, StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { Icon } from '@/core/theme/icon';
import { useColors } from '@/core/theme/theme';
import { useTones } from '@/kit';

import type { VehicleRecord } from '../../api/vehicles';
import { FormattedLoc } from '../../shared/formatted_loc';
import { speedText } from '../../shared/readings';
import { VehicleTagComponent } from '../../shared/vehicle_tag';
import { Floating } from './floating';

interface FollowPanelProps {
  vehicle: VehicleRecord;
  onCenter: () => void;
  onClose: () => void;
}

/** The followed vehicle, live. */
export function FollowPanel({ vehicle, onCenter, onClose }: FollowPanelProps) {
  const t = useT();
  const colors = useColors();
  const { quiet, ink } = useTones();
  const { vindex, tag, loc, adr, sdt, dir = 0, maxsp = 0, spe = 0 } = vehicle;
  return (
    <Floating style={styles.panel}>
      <View style={styles.row}>
        <View style={styles.badge}>
          <View style={styles.light} />
          <Text maxFontSizeMultiplier={1.2} style={styles.live}>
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
          <Text allowFontScaling={false} style={[styles.close, { color: quiet }]}>
            ✕
          </Text>
        </Pressable>
      </View>
      <View style={styles.row}>
        <View style={styles.place}>
          <FormattedLoc text={loc || adr} color={colors} />
          <View style={styles.times}>
            <Text style={[styles.small, { color: quiet }]}>{sdt || '---'}</Text>
            <Text style={[styles.small, { color: quiet }]}>{`${dir}°`}</Text>
          </View>
        </View>
        {maxsp > 0 && (
          <View style={styles.limit}>
            <Text allowFontScaling={false} style={styles.limitText}>
              {maxsp}
            </Text>
          </View>
        )}
        <View style={styles.speed}>
          <Text maxFontSizeMultiplier={1.2} style={[styles.speedText, { color: ink(spe > 0 ? '#22c55e' : '#3b82f6') }]}>
            {speedText(spe)}
          </Text>
          <Text maxFontSizeMultiplier={1.2} style={[styles.unit, { color: quiet }]}>
            km/h
          </Text>
        </View>
      </View>
    </Floating>
  );
}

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
    backgroundColor: '#ef4444',
  },
  light: { width: 6, height: 6, borderRadius: 3, backgroundColor: '#fff' },
  live: { color: '#fff', fontSize: 10, fontWeight: '800' },
  name: { flex: 1, minHeight: 44, justifyContent: 'center', paddingHorizontal: 8 },
  tag: { fontSize: 16, fontWeight: '700' },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  round: {
    width: 34,
    height: 34,
    borderRadius: 17,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#0ea5e920',
  },
  close: { fontSize: 18 },
  place: { flex: 1, minWidth: 0, gap: 2 },
  times: { flexDirection: 'row', justifyContent: 'space-between' },
  small: { fontSize: 11 },
  limit: {
    minWidth: 30,
    height: 30,
    marginLeft: 10,
    borderRadius: 15,
    borderWidth: 3,
    borderColor: '#ef4444',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#fff',
  },
  limitText: { color: '#000', fontSize: 11, fontWeight: '800' },
  speed: { minWidth: 56, alignItems: 'center', paddingHorizontal: 8 },
  speedText: { fontSize: 24, lineHeight: 27, fontWeight: '800', fontVariant: ['tabular-nums'] },
  unit: { fontSize: 10 },
});
