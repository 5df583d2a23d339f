import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useChoices, type Choices } from '@/core/state/choices';
import type { Form } from '@/core/state/forms';
import { FormField, FormSwitch, NumberField, SelectField } from '@/kit';
import { Block } from '@/kit/records/cards';
import { nameOf } from '@/kit/records/records';

import { FUEL_ENUMS, listSensorProfiles, listTankProfiles, listVehicleProfiles } from '../api/profiles';
import { useScopeKey } from '../shared/scope_key';
import { NUMBER_LABELS, NUMBER_LIMITS, type ConfigFields } from './config_fields';

interface ConfigFormProps {
  form: Form<ConfigFields>;
}

/** The catalogues that a configuration chooses from, read once for all vehicles. */
export const useProfiles = () => ({
  vehicles: useChoices(listVehicleProfiles, useScopeKey('vehicle profiles')),
  tanks: useChoices(listTankProfiles, useScopeKey('tank profiles')),
  sensors: useChoices(listSensorProfiles, useScopeKey('sensor profiles')),
});

/** What the switches hide keeps its text, and is saved with the rest. */
export function ConfigForm({ form, profiles }: ConfigFormProps & { profiles: ReturnType<typeof useProfiles> }) {
  const t = useT();
  const { values } = form;
  const { vehicles, tanks, sensors } = profiles;
  const methods = FUEL_ENUMS.smoothing_method.map((value) => ({ value: String(value), label: t(value) }));
  const method = values.smoothing_method || 'ewma';
  return (
    <>
      <Block title={t('Profiles')}>
        <ProfileEntry form={form} name="vehicle_profile_id" label="Vehicle profile" of={vehicles} />
        <ProfileEntry form={form} name="tank1_profile_id" label="Tank 1" of={tanks} />
        <ProfileEntry form={form} name="tank1_sensor_id" label="Sensor 1" of={sensors} />
        <TextEntry
          form={form}
          name="tank1_io_channel"
          label="Channel 1"
          hint="Physical input on the tracker, as the driver numbers it."
        />
        <NumberEntry form={form} name="tank1_coefficient" />
        <ProfileEntry form={form} name="tank2_profile_id" label="Tank 2" of={tanks} />
        <ProfileEntry form={form} name="tank2_sensor_id" label="Sensor 2" of={sensors} />
        <TextEntry form={form} name="tank2_io_channel" label="Channel 2" />
        <NumberEntry form={form} name="tank2_coefficient" />
      </Block>

      <Block title={t('Measurement sources')}>
        <SwitchEntry form={form} name="obd_enabled" label="OBD" />
        {values.obd_enabled && <TextEntry form={form} name="obd_fuel_pid" label="OBD fuel PID" />}
        <SwitchEntry form={form} name="can_enabled" label="CAN bus" />
        {values.can_enabled && <TextEntry form={form} name="can_fuel_message_id" label="CAN message id" />}
        <SwitchEntry
          form={form}
          name="gps_consumption_enabled"
          label="Consumption from GPS"
          hint="Estimate from distance when no sensor is fitted."
        />
        {values.gps_consumption_enabled && <NumberEntry form={form} name="gps_consumption_factor" />}
      </Block>

      <Block title={t('Smoothing')}>
        <SelectField
          label="Method"
          options={methods}
          value={method}
          placeholder={t(method)}
          onChange={(chosen) => form.set('smoothing_method', chosen)}
        />
        <NumberEntry form={form} name="smoothing_window" hint="Number of samples kept to damp the noise." />
      </Block>

      <Block title={t('Thresholds')}>
        <NumberEntry form={form} name="refill_threshold_pct" hint="A rise above this becomes a refill event." />
        <NumberEntry form={form} name="loss_threshold_pct" hint="A drop above this becomes a loss event." />
        <View style={styles.pair}>
          <View style={styles.half}>
            <NumberEntry form={form} name="alarm_low_level_pct" />
          </View>
          <View style={styles.half}>
            <NumberEntry form={form} name="alarm_critical_level_pct" />
          </View>
        </View>
      </Block>

      <Block title={t('Alerts')}>
        <View>
          <SwitchEntry form={form} name="alert_on_refill" label="On refill" />
          <SwitchEntry form={form} name="alert_on_loss" label="On loss" />
          <SwitchEntry form={form} name="alert_on_theft" label="On theft" />
          <SwitchEntry form={form} name="alert_on_low_level" label="On low level" />
        </View>
        <SwitchEntry form={form} name="alert_email_enabled" label="By email" />
        {values.alert_email_enabled && (
          <FormField
            label="Email addresses"
            multiline
            keyboardType="email-address"
            value={values.alert_emails}
            onChange={(typed) => form.set('alert_emails', typed)}
          />
        )}
        <SwitchEntry form={form} name="alert_sms_enabled" label="By SMS" />
        {values.alert_sms_enabled && (
          <FormField
            label="Phone numbers"
            keyboardType="phone-pad"
            value={values.alert_phones}
            onChange={(typed) => form.set('alert_phones', typed)}
          />
        )}
      </Block>
    </>
  );
}

/** The fields that hold a kind of value. */
type NameOf<Value> = {
  [Name in keyof ConfigFields]: ConfigFields[Name] extends Value ? Name : never;
}[keyof ConfigFields];

interface EntryProps<Value> extends ConfigFormProps {
  name: NameOf<Value>;
  label: string;
  hint?: string;
}

function TextEntry({ form, name, ...field }: EntryProps<string>) {
  return <FormField {...field} value={form.values[name]} onChange={(typed) => form.set(name, typed)} />;
}

function NumberEntry({ form, name, hint }: ConfigFormProps & { name: keyof typeof NUMBER_LABELS; hint?: string }) {
  return (
    <NumberField
      label={NUMBER_LABELS[name]}
      hint={hint}
      value={form.values[name]}
      onChange={(typed) => form.set(name, typed)}
      {...NUMBER_LIMITS}
    />
  );
}

function SwitchEntry({ form, name, ...field }: EntryProps<boolean>) {
  return <FormSwitch {...field} value={form.values[name]} onChange={(on) => form.set(name, on)} />;
}

interface ProfileEntryProps extends EntryProps<number> {
  of: Choices<{ id: number; name: string }>;
}

/** A profile that its catalogue lacks, or that could not be read, shows by its number and is kept. */
function ProfileEntry({ form, name, label, of }: ProfileEntryProps) {
  const t = useT();
  const options = of.options.map((profile) => ({ value: profile.id, label: nameOf(profile) }));
  return (
    <SelectField
      label={label}
      options={[{ value: 0, label: t('None') }, ...options]}
      value={form.values[name]}
      placeholder={`#${form.values[name]}`}
      onOpen={of.retry}
      onChange={(id) => form.set(name, id)}
      searchable
    />
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 10 },
  half: { flex: 1, minWidth: 0 },
});
