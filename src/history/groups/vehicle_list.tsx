import { useDeferredValue, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Chevron, Empty, List, SearchField, Text, useTones } from '@/kit';

import type { GroupedVehicle, VehicleSettingsGroup } from '../api/vehicle_settings';
import { HISTORY_COLORS } from '../kit';
import { entriesOf, keyOfEntry, toggled } from './entries';
import type { FleetGroups } from './use_fleet_groups';
import { VehicleRow } from './vehicle_row';

interface VehicleListProps {
  fleet: FleetGroups;
  selection: ReadonlySet<number>;
  onOpen: (vehicle: GroupedVehicle) => void;
  onSelect: (vehicle: GroupedVehicle) => void;
  onMove: (vehicle: GroupedVehicle) => void;
}

/** The vehicles under their groups. */
export function VehicleList({ fleet, selection, onOpen, onSelect, onMove }: VehicleListProps) {
  const t = useT();
  const [closed, setClosed] = useState<ReadonlySet<number>>(new Set());
  // Letters show at once; the list follows when there is time.
  const shown = useDeferredValue(fleet.shown);
  return (
    <>
      <SearchField
        value={fleet.search}
        onChange={(typed) => {
          fleet.setSearch(typed);
          // What is found must be in sight.
          setClosed(new Set());
        }}
        onSubmit={fleet.submitSearch}
        placeholder={t('Search by registration...')}
      />
      <List
        data={entriesOf(shown, closed)}
        keyOf={keyOfEntry}
        renderItem={({ group, vehicle }) =>
          group ? (
            <Heading
              group={group}
              isClosed={closed.has(group.oid)}
              onPress={() => setClosed((last) => toggled(last, group.oid))}
            />
          ) : (
            <VehicleRow
              vehicle={vehicle}
              selected={selection.size ? selection.has(vehicle.oid) : undefined}
              onPress={onOpen}
              onSelect={onSelect}
              onMove={onMove}
            />
          )
        }
        onRefresh={fleet.reload}
        refreshing={fleet.loading}
        empty={
          <Empty
            glyph="vehicle_setting"
            accent={HISTORY_COLORS.settings}
            subtitle={t(
              fleet.search ? 'No vehicle matches this search.' : 'Vehicles, groups and parameters management',
            )}
          />
        }
      />
    </>
  );
}

interface HeadingProps {
  group: VehicleSettingsGroup;
  isClosed: boolean;
  onPress: () => void;
}

function Heading({ group, isClosed, onPress }: HeadingProps) {
  const { colors, quiet, tint } = useTones(HISTORY_COLORS.settings);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${group.text} (${group.children.length})`}
      aria-expanded={!isClosed}
      onPress={onPress}
      style={({ pressed }) => [styles.heading, pressed && { backgroundColor: colors.surfaceSecondary }]}
    >
      <Chevron dir={isClosed ? 'right' : 'down'} size={12} color={quiet} />
      <Icon glyph="vehicle_group" size={15} color={tint} />
      <Text numberOfLines={1} variant="caption" weight="bold" style={styles.name}>
        {group.text}
      </Text>
      <Text variant="caption" weight="bold" tone="quiet">
        {group.children.length}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 46, paddingHorizontal: 16 },
  name: { flex: 1, minWidth: 0, textTransform: 'uppercase', letterSpacing: 0.4 },
});
