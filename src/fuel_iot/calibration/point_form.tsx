import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { NumberField, numberText, RecordEditor, type Editing } from '@/kit';

import type { CalibrationPoint } from '../api/calibration';
import { readTyped } from '../shared/typed_numbers';

/** A point is one measurement: its volume says nothing about another reading. */
const TOGETHER = [{ kinds: ['sensor_value', 'volume_liters'] }] as const;

type Fields = Omit<CalibrationPoint, 'id'>;

interface PointFormProps {
  /** Litres that the tank holds; 0 where that isn't known. */
  capacity: number;
  editing: Editing<CalibrationPoint>;
  create: (point: Fields) => Promise<unknown>;
  update: (point: CalibrationPoint) => Promise<unknown>;
}

export function PointForm({ capacity, editing, create, update }: PointFormProps) {
  const t = useT();
  const { row } = editing;
  const opened = {
    sensor_value: numberText(row?.sensor_value),
    volume_liters: numberText(row?.volume_liters),
    temperature_ref: numberText(row?.temperature_ref),
  };
  const { values, field, changed } = useDraft(row?.id, opened);
  const limits = { sensor_value: {}, volume_liters: { min: 0, max: capacity || undefined }, temperature_ref: {} };
  const { numbers, malformed } = readTyped(values, limits, row && opened);
  const { sensor_value, volume_liters, temperature_ref = null } = numbers;
  const isMissing = sensor_value === undefined || volume_liters === undefined;

  return (
    <RecordEditor
      title={t(row ? 'Edit the point' : 'New point')}
      editing={editing}
      changed={changed}
      lacking={malformed ? 'Malformed form' : isMissing ? 'Give a sensor value and a volume.' : undefined}
      record={{ sensor_value: sensor_value ?? 0, volume_liters: volume_liters ?? 0, temperature_ref }}
      together={TOGETHER}
      create={create}
      update={update}
    >
      <NumberField
        label="Sensor value"
        hint="Raw reading, in the sensor's own unit."
        {...field('sensor_value')}
        {...limits.sensor_value}
      />
      <NumberField
        label="Volume (L)"
        hint="Litres actually in the tank at that reading."
        {...field('volume_liters')}
        {...limits.volume_liters}
      />
      <NumberField
        label="Reference temperature"
        hint="Optional. Diesel expands with heat."
        unit="°C"
        {...field('temperature_ref')}
        {...limits.temperature_ref}
      />
    </RecordEditor>
  );
}
