import { useDeferredValue, useState } from 'react';

import { useT } from '@/core/i18n';
import { finderAsTyped } from '@/core/text/finder';
import { ListRow, Text, TONES, useTones } from '@/kit';
import type { VehicleRecord } from '@/fleet/api/vehicles';
import { PickerRow } from '@/fleet/shared/picker/rows';
import { PickerPage } from '@/fleet/shared/picker/vehicle_picker';
import { useVehicles } from '@/fleet/shared/vehicle_provider';

interface VehicleChoiceProps {
  /** The drive under way, if there is one, goes on when nothing is chosen. */
  isChange: boolean;
  /** Without a vehicle the phone is followed. */
  onSelect: (vehicle?: VehicleRecord) => void;
  onClose: () => void;
}

/** Asks what is to be followed. */
export function VehicleChoice({ isChange, onSelect, onClose }: VehicleChoiceProps) {
  const t = useT();
  const { ink } = useTones();
  const { allVehicles } = useVehicles('allVehicles');
  const [search, setSearch] = useState('');
  const isFound = finderAsTyped(useDeferredValue(search));
  return (
    <PickerPage
      title={isChange ? 'Change vehicle' : 'Select vehicle'}
      search={search}
      onSearch={setSearch}
      // Without any vehicle nobody could get out again.
      onClose={isChange || !allVehicles.length ? onClose : undefined}
      found={allVehicles.filter(({ tag }) => isFound(tag))}
      emptyGlyph="road-truck"
      renderRow={(vehicle) => <Row vehicle={vehicle} showsState={!isChange} onSelect={onSelect} />}
    >
      {isFound(t('My phone')) && (
        <ListRow
          title={t('My phone')}
          subtitle={t('Phone as tracker')}
          glyph="mobile3"
          glyphColor={ink(TONES.green)}
          onPress={() => onSelect()}
        />
      )}
    </PickerPage>
  );
}

interface RowProps {
  vehicle: VehicleRecord;
  showsState: boolean;
  onSelect: (vehicle: VehicleRecord) => void;
}

function Row({ vehicle, showsState, onSelect }: RowProps) {
  const t = useT();
  const { ink, quiet } = useTones();
  // A tracker that has lost its connection goes on being told with the speed that it had then.
  const speed = vehicle.cnx ? (vehicle.spe ?? 0) : 0;
  return (
    <PickerRow vehicle={vehicle} onSelect={onSelect} color={vehicle.cnx === 1 ? TONES.green : TONES.gray}>
      {showsState && (
        <Text variant="caption" weight="bold" color={speed > 0 ? ink(TONES.green) : quiet}>
          {speed > 0 ? `${speed.toFixed(0)} km/h` : t(vehicle.cnx ? 'Stopped' : 'Offline')}
        </Text>
      )}
    </PickerRow>
  );
}
