import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { Icon } from '@/core/theme/icon';
import { Text, TEXT_SIZES, TONES, useTones } from '@/kit';

import type { VehicleRecord } from '../api/vehicles';
import { STATE_COLORS } from '../shared/colors';
import { FormattedLoc } from '../shared/formatted_loc';
import { SpeedLimit } from '../shared/speed_limit';
import { shortTimeAgo, useTimeAgo } from '../shared/time_ago';
import { isOffline, statusColor } from '../shared/vehicle_status';
import { VehicleTagComponent } from '../shared/vehicle_tag';
import { VehicleBadges } from './vehicle_badges';

/**
 * One vehicle of the list. A press opens its page, but where one of its badges leads elsewhere. The list asks for all its
 * cards anew at every publication; `memo` leaves out those whose vehicle is the same (measured: 14 drawn for 1 changed).
 */
export const VehicleCard = memo(function VehicleCard({ vehicle }: { vehicle: VehicleRecord }) {
  const { colors, quiet } = useTones();
  const grey = isOffline(vehicle) ? quiet : undefined;
  const open = () => navigate('VehicleDetail', { vindex: vehicle.vindex });
  return (
    <View style={[styles.card, { backgroundColor: colors.surface }]}>
      <Pressable
        accessibilityRole="button"
        onPress={open}
        style={({ pressed }) => [styles.main, pressed && styles.pressed]}
      >
        <View style={styles.line}>
          <Dot color={grey ?? statusColor(vehicle)} />
          <View style={styles.names}>
            <VehicleTagComponent
              tag={vehicle.tag}
              style={styles.name}
              color={grey ?? colors.text}
              cameraIconSize={11}
            />
            {vehicle.drv ? (
              <Text numberOfLines={1} variant="caption" tone="quiet">
                {vehicle.drv}
              </Text>
            ) : null}
          </View>
          <Engine vehicle={vehicle} grey={grey} />
          <Speed vehicle={vehicle} grey={grey} />
        </View>
        <View style={[styles.line, styles.indented]}>
          <Icon name="location" size={11} color={quiet} />
          {grey ? (
            <Text numberOfLines={1} color={grey} style={styles.place}>
              {vehicle.loc || '---'}
            </Text>
          ) : (
            <FormattedLoc text={vehicle.loc} color={colors} style={styles.place} />
          )}
          <Elapsed since={vehicle.dt} color={quiet} />
        </View>
      </Pressable>
      {/* The space between the badges belongs to the card; screen readers have its button above. */}
      <Pressable accessible={false} tabIndex={-1} onPress={open}>
        <VehicleBadges vehicle={vehicle} grey={grey} />
      </Pressable>
    </View>
  );
});

function Dot({ color }: { color: string }) {
  const t = useT();
  const disc = [styles.disc, { backgroundColor: `${color}20` }];
  if (color !== STATE_COLORS.alarm) {
    return (
      <View style={disc}>
        <View style={[styles.dot, { backgroundColor: color }]} />
      </View>
    );
  }
  // Not everybody sees the red.
  return (
    <View role="img" accessibilityLabel={t('Alarm')} style={disc}>
      <Icon name="warning" size={16} color={color} />
    </View>
  );
}

function Engine({ vehicle: { pw, maxsp = 0 }, grey }: { vehicle: VehicleRecord; grey?: string }) {
  const { ink } = useTones();
  const color = grey ?? ink(TONES.green);
  return (
    <>
      {pw?.acc === 1 || pw?.eng === 1 ? (
        <View>
          {pw.acc === 1 && (
            <Text variant="tiny" weight="bold" color={color} style={styles.engine}>
              ACC
            </Text>
          )}
          {pw.eng === 1 && (
            <Text variant="tiny" weight="bold" color={color} style={styles.engine}>
              ENG
            </Text>
          )}
        </View>
      ) : null}
      {maxsp > 0 && (
        <View style={grey ? styles.faint : undefined}>
          <SpeedLimit limit={maxsp} size={22} />
        </View>
      )}
    </>
  );
}

function Speed({ vehicle, grey }: { vehicle: VehicleRecord; grey?: string }) {
  const t = useT();
  const { ink } = useTones();
  const { spe = 0 } = vehicle;
  return (
    <View style={styles.speed}>
      <Text
        maxFontSizeMultiplier={1.3}
        variant="headline"
        weight="bold"
        color={grey ?? ink(statusColor(vehicle))}
        style={styles.figure}
      >
        {spe > 0 ? Math.round(spe) : 'P'}
      </Text>
      <Text numberOfLines={1} maxFontSizeMultiplier={1.3} variant="tiny" tone="quiet" style={styles.unit}>
        {spe > 0 ? 'km/h' : grey ? t('Offline') : t('Stopped')}
      </Text>
    </View>
  );
}

function Elapsed({ since, color }: { since?: string; color: string }) {
  return (
    <Text variant="note" color={color} style={styles.elapsed}>
      {useTimeAgo(since, shortTimeAgo)}
    </Text>
  );
}

const styles = StyleSheet.create({
  card: { marginHorizontal: 8, marginTop: 8, borderRadius: 12, overflow: 'hidden' },
  main: { gap: 4, paddingHorizontal: 10, paddingTop: 10 },
  pressed: { opacity: 0.6 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  indented: { paddingLeft: 36, gap: 5 },
  disc: { width: 28, height: 28, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 10, height: 10, borderRadius: 5 },
  names: { flex: 1, minWidth: 0, gap: 1 },
  name: { fontSize: TEXT_SIZES.body, fontWeight: 'bold' },
  engine: { lineHeight: 13 },
  faint: { opacity: 0.5 },
  speed: { minWidth: 46, alignItems: 'center' },
  figure: { lineHeight: 24, fontVariant: ['tabular-nums'] },
  unit: { lineHeight: 13 },
  place: { flex: 1, fontSize: TEXT_SIZES.caption, lineHeight: 16 },
  elapsed: { fontVariant: ['tabular-nums'] },
});
