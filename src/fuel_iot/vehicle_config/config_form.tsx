/*
 * Lays out the fuel configuration of a vehicle as blocks of fields over one shared form.
 * `ConfigForm` holds no state of its own: each control takes its value and its change handler from
 * the form, and the values also decide which dependent fields are in sight. Numbers go through
 * `NumberEntry`, which adds the label and limits of their name, and profiles through
 * `ProfileField`, which chooses from a catalogue. The catalogues come in as a prop from
 * `useProfiles`, so they are not tied to the form of one vehicle.
 */
import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { useChoices, type Choices } from '@/core/state/choices';
import type { Form } from '@/core/state/forms';
import { Block, FormField, FormSwitch, NumberField, optionOf, readNumber, SelectField } from '@/kit';

import { FUEL_ENUMS, listSensorProfiles, listTankProfiles, listVehicleProfiles } from '../api/profiles';
import { useScopeKey } from '../shared/scope_key';
import { NUMBER_LABELS, NUMBER_LIMITS, type ConfigFields } from './config_fields';

interface ConfigFormProps {
  /**
   * Numbers are texts in here, as typed; they become numbers only in `configOf`.
   */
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
  // `field` gives a control its props, `values` is for what depends on another field. The GPS
  // factor stays in sight with its switch off while its text is malformed: with '1.2.3' typed and
  // then hidden, `lackOf` would refuse the save over a field that the user can't see. The OBD and
  // CAN texts have no such check, so their switches alone decide.
  const { values, field } = form;
  const { vehicles, tanks, sensors } = profiles;
  // The label is the value itself, so the methods read as the server names them.
  const methods = FUEL_ENUMS.smoothing_method.map((value) => ({ value: String(value), label: value }));
  // An empty method shows as 'ewma', but the form's own value is left alone until the user picks
  // one.
  const method = values.smoothing_method || 'ewma';
  return (
    <>
      <Block title={t('Profiles')}>
        <ProfileField label="Vehicle profile" of={vehicles} {...field('vehicle_profile_id')} />
        <ProfileField label="Tank 1" of={tanks} {...field('tank1_profile_id')} />
        <ProfileField label="Sensor 1" of={sensors} {...field('tank1_sensor_id')} />
        <FormField
          label="Channel 1¦sensor input"
          hint="Physical input on the tracker, as the driver numbers it."
          {...field('tank1_io_channel')}
        />
        <NumberEntry form={form} name="tank1_coefficient" />
        <ProfileField label="Tank 2" of={tanks} {...field('tank2_profile_id')} />
        <ProfileField label="Sensor 2" of={sensors} {...field('tank2_sensor_id')} />
        <FormField label="Channel 2¦sensor input" {...field('tank2_io_channel')} />
        <NumberEntry form={form} name="tank2_coefficient" />
      </Block>

      <Block title={t('Measurement sources')}>
        <FormSwitch label="OBD" {...field('obd_enabled')} />
        {values.obd_enabled && <FormField label="OBD fuel PID" {...field('obd_fuel_pid')} />}
        <FormSwitch label="CAN bus" {...field('can_enabled')} />
        {values.can_enabled && <FormField label="CAN message id" {...field('can_fuel_message_id')} />}
        <FormSwitch
          label="Consumption from GPS"
          hint="Estimate from distance when no sensor is fitted."
          {...field('gps_consumption_enabled')}
        />
        {/* What can't be saved must be in sight. */}
        {(values.gps_consumption_enabled ||
          readNumber(values.gps_consumption_factor, NUMBER_LIMITS.gps_consumption_factor).error) && (
          <NumberEntry form={form} name="gps_consumption_factor" />
        )}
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
          <FormSwitch label="On refill" {...field('alert_on_refill')} />
          <FormSwitch label="On loss" {...field('alert_on_loss')} />
          <FormSwitch label="On theft" {...field('alert_on_theft')} />
          <FormSwitch label="On low level" {...field('alert_on_low_level')} />
        </View>
        <FormSwitch label="By email" {...field('alert_email_enabled')} />
        {values.alert_email_enabled && (
          <FormField label="Email addresses" multiline keyboardType="email-address" {...field('alert_emails')} />
        )}
        <FormSwitch label="By SMS" {...field('alert_sms_enabled')} />
        {values.alert_sms_enabled && (
          <FormField label="Phone numbers" keyboardType="phone-pad" {...field('alert_phones')} />
        )}
      </Block>
    </>
  );
}

/**
 * `name` is limited to the fields that have an entry in `NUMBER_LABELS`, so a text or a switch
 * can't be passed by mistake.
 */
function NumberEntry({ form, name, hint }: ConfigFormProps & { name: keyof typeof NUMBER_LABELS; hint?: TextKey }) {
  // The limits are the ones `lackOf` checks before a save, so the field and the save agree on what
  // is wrong. A new number needs an entry in both tables.
  return <NumberField label={NUMBER_LABELS[name]} hint={hint} {...form.field(name)} {...NUMBER_LIMITS[name]} />;
}

interface ProfileFieldProps {
  label: TextKey;
  of: Choices<{ id: number; name: string }>;
  /**
   * 0 means no profile, and has its own option ahead of the catalogue's.
   */
  value: number;
  onChange: (id: number) => void;
}

/** A profile that its catalogue lacks, or that could not be read, shows by its number and is kept. */
function ProfileField({ of, ...field }: ProfileFieldProps) {
  // The placeholder covers a value without an option: if the catalogue has no profile 12, the
  // field reads '#12', and the 12 stays in the form until another is chosen. Opening the list
  // calls the catalogue's `retry`. `of` is taken out of the props beforehand, so the select gets
  // only the label, value and handler.
  return (
    <SelectField
      {...field}
      options={[{ value: 0, label: 'None' }, ...of.options.map(optionOf)]}
      placeholder={`#${field.value}`}
      onOpen={of.retry}
      searchable
    />
  );
}

/**
 * The two alarm levels share a row; `minWidth: 0` lets each half shrink below its content, so they
 * stay equally wide.
 */
const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 10 },
  half: { flex: 1, minWidth: 0 },
});
