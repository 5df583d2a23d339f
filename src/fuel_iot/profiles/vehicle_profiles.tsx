import { useT } from '@/core/i18n';
import { FormField, NumberField, SelectField, type Editing } from '@/kit';

import {
  deleteVehicleProfile,
  listVehicleProfiles,
  saveVehicleProfile,
  type VehicleFuelProfile,
} from '../api/profiles';
import { IOT_COLORS } from '../kit';
import type { Kind } from './catalogue';
import { ProfileEditor, useProfileForm } from './profile_form';

const BLANK = {
  name: '',
  description: '',
  vehicle_type: 'light',
  fuel_type: 'diesel',
  tank_count: '1',
  primary_source: 'analog',
  secondary_source: 'none',
  consumption_method: 'sensor',
};

const NUMBERS = { tank_count: { min: 0, whole: true } };

function VehicleForm({ editing }: { editing: Editing<VehicleFuelProfile> }) {
  const t = useT();
  const form = useProfileForm(editing.row, BLANK, NUMBERS);
  return (
    <ProfileEditor
      title={t('New vehicle profile')}
      editing={editing}
      form={form}
      usual={{ tank_count: 1 }}
      save={saveVehicleProfile}
    >
      <FormField label="Description" {...form.text('description')} autoCapitalize="sentences" multiline />
      <SelectField label="Vehicle type" {...form.choice('vehicle_type')} />
      <SelectField label="Fuel type" {...form.choice('fuel_type')} />
      <NumberField label="Tank count" {...form.number('tank_count')} />
      <SelectField label="Primary source" {...form.choice('primary_source')} />
      <SelectField label="Secondary source" {...form.choice('secondary_source')} />
      <SelectField label="Consumption method" {...form.choice('consumption_method')} />
    </ProfileEditor>
  );
}

export const VEHICLE_PROFILES: Kind<VehicleFuelProfile> = {
  label: 'Vehicle profiles',
  color: IOT_COLORS.blue,
  list: listVehicleProfiles,
  remove: deleteVehicleProfile,
  Form: VehicleForm,
  details: ({ vehicle_type, fuel_type, tank_count }, word) => [
    word(vehicle_type),
    word(fuel_type),
    `${tank_count} ${word(tank_count === 1 ? 'tank' : 'tanks')}`,
  ],
  marks: ({ primary_source, secondary_source, consumption_method }, word) => [
    { title: word(primary_source), color: IOT_COLORS.blue },
    { title: secondary_source === 'none' ? '' : word(secondary_source), color: IOT_COLORS.plain },
    { title: word(consumption_method), color: IOT_COLORS.violet },
  ],
};
