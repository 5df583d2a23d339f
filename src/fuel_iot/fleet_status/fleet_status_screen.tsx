import { useDeferredValue, useState } from 'react';
import { StyleSheet } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import {
  CardText,
  ChipRow,
  Empty,
  fmtAmount,
  fmtDateTime,
  ListPage,
  Pill,
  Pills,
  RateBar,
  RecordCard,
  Text,
  useTones,
} from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import { getFleetFuelStatus, type FleetFuelStatus } from '../api/monitoring';
import { IOT_COLORS, IOT_GLYPHS } from '../kit';
import { vehicleLabel } from '../shared/labels';
import { IotScopeBar } from '../shared/scope_bar';
import { useScopeKey } from '../shared/scope_key';
import { isLow, LEVEL_COLORS, levelClass } from './fuel_level';

const isEquipped = ({ equipped }: FleetFuelStatus) => equipped === 1;

/** Every vehicle's level, by its own thresholds. */
export function IotFleetStatusScreen() {
  const t = useT();
  const [filter, setFilter] = useState<'all' | 'low' | 'unequipped'>('all');
  // The chip answers at once; thousands of cards follow.
  const shown = useDeferredValue(filter);
  const fleet = useLoad(useScopeKey(), getFleetFuelStatus);
  // A vehicle may have been configured meanwhile.
  useReloadOnFocus(fleet);
  const all = fleet.data ?? [];
  const rows = {
    all,
    low: all.filter(isLow),
    unequipped: all.filter((vehicle) => !isEquipped(vehicle)),
  };
  const equipped = all.length - rows.unequipped.length;
  const low = rows.low.length;
  const chip = (value: typeof filter, label: TextKey) => ({
    value,
    name: fleet.data ? `${t(label)} (${rows[value].length})` : t(label),
  });
  return (
    <ListPage
      title={t('Fleet status')}
      subtitle={() => `${equipped}/${all.length} ${t('equipped')}`}
      favourite={makeFav('IotFleetStatus')}
      bar={<IotScopeBar />}
      figures={[
        { label: 'Vehicles', value: all.length, color: IOT_COLORS.fuel },
        { label: 'Equipped', value: equipped, color: IOT_COLORS.good },
        { label: 'Below threshold', value: low, color: low ? IOT_COLORS.bad : undefined },
      ]}
      of={fleet}
      filter={{
        chips: (
          <ChipRow
            options={[chip('all', 'All'), chip('low', 'Below threshold'), chip('unequipped', 'Not equipped')]}
            value={filter}
            onChange={setFilter}
          />
        ),
        rows: rows[shown],
        chosen: shown,
      }}
      placeholder={t('Plate, profile or accessory...')}
      searched={({ tag, profile_name, accessories }) => [tag, profile_name, accessories]}
      keyOf={({ vindex }) => vindex}
      renderCard={(vehicle) => <VehicleCard vehicle={vehicle} />}
      empty={
        <Empty glyph={IOT_GLYPHS.vehicle} title={t('No vehicle')} subtitle={t('No vehicle matches these filters.')} />
      }
    />
  );
}

function VehicleCard({ vehicle }: { vehicle: FleetFuelStatus }) {
  const t = useT();
  const { ink } = useTones();
  const { vindex, tag, fuel, profile_name, fuel_type, tank_capacity, tank_count, accessories } = vehicle;
  const color = LEVEL_COLORS[levelClass(vehicle)];
  const pills = [
    { title: profile_name, color: IOT_COLORS.blue },
    { title: t(fuel_type), color: IOT_COLORS.plain },
    {
      title: tank_capacity > 0 ? fmtAmount(tank_capacity, { decimals: [0, 2], unit: 'L' }) : '',
      color: IOT_COLORS.plain,
    },
    { title: tank_count > 1 ? `${tank_count} ${t('tanks')}` : '', color: IOT_COLORS.violet },
  ].filter(({ title }) => title);
  const last = [vehicle.last_update && fmtDateTime(vehicle.last_update), vehicle.install_ref].filter(Boolean);
  return (
    <RecordCard
      title={vehicleLabel(vehicle)}
      pill={
        isEquipped(vehicle)
          ? { title: t('Equipped'), color: IOT_COLORS.good }
          : { title: t('Not equipped'), color: IOT_COLORS.plain }
      }
      marks={
        <Text weight="bold" color={ink(color)} style={styles.level}>
          {fuel === null ? '—' : `${Math.round(fuel)}%`}
        </Text>
      }
      onPress={() => navigate('IotVehicleConfig', { vindex, tag })}
    >
      {fuel !== null && <RateBar label="Fuel level" rate={fuel} color={color} />}
      {pills.length > 0 && (
        <Pills>
          {pills.map((pill) => (
            <Pill key={`${pill.color} ${pill.title}`} {...pill} />
          ))}
        </Pills>
      )}
      {accessories ? <CardText lines={1}>{accessories}</CardText> : null}
      <CardText lines={1}>{last.join(' · ') || '—'}</CardText>
    </RecordCard>
  );
}

const styles = StyleSheet.create({ level: { minWidth: 38, textAlign: 'right' } });
