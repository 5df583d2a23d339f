import type { ReactElement } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { Icon } from '@/core/theme/icon';
import { atLeast, Chevron, List, TEXT_SIZES, useTones } from '@/kit';

import { VehicleTagComponent } from '../shared/vehicle_tag';
import type { VehicleAlertGroup } from './grouping';
import { CountBadge } from './parts';

interface VehicleListProps {
  groups: readonly VehicleAlertGroup[];
  /** The vehicles may have older alarms. */
  hasMore: boolean;
  /** In place of an empty list. */
  none: ReactElement;
  onOpen: (group: VehicleAlertGroup) => void;
  onRefresh: () => void;
  refreshing: boolean;
}

export function VehicleList({ groups, hasMore, none, onOpen, onRefresh, refreshing }: VehicleListProps) {
  return (
    <List
      data={groups}
      keyOf={({ vindex }) => vindex}
      renderItem={(group) => <VehicleLine group={group} hasMore={hasMore} onOpen={onOpen} />}
      empty={none}
      onRefresh={onRefresh}
      refreshing={refreshing}
    />
  );
}

interface VehicleLineProps extends Pick<VehicleListProps, 'hasMore' | 'onOpen'> {
  group: VehicleAlertGroup;
}

function VehicleLine({ group, hasMore, onOpen }: VehicleLineProps) {
  const { colors, tint } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => onOpen(group)}
      style={({ pressed }) => [
        styles.line,
        { backgroundColor: pressed ? colors.surfaceSecondary : colors.surface, borderBottomColor: colors.divider },
      ]}
    >
      <Icon name="road-truck" size={22} color={tint} />
      <View style={styles.name}>
        <VehicleTagComponent tag={group.tag} style={[styles.tag, { color: colors.text }]} />
      </View>
      <CountBadge count={atLeast(group.alerts.length, hasMore)} />
      <Chevron size={13} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingHorizontal: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  name: { flex: 1, minWidth: 0, alignItems: 'flex-start' },
  tag: { fontSize: TEXT_SIZES.large, fontWeight: '600' },
});
