import { useState } from 'react';

import { useT, type TextKey } from '@/core/i18n';
import { FleetTreePicker } from '@/reports/shared/fleet_tree_picker';

import { ChosenField } from '../shared/chosen_field';
import type { TaskVehicles } from './task_vehicles';

interface VehiclesFieldProps {
  vehicles: TaskVehicles;
  value: readonly number[];
  onChange: (ids: readonly number[]) => void;
  /** A text for `t`. */
  error?: TextKey;
}

export function VehiclesField({ vehicles, value, onChange, error }: VehiclesFieldProps) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  const open = () => {
    vehicles.retry();
    setOpen(true);
  };
  return (
    <>
      <ChosenField
        label="Vehicles"
        glyph="meter3"
        text={value.length ? `${value.length} ${t('vehicle(s)')}` : t('Select vehicles...')}
        names={vehicles.of(value).map(({ tag }) => tag)}
        error={error && t(error)}
        onPress={open}
      />
      <FleetTreePicker
        visible={isOpen}
        kind="vehicles"
        title={t('Select vehicles...')}
        selected={value}
        nameOf={(id) => vehicles.of([id])[0]?.tag ?? String(id)}
        onChange={onChange}
        onClose={() => setOpen(false)}
      />
    </>
  );
}
