import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { glyphMap } from '@/core/glyph_map';
import { useT } from '@/core/i18n';
import { useTones } from '@/shell/kit';

import type { VehicleRecord } from '../api/vehicles';
import { FilterChips } from '../components/vehicle_list/filter_chips';
import { PickerPage } from '../components/vehicle_picker';
import { PickerRow } from '../components/vehicle_picker_rows';
import { findVehicles, type StatusFilter } from '../list_rules';
import { statusColor } from '../status_class';
import { useVehicles } from '../vehicle_provider';

interface VehicleSwitchProps {
  /** The vehicle followed now. */
  vindex: number;
  filter: StatusFilter;
  onFilter: (filter: StatusFilter) => void;
  onSelect: (vehicle: VehicleRecord) => void;
  onClose: () => void;
}

/** Asks which vehicle to follow next. */
export function VehicleSwitch({ vindex, filter, onFilter, onSelect, onClose }: VehicleSwitchProps) {
  const t = useT();
  const { allVehicles } = useVehicles();
  const [search, setSearch] = useState('');
  const found = findVehicles(allVehicles, filter, search);
  return (
    <PickerPage
      count={found.length}
      search={search}
      onSearch={setSearch}
      searchFirst
      onClose={onClose}
      found={found}
      emptyGlyph={glyphMap['road-truck']}
      renderRow={(vehicle) => <Row vehicle={vehicle} current={vehicle.vindex === vindex} onSelect={onSelect} />}
    >
      <FilterChips vehicles={allVehicles} all={t('All')} filter={filter} onFilter={onFilter} />
    </PickerPage>
  );
}

interface RowProps {
  vehicle: VehicleRecord;
  current: boolean;
  onSelect: (vehicle: VehicleRecord) => void;
}

function Row({ vehicle, current, onSelect }: RowProps) {
  const t = useT();
  const { ink } = useTones();
  const { spe = 0, cnx, sdt } = vehicle;
  const color = statusColor(vehicle);
  return (
    <PickerRow vehicle={vehicle} current={current} onSelect={onSelect} color={color} note={sdt || '---'}>
      <Text style={[styles.state, { color: ink(color) }]}>
        {spe > 0 ? `${Math.round(spe)} km/h` : t(cnx === 0 ? 'Offline' : 'Stopped')}
      </Text>
    </PickerRow>
  );
}

const styles = StyleSheet.create({ state: { fontSize: 12, fontWeight: '700' } });
