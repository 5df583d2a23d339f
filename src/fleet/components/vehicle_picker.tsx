import { useState } from 'react';
import { Modal } from 'react-native';

import { useT } from '@/core/i18n';
import { Empty, Failed, List, Loading, Screen, SearchField } from '@/shell/kit';

import type { VehicleRecord } from '../api/vehicles';
import { useVehicles } from '../vehicle_provider';
import { LiveVehicleRow, VehicleRow } from './vehicle_picker_rows';

/** What a vehicle is asked for. Texts are English, translation keys. */
export interface VehicleChoice {
  /** Only these vehicles are offered; without it, the whole fleet. */
  pick?: (vehicle: VehicleRecord) => boolean;
  pickTitle?: string;
  emptyText?: string;
  /** Shows what each vehicle does and since when, and lets the list be pulled down to read it again. */
  cameraList?: boolean;
}

interface VehiclePickerProps {
  choice: VehicleChoice;
  onSelect: (vehicle: VehicleRecord) => void;
  onClose: () => void;
}

const CAMERA = 58997;

/** A page over the screen that asks for one vehicle of the whole fleet, whatever group is selected elsewhere. */
export function VehiclePicker({ choice, onSelect, onClose }: VehiclePickerProps) {
  const { pick, pickTitle = 'Select vehicle', emptyText = 'No vehicle', cameraList = false } = choice;
  const t = useT();
  const { allVehicles, loading, lastFetchAt, refresh } = useVehicles();
  const [search, setSearch] = useState('');
  const [refreshing, setRefreshing] = useState(false);
  const Row = cameraList ? LiveVehicleRow : VehicleRow;

  const pull = () => {
    setRefreshing(true);
    void refresh().finally(() => setRefreshing(false));
  };
  const content = () => {
    if (!allVehicles.length && loading) return <Loading accent="#3b82f6" />;
    if (!allVehicles.length && !lastFetchAt) return <Failed onRetry={() => void refresh()} />;
    return (
      <List
        data={findVehicles(pick ? allVehicles.filter(pick) : allVehicles, search)}
        keyOf={({ vindex }) => vindex}
        renderItem={(vehicle) => <Row vehicle={vehicle} onSelect={onSelect} />}
        empty={<Empty glyph={CAMERA} title={t(search.trim() ? 'No vehicle matches.' : emptyText)} />}
        onRefresh={cameraList ? pull : undefined}
        refreshing={refreshing}
      />
    );
  };
  return (
    <Modal visible animationType="slide" statusBarTranslucent navigationBarTranslucent onRequestClose={onClose}>
      <Screen
        title={t(pickTitle)}
        onBack={onClose}
        scroll={false}
        onRefresh={cameraList ? pull : undefined}
        refreshing={refreshing}
      >
        <SearchField value={search} onChange={setSearch} placeholder={t('Search...')} />
        {content()}
      </Screen>
    </Modal>
  );
}

/** By name or driver. Blanks count, so that "LT 1 " does not find "LT 12", but blanks alone find everything. */
export function findVehicles(vehicles: readonly VehicleRecord[], search: string) {
  if (!search.trim()) return vehicles;
  const wanted = search.toLowerCase();
  return vehicles.filter(({ tag = '', drv = '' }) => `${tag}\n${drv}`.toLowerCase().includes(wanted));
}
