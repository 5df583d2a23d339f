import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Chevron, Text, TEXT_SIZES, useTones } from '@/kit';

import type { VehicleRecord } from '../../api/vehicles';
import { FEATURE_COLORS, STATE_COLORS } from '../colors';
import { FormattedLoc } from '../formatted_loc';
import { runningState } from '../running_state';
import { useTimeAgo } from '../time_ago';
import { statusColor } from '../vehicle_status';
import { VehicleTagComponent } from '../vehicle_tag';

interface RowProps {
  vehicle: VehicleRecord;
  onSelect: (vehicle: VehicleRecord) => void;
}

const CAMERA = 'camera';

export function VehicleRow({ vehicle, onSelect }: RowProps) {
  return (
    <PickerRow vehicle={vehicle} onSelect={onSelect} color={statusColor(vehicle)}>
      {vehicle.cam === 1 && <Icon glyph={CAMERA} size={12} color={FEATURE_COLORS.camera} />}
    </PickerRow>
  );
}

/** With what the vehicle does, and since when. */
export function LiveVehicleRow({ vehicle, onSelect }: RowProps) {
  const t = useT();
  const { ink, colors } = useTones();
  const { state, since, speed, color } = runningState(vehicle);
  const elapsed = useTimeAgo(since);
  const channels = vehicle.chn ?? 0;
  const status = since ? `${t(`${state} since`)} ${elapsed}` : t(state);
  return (
    <PickerRow
      vehicle={vehicle}
      onSelect={onSelect}
      color={color}
      status={
        <Text numberOfLines={2} variant="caption" weight="semibold" color={ink(color)}>
          {speed ? `${status} · ${speed} km/h` : status}
        </Text>
      }
    >
      {channels > 0 && (
        <View style={[styles.channels, { borderColor: colors.border }]}>
          <Icon glyph={CAMERA} size={10} color={FEATURE_COLORS.camera} />
          <Text variant="note" weight="semibold">
            {channels} CH
          </Text>
        </View>
      )}
    </PickerRow>
  );
}

interface FrameProps extends RowProps {
  color: string;
  status?: ReactNode;
  /** Below the address. */
  note?: string;
  /** The vehicle that the screen shows already. */
  current?: boolean;
  children: ReactNode;
}

export function PickerRow({ vehicle, onSelect, color, status, note, current, children }: FrameProps) {
  const { colors, quiet, ink } = useTones();
  return (
    <Pressable
      accessibilityRole={current === undefined ? 'button' : 'radio'}
      aria-checked={current}
      onPress={() => onSelect(vehicle)}
      style={({ pressed }) => [
        styles.row,
        { borderBottomColor: colors.divider, backgroundColor: current ? colors.primaryLight : colors.surface },
        pressed && { backgroundColor: colors.surfaceSecondary },
      ]}
    >
      <View style={[styles.dot, { backgroundColor: color }]} />
      <View style={styles.texts}>
        <VehicleTagComponent
          tag={vehicle.tag}
          style={styles.name}
          color={vehicle.cnx === 0 ? ink(STATE_COLORS.offline) : colors.text}
        />
        {status}
        <FormattedLoc
          text={vehicle.loc || vehicle.adr}
          color={colors}
          numberOfLines={1}
          style={{ fontSize: TEXT_SIZES.caption, color: quiet }}
        />
        {note ? (
          <Text variant="note" tone="quiet">
            {note}
          </Text>
        ) : null}
      </View>
      {children}
      <Chevron size={13} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingHorizontal: 16,
    paddingVertical: 9,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  dot: { width: 10, height: 10, borderRadius: 5 },
  texts: { flex: 1, minWidth: 0, gap: 1 },
  name: { fontSize: TEXT_SIZES.body, fontWeight: 'bold' },
  channels: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 6,
    paddingVertical: 3,
    borderWidth: 1,
    borderRadius: 6,
  },
});
