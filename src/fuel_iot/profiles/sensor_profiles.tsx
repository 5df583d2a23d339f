/*
 * Defines the sensor kind for the profiles page: how its rows are listed, removed, summed up on a
 * card and edited. `useCatalogue` takes `SENSOR_PROFILES` and draws `SensorForm` while a profile
 * is being edited. The form leaves draft, checks and saving to the shared profile form and adds
 * only its own controls.
 */
import { useT } from '@/core/i18n';
import { FormField, FormSwitch, NumberField, SelectField, type Editing } from '@/kit';

import { deleteSensorProfile, listSensorProfiles, saveSensorProfile, type SensorProfile } from '../api/profiles';
import { IOT_COLORS } from '../kit';
import type { Kind } from './catalogue';
import { ProfileEditor, useProfileForm } from './profile_form';

/**
 * Holds every field the form edits. Number fields start blank and are stored as 0 if left so,
 * because this form gives no usual values.
 */
const BLANK = {
  name: '',
  manufacturer: '',
  model: '',
  technology: 'analog',
  output_type: 'voltage',
  output_min: '',
  output_max: '',
  precision_percent: '',
  response_time_ms: '',
  temperature_compensation: false,
  io_ref_code: '',
};

/** Some sensors read below 0. */
const NUMBERS = {
  output_min: {},
  output_max: {},
  precision_percent: { min: 0, max: 100 },
  response_time_ms: { min: 0 },
};

/** The ends of its output are volts or amperes, as its type has it. */
const TOGETHER = [{ kinds: ['output_type'], fields: ['output_min', 'output_max'] }] as const;

function SensorForm({ editing }: { editing: Editing<SensorProfile> }) {
  const t = useT();
  // NUMBERS also decides which fields are read as numbers. A new number field must be listed there
  // as well as in BLANK, or it would be saved as the text that was typed.
  const form = useProfileForm(editing.row, BLANK, NUMBERS);
  return (
    <ProfileEditor
      title={t('New sensor profile')}
      editing={editing}
      form={form}
      together={TOGETHER}
      save={saveSensorProfile}
    >
      <FormField label="Manufacturer" {...form.text('manufacturer')} autoCapitalize="words" />
      <FormField label="Model" {...form.text('model')} />
      <SelectField label="Technology" {...form.choice('technology')} />
      <SelectField label="Output type" {...form.choice('output_type')} />
      <NumberField label="Output min" {...form.number('output_min')} />
      <NumberField label="Output max" {...form.number('output_max')} />
      <NumberField label="Precision (%)" {...form.number('precision_percent')} />
      <NumberField label="Response time (ms)" {...form.number('response_time_ms')} />
      <FormField
        label="I/O reference"
        hint="Physical input on the tracker, as the driver numbers it."
        {...form.text('io_ref_code')}
      />
      <FormSwitch label="Temperature compensation" {...form.flag('temperature_compensation')} />
    </ProfileEditor>
  );
}

export const SENSOR_PROFILES: Kind<SensorProfile> = {
  label: 'Sensor profiles',
  color: IOT_COLORS.violet,
  list: listSensorProfiles,
  remove: deleteSensorProfile,
  Form: SensorForm,
  details: ({ manufacturer, model, technology, io_ref_code }, word) => [
    manufacturer,
    model,
    word(technology),
    io_ref_code,
  ],
  // A mark with an empty title isn't drawn. Ends of -40 and 4095 give "-40–4095" and a precision
  // of 1 gives "±1%"; without an upper end or a precision that mark is left out.
  marks: ({ output_type, output_min, output_max, precision_percent }, word) => [
    { title: word(output_type), color: IOT_COLORS.violet },
    { title: output_max ? `${output_min}–${output_max}` : '', color: IOT_COLORS.plain },
    { title: precision_percent ? `±${precision_percent}%` : '', color: IOT_COLORS.plain },
  ],
};
