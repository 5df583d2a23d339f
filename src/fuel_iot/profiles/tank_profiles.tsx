import { useT } from '@/core/i18n';
import { FormField, NumberField, SelectField, type Editing } from '@/kit';

import { deleteTankProfile, listTankProfiles, saveTankProfile, type TankProfile } from '../api/profiles';
import { IOT_COLORS } from '../kit';
import type { Kind } from './catalogue';
import { ProfileEditor, useProfileForm } from './profile_form';

const BLANK = {
  name: '',
  manufacturer: '',
  model: '',
  shape: 'rectangular',
  capacity_liters: '',
  usable_capacity: '',
  reserve_liters: '',
  sensor_type: 'resistive',
  calibration_type: 'linear',
};

const NUMBERS = { capacity_liters: { min: 0 }, usable_capacity: { min: 0 }, reserve_liters: { min: 0 } };

function TankForm({ editing }: { editing: Editing<TankProfile> }) {
  const t = useT();
  const form = useProfileForm(editing.row, BLANK, NUMBERS);
  return (
    <ProfileEditor title={t('New tank profile')} editing={editing} form={form} save={saveTankProfile}>
      <FormField label="Manufacturer" {...form.text('manufacturer')} autoCapitalize="words" />
      <FormField label="Model" {...form.text('model')} />
      <SelectField label="Shape" {...form.choice('shape')} />
      <NumberField label="Capacity (L)" {...form.number('capacity_liters')} />
      <NumberField
        label="Usable capacity (L)"
        hint="What the sensor can actually read."
        {...form.number('usable_capacity')}
      />
      <NumberField label="Reserve (L)" {...form.number('reserve_liters')} />
      <SelectField label="Sensor type" {...form.choice('sensor_type')} />
      <SelectField label="Calibration type" {...form.choice('calibration_type')} />
    </ProfileEditor>
  );
}

export const TANK_PROFILES: Kind<TankProfile> = {
  label: 'Tank profiles',
  color: IOT_COLORS.fuel,
  list: listTankProfiles,
  remove: deleteTankProfile,
  Form: TankForm,
  details: ({ manufacturer, model, capacity_liters }) => [
    manufacturer,
    model,
    capacity_liters ? `${capacity_liters} L` : '',
  ],
  marks: ({ shape, sensor_type, calibration_type }, word) => [
    { title: word(shape), color: IOT_COLORS.fuel },
    { title: word(sensor_type), color: IOT_COLORS.plain },
    { title: word(calibration_type), color: IOT_COLORS.violet },
  ],
};
