/*
 * Draws the two kinds of line in the list of eligible vehicles: an account with its count, and a
 * vehicle with its tick box. Neither keeps state. Both report a press through `onToggle` with a
 * list of `vindex`, the account with all its members and the vehicle with itself alone, so one
 * handler serves both.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { parseTagCamera } from '@/fleet/shared/vehicle_tag';
import { CheckBox, CheckMark, Text, useTones } from '@/kit';

import type { ProfileVehicle } from '../../api/trackers/profiles';

interface AccountRowProps {
  account: string;
  /**
   * The vehicles that the search lets through, not all of the account: a press changes these and
   * leaves hidden ones as they are.
   */
  members: readonly number[];
  /** How many of them are chosen. */
  count: number;
  onToggle: (members: readonly number[]) => void;
}

export function AccountRow({ account, members, count, onToggle }: AccountRowProps) {
  // Of 4 members, 0 chosen gives false, 2 give `mixed` and 4 give true. The test for 0 comes
  // first, so an account without members would not show as ticked.
  const checked = count > 0 && (count === members.length || 'mixed');
  return (
    <Pressable role="checkbox" aria-checked={checked} onPress={() => onToggle(members)} style={styles.account}>
      <CheckMark checked={checked} />
      <Text numberOfLines={1} variant="caption" weight="bold" style={styles.name}>
        {account}
      </Text>
      <Text variant="caption" weight="bold" tone="quiet">{`${count}/${members.length}`}</Text>
    </Pressable>
  );
}

interface VehicleRowProps {
  vehicle: ProfileVehicle;
  isChosen: boolean;
  onToggle: (members: readonly number[]) => void;
}

/** A component of its own, so that a tick draws one row again and not all that stand ready. */
export function VehicleRow({ vehicle, isChosen, onToggle }: VehicleRowProps) {
  const { colors } = useTones();
  // A tag without a label falls back to the number, as in `#12`, so each row can be told from the
  // next. Details that are empty are left out, and a dash stands in when none remain.
  const { vindex, tag, devtype, listener, groupname } = vehicle;
  return (
    <View style={[styles.vehicle, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <CheckBox
        title={parseTagCamera(tag).label || `#${vindex}`}
        subtitle={[devtype, listener, groupname].filter(Boolean).join(' · ') || '—'}
        value={isChosen}
        onChange={() => onToggle([vindex])}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  account: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48, paddingHorizontal: 16 },
  name: { flex: 1, minWidth: 0 },
  vehicle: { paddingHorizontal: 16, paddingVertical: 2, borderBottomWidth: StyleSheet.hairlineWidth },
});
