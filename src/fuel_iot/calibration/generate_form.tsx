import { Alert } from '@/core/dialogs/alerts';
import { fill, useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { useWrite } from '@/core/state/write';
import { Editor, NumberField, numberText } from '@/kit';
import { Notice } from '@/kit/states/notice';

import { generateCalibration } from '../api/calibration';
import { readTyped } from '../shared/typed_numbers';
import type { TankChoice } from './tank_page';

const LIMITS = { capacity: { min: 0 }, min_sensor: {}, max_sensor: {}, steps: { whole: true } };
const LEAST_STEPS = 2;

interface GenerateFormProps {
  tank: TankChoice;
  /** How many points the table has now. */
  count: number;
  onSent: () => void;
  onClose: () => void;
}

/** Puts an even table in the place of a tank's, for the server to compute. */
export function GenerateForm({ tank, count, onSent, onClose }: GenerateFormProps) {
  const t = useT();
  const title = t('Calibration');
  const { write, busy } = useWrite();
  const opened = {
    capacity: numberText(tank.profile?.capacity_liters || undefined),
    min_sensor: '',
    max_sensor: '',
    steps: '11',
  };
  const { values, field, changed } = useDraft(tank.id, opened);

  const generate = () => {
    const { numbers, malformed } = readTyped(values, LIMITS);
    const { capacity, min_sensor, max_sensor, steps = 0 } = numbers;
    if (malformed) return Alert.alert(title, t('Malformed form'));
    if (capacity === undefined || min_sensor === undefined || max_sensor === undefined || steps < LEAST_STEPS) {
      return Alert.alert(title, t('Fill the capacity, both bounds and at least 2 steps.'));
    }
    const lost = `${count} ${t('existing points will be lost.')}`;
    write(() => generateCalibration({ tank_profile_id: tank.id, capacity, min_sensor, max_sensor, steps }), {
      ask: {
        title: t('Generate the table'),
        text: `${fill(t('This REPLACES the whole calibration table of {0}.'), tank.name)}\n\n${lost}`,
        accept: t('Generate'),
        danger: true,
      },
      title,
      refused: 'Failed',
      ended: onSent,
      back: onClose,
    });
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
      <NumberField label="Capacity (L)" {...field('capacity')} {...LIMITS.capacity} />
      <NumberField label="Sensor value when empty" {...field('min_sensor')} {...LIMITS.min_sensor} />
      <NumberField label="Sensor value when full" {...field('max_sensor')} {...LIMITS.max_sensor} />
      <NumberField
        label="Steps"
        hint="Number of points, bounds included."
        {...field('steps')}
        {...LIMITS.steps}
        min={LEAST_STEPS}
      />
    </Editor>
  );
}
