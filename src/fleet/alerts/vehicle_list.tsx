import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Chevron, Empty, List, TEXT_SIZES, useTones } from '@/kit';

import { VehicleTagComponent } from '../shared/vehicle_tag';
import type { VehicleAlertGroup } from './grouping';
import { CountBadge } from './parts';

interface VehicleListProps {
  groups: readonly VehicleAlertGroup[];
  onOpen: (group: VehicleAlertGroup) => void;
  onRefresh: () => void;
  refreshing: boolean;
}

export function VehicleList({ groups, onOpen, onRefresh, refreshing }: VehicleListProps) {
  const t = useT();
  return (
    <List
      data={groups}
      keyOf={({ vindex }) => vindex}
      renderItem={(group) => <VehicleLine group={group} onOpen={onOpen} />}
      empty={<Empty title={t('No alert')} />}
      onRefresh={onRefresh}
      refreshing={refreshing}
    />
  );
}

function VehicleLine({ group, onOpen }: { group: VehicleAlertGroup; onOpen: (group: VehicleAlertGroup) => void }) {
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
      <CountBadge count={group.alerts.length} />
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
