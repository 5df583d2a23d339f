import { useDeferredValue, useState } from 'react';

import { useT } from '@/core/i18n';
import { Empty, List, SearchField } from '@/kit';
import { GroupHeading, linesOf, toggled } from '@/kit/lists/groups';

import type { GroupedVehicle } from '../api/vehicle_settings';
import { HISTORY_COLORS } from '../kit';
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
  const groups = shown.map(({ oid, text, children }) => ({ id: oid, name: text, items: children }));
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
        data={linesOf(groups, closed)}
        keyOf={({ group, item }) => (item ? `${group.id}:${item.oid}` : group.id)}
        renderItem={({ group, item }) =>
          item ? (
            <VehicleRow
              vehicle={item}
              selected={selection.size ? selection.has(item.oid) : undefined}
              onPress={onOpen}
              onSelect={onSelect}
              onMove={onMove}
            />
          ) : (
            <GroupHeading
              group={group}
              glyph="vehicle_group"
              accent={HISTORY_COLORS.settings}
              closed={closed.has(group.id)}
              onPress={() => setClosed((last) => toggled(last, group.id))}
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
