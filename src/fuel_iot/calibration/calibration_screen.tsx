import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { Button, ChipRow, Empty, LoadedList, useRecords } from '@/kit';

import {
  addCalibrationPoint,
  byReading,
  deleteCalibrationPoint,
  listCalibration,
  listCalibrationHistory,
  updateCalibrationPoint,
  type CalibrationPoint,
} from '../api/calibration';
import { IOT_ACCENT, IOT_COLORS, IOT_GLYPHS } from '../kit';
import { GenerateForm } from './generate_form';
import { PointForm } from './point_form';
import { PointRow } from './point_row';
import { endsOf, pointText, readingText } from './points';
import { Probe } from './probe';
import { TankPage, useTankChoice } from './tank_page';
import { Versions } from './versions';

export function IotCalibrationScreen({ route }: ScreenProps<'IotCalibration'>) {
  const t = useT();
  const tank = useTankChoice(route.params?.tank_profile_id);
  const { points, versions, records, reload } = useTable(tank.id);
  const [tab, setTab] = useState<'points' | 'history'>('points');
  const [isGenerating, setGenerating] = useState(false);
  const ends = endsOf(points.data);
  const count = points.data?.length;

  return (
    <TankPage
      title={t('Tank calibration')}
      tank={tank}
      figures={[
        { label: 'Points', value: count ?? '—', color: IOT_ACCENT },
        {
          label: 'Sensor range',
          value: ends ? `${readingText(ends.low.sensor_value)}–${readingText(ends.high.sensor_value)}` : '—',
          color: IOT_COLORS.blue,
        },
        { label: 'Full', value: ends ? `${ends.high.volume_liters} L` : '—', color: IOT_COLORS.fuel },
      ]}
      beside={
        <Button
          title={t('Generate')}
          variant="secondary"
          // What it would replace must be known.
          disabled={!points.data}
          onPress={() => setGenerating(true)}
        />
      }
      onRefresh={reload}
      refreshing={points.loading}
    >
      <ChipRow
        options={[
          { value: 'points', name: `${t('Points')} (${count ?? '—'})` },
          { value: 'history', name: `${t('History')} (${versions.data?.length ?? '—'})` },
        ]}
        value={tab}
        onChange={setTab}
      />
      {tab === 'history' ? (
        <Versions
          tank={tank.id}
          of={{ ...versions, reload }}
          points={points.data}
          onSent={() => {
            setTab('points');
            reload();
          }}
        />
      ) : (
        <LoadedList
          of={{ ...points, reload }}
          withReason
          keyOf={({ id }) => id}
          header={
            ends && (
              <View style={styles.probe}>
                <Probe tank={tank} points={points.data} />
              </View>
            )
          }
          renderItem={(point, position) => (
            <PointRow points={points.data!} position={position} {...records.presses(point)} />
          )}
          empty={
            <Empty
              glyph={IOT_GLYPHS.profile}
              title={t('No calibration point')}
              subtitle={t('Add points measured on the tank, or generate a linear table to start from.')}
            />
          }
          onAdd={records.add}
        />
      )}
      {records.editing && (
        <PointForm
          capacity={tank.profile?.capacity_liters ?? 0}
          editing={records.editing}
          create={records.create}
          update={records.update}
        />
      )}
      {isGenerating && (
        <GenerateForm tank={tank} points={points.data ?? []} onChanged={reload} onClose={() => setGenerating(false)} />
      )}
    </TankPage>
  );
}

/** A tank's points and the versions that every change leaves. With another tank both are gone at once. */
function useTable(tank: number) {
  const t = useT();
  const key = tank || null;
  const versions = useLoad(key, () => listCalibrationHistory(tank));
  const recorded = <Result,>(change: Promise<Result>) => change.finally(versions.reloadQuietly);
  const { loaded, editing, add, presses } = useRecords({
    key,
    title: t('Calibration'),
    question: t('Delete the point'),
    list: () => listCalibration(tank),
    remove: (id) => recorded(deleteCalibrationPoint(id)),
    called: pointText,
  });
  // A point may have another place in the table once its reading has changed.
  const stored = (changes: Partial<CalibrationPoint>) => {
    editing?.onStored(changes);
    loaded.change((points) => [...points].sort(byReading));
  };
  return {
    points: loaded,
    versions,
    reload: () => {
      loaded.reload();
      versions.reload();
    },
    records: {
      editing: editing && { ...editing, onStored: stored },
      add,
      presses,
      create: (point: Omit<CalibrationPoint, 'id'>) => recorded(addCalibrationPoint(tank, point)),
      update: (point: CalibrationPoint) => recorded(updateCalibrationPoint(point)),
    },
  };
}

const styles = StyleSheet.create({ probe: { padding: 12 } });
