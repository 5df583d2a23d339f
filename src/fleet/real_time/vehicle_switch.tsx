/*
 * Lists the vehicles that match a status filter and a search text, marks the one followed now and
 * reports the one that is pressed. The search text lives here and goes when the page unmounts,
 * while the filter belongs to the caller and can outlast it.
 */
import { useDeferredValue, useState } from 'react';

import { useT } from '@/core/i18n';
import { atLeast, Text, useTones } from '@/kit';

import type { VehicleRecord } from '../api/vehicles';
import { FilterChips } from '../list/filter_chips';
import { findVehicles, type StatusFilter } from '../list/list_rules';
import { PickerRow } from '../shared/picker/rows';
import { PickerPage } from '../shared/picker/vehicle_picker';
import { useVehicles } from '../shared/vehicle_provider';
import { isOffline, statusColor } from '../shared/vehicle_status';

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
  // With `hasMore` the list is not complete yet, so the count is given as a minimum.
  const { allVehicles, hasMore } = useVehicles();
  const [search, setSearch] = useState('');
  // The field follows each keystroke at once; the filtering uses the deferred text and may lag
  // behind on a long list.
  const found = findVehicles(allVehicles, filter, useDeferredValue(search));
  return (
    <PickerPage
      count={atLeast(found.length, hasMore)}
      search={search}
      onSearch={setSearch}
      searchFirst
      onClose={onClose}
      found={found}
      emptyGlyph="road-truck"
      renderRow={(vehicle) => <Row vehicle={vehicle} current={vehicle.vindex === vindex} onSelect={onSelect} />}
    >
      <FilterChips vehicles={allVehicles} hasMore={hasMore} all={t('All')} filter={filter} onFilter={onFilter} />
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
  const { spe = 0, sdt } = vehicle;
  const color = statusColor(vehicle);
  // Offline is tested first, so a silent vehicle does not show its last speed as if it were
  // current. Otherwise 47.6 reads "48 km/h", and 0 or a missing speed "Stopped".
  return (
    <PickerRow vehicle={vehicle} current={current} onSelect={onSelect} color={color} note={sdt || '---'}>
      <Text variant="caption" weight="bold" color={ink(color)}>
        {isOffline(vehicle) ? t('Offline') : spe > 0 ? `${Math.round(spe)} km/h` : t('Stopped')}
      </Text>
    </PickerRow>
  );
}
