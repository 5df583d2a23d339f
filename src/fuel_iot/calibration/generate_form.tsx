import { Alert } from '@/core/dialogs/alerts';
import { fill, useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { useWrite } from '@/core/state/write';
import { Editor, NumberField, numberText } from '@/kit';
import { Notice } from '@/kit/states/notice';

import { generateCalibration, type CalibrationPoint } from '../api/calibration';
import { readTyped } from '../shared/typed_numbers';
import { replaceTable } from './replace_table';
import type { TankChoice } from './tank_page';

const LEAST_STEPS = 2;

interface GenerateFormProps {
  tank: TankChoice;
  /** Those of the present table. */
  points: readonly CalibrationPoint[];
  /** The table may be another one. */
  onChanged: () => void;
  onClose: () => void;
}

/** Puts an even table in the place of a tank's, for the server to compute. */
export function GenerateForm({ tank, points, onChanged, onClose }: GenerateFormProps) {
  const t = useT();
  const title = t('Calibration');
  const { write, busy } = useWrite();
  const holds = tank.profile?.capacity_liters || undefined;
  const limits = { capacity: { min: 0, max: holds }, min_sensor: {}, max_sensor: {}, steps: { whole: true } };
  const opened = {
    capacity: numberText(holds),
    min_sensor: '',
    max_sensor: '',
    steps: '11',
  };
  const { values, field, changed } = useDraft(tank.id, opened);

  const generate = () => {
    const { numbers, malformed } = readTyped(values, limits);
    const { capacity, min_sensor, max_sensor, steps = 0 } = numbers;
    if (malformed) return Alert.alert(title, t('Malformed form'));
    if (capacity === undefined || min_sensor === undefined || max_sensor === undefined || steps < LEAST_STEPS) {
      return Alert.alert(title, t('Fill the capacity, both bounds and at least 2 steps.'));
    }
    const table = { tank_profile_id: tank.id, capacity, min_sensor, max_sensor, steps };
    const replaced = fill(t('This REPLACES the whole calibration table of {0}.'), tank.name);
    const question = (lost: readonly CalibrationPoint[]) => ({
      title: t('Generate the table'),
      text: `${replaced}\n\n${lost.length} ${t('existing points will be lost.')}`,
      accept: t('Generate'),
      danger: true,
    });
    write(
      (agree) =>
        replaceTable({
          tank: tank.id,
          shown: points,
          askAgain: (now) =>
            agree({
              ...question(now),
              title: t('This has been changed meanwhile'),
              of: now,
              onDecline: onChanged,
            }),
          replace: () => generateCalibration(table),
          size: steps,
        }),
      { ask: question(points), title, refused: 'Failed', ended: onChanged, back: onClose },
    );
  };

  return (
    <Editor
      title={t('Generate the table')}
      subtitle={t('Linear, as a starting point')}
      changed={changed}
      saving={busy}
      onSave={generate}
      saveTitle={t('Generate')}
      onClose={onClose}
    >
      <Notice>{t('This replaces every existing point of the profile.')}</Notice>
      <NumberField label="Capacity (L)" {...field('capacity')} {...limits.capacity} />
      <NumberField label="Sensor value when empty" {...field('min_sensor')} {...limits.min_sensor} />
      <NumberField label="Sensor value when full" {...field('max_sensor')} {...limits.max_sensor} />
      <NumberField
        label="Steps"
        hint="Number of points, bounds included."
        {...field('steps')}
        {...limits.steps}
        min={LEAST_STEPS}
      />
    </Editor>
  );
}
