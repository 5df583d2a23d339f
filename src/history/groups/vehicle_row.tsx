/*
 * Draws one vehicle as a row with two modes, and `selected` decides between them. Outside a
 * selection a tap opens the vehicle, a long press selects it and a button asks to move it. During
 * a selection the badge gives way to a check mark, both kinds of press go to `onSelect`, and the
 * button and chevron disappear. The row keeps no state: it hands the vehicle to its callbacks and
 * shows what the props say next.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { CheckMark, Chevron, IconButton, Text, TONES, useTones } from '@/kit';

import { dataModeOf, SUBSCRIPTION_LABEL, type GroupedVehicle } from '../api/vehicle_settings';

interface VehicleRowProps {
  vehicle: GroupedVehicle;
  /** Undefined while nothing is being selected. */
  selected?: boolean;
  onPress: (vehicle: GroupedVehicle) => void;
  onSelect: (vehicle: GroupedVehicle) => void;
  onMove: (vehicle: GroupedVehicle) => void;
}

export function VehicleRow({ vehicle, selected, onPress, onSelect, onMove }: VehicleRowProps) {
  const t = useT();
  const { colors, quiet } = useTones();
  // `false` means that the row can be ticked but is not, so this must compare with undefined. A
  // plain truth test would draw an unticked row as if no selection were running, and a tap would
  // open it.
  const selecting = selected !== undefined;
  const mode = dataModeOf(vehicle);
  // A value of `m` without an entry in the label table is passed to `t` as it is. Empty facts are
  // filtered out before joining, so a vehicle without a group name ends without a stray bullet.
  const facts = [mode.label, vehicle.m && t(SUBSCRIPTION_LABEL[vehicle.m] ?? vehicle.m), vehicle.groupName];
  return (
    <View style={[styles.row, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      {selected && <View style={[StyleSheet.absoluteFill, { backgroundColor: `${colors.primary}18` }]} />}
      <Pressable
        accessibilityRole={selecting ? 'checkbox' : 'button'}
        accessibilityLabel={vehicle.text}
        aria-checked={selected}
        delayLongPress={250}
        onPress={() => (selecting ? onSelect(vehicle) : onPress(vehicle))}
        onLongPress={() => onSelect(vehicle)}
        style={({ pressed }) => [styles.main, pressed && styles.pressed]}
      >
        {selecting ? (
          <View style={styles.badge}>
            <CheckMark checked={selected} />
          </View>
        ) : (
          <View style={[styles.badge, { backgroundColor: mode.color }]}>
            <Icon glyph="vehicle_setting" size={16} color={TONES.white} />
          </View>
        )}
        <View style={styles.texts}>
          <Text numberOfLines={1} weight="semibold">
            {vehicle.text}
          </Text>
          <Text numberOfLines={1} variant="caption" tone="quiet">
            {facts.filter(Boolean).join(' • ')}
          </Text>
        </View>
      </Pressable>
      {!selecting && (
        <>
          <IconButton
            glyph="vehicle_group"
            name={`${t('Move to group')}: ${vehicle.text}`}
            size={18}
            color={quiet}
            onPress={() => onMove(vehicle)}
          />
          <Chevron size={13} />
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 60,
    paddingRight: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  main: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingLeft: 16,
    paddingVertical: 8,
  },
  pressed: { opacity: 0.6 },
  badge: { width: 34, height: 34, borderRadius: 17, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
