import { useT } from '@/core/i18n';
import type { Form } from '@/core/state/forms';
import { FormField, FormSwitch, NumberField, SelectField } from '@/kit';

import { speedOption, SPEEDS, type Choices } from './choices';
import { Section, Warning } from './parts';
import { FIGURES, FUEL_FIGURES, newOdometer, newSpeed, unreadable, type VehicleForm } from './vehicle_form';

interface SectionProps {
  form: Form<VehicleForm>;
  choices: Choices;
}

type Bound = Pick<SectionProps, 'form'>;

export function Identification({ form, choices }: SectionProps) {
  const { brand, country } = form.values;
  return (
    <Section glyph="vehicle_setting" title="Identification">
      <FormField label="Registration" {...form.field('tag')} autoCapitalize="words" />
      <FormField label="Second registration" {...form.field('tag2')} autoCapitalize="words" />
      <SelectField
        label="Brand"
        glyph="vehicle_setting"
        options={choices.brands}
        {...form.field('brand')}
        placeholder={brand || undefined}
        searchable
      />
      <FormField label="Model" {...form.field('model')} autoCapitalize="words" />
      <FigureEntry form={form} name="year" />
      <SelectField
        label="Country"
        options={choices.countries}
        {...form.field('country')}
        placeholder={country || undefined}
        searchable
      />
    </Section>
  );
}

export function Assignment({ form, choices }: SectionProps) {
  return (
    <Section glyph="vehicle_group" title="Assignment">
      <SelectField label="Group" glyph="vehicle_group" options={choices.groups} {...form.field('groupid')} searchable />
      <SelectField
        label="Default driver"
        glyph="driver"
        options={choices.drivers}
        {...form.field('default_driverid')}
        searchable
      />
    </Section>
  );
}

export function TrackerSettings({ form }: Bound) {
  const t = useT();
  const { speed, mileage } = form.values;
  // A speed can be set on the tracker but not taken away.
  const none = form.was.speed ? [] : [{ value: 0, label: 'System default' as const }];
  return (
    <Section glyph="vehicle_up" title="Settings">
      <SelectField
        name={`${t('Max Speed')} (km/h)`}
        glyph="vehicle_up"
        options={[...none, ...SPEEDS.map(speedOption)]}
        {...form.field('speed')}
        placeholder={speedOption(speed).name}
        searchable={false}
      />
      {newSpeed(form.was, form.toSave) && <Warning text="Changing the speed sends a new setting to the tracker." />}
      <FigureEntry
        form={form}
        name="odometer"
        note={
          form.was.mileage === undefined
            ? undefined
            : `${t('Distance counted by the tracker')} : ${Math.round(mileage)} km`
        }
      />
      {newOdometer(form.was, form.toSave) && (
        <Warning text="The initial odometer will be recalculated from this value." />
      )}
    </Section>
  );
}

export function Fuel({ form }: Bound) {
  const isOn = form.values.cons_mode !== 0;
  // What can't be saved must be in sight.
  const isShown = isOn || unreadable(form.values, FUEL_FIGURES);
  return (
    <Section glyph="fuelpump" title="Fuel">
      <FormSwitch
        label="Fuel management"
        hint="Enables consumption computation for this vehicle"
        value={isOn}
        onChange={(on) => form.set('cons_mode', on ? 1 : 0)}
      />
      {isShown && FUEL_FIGURES.map((name) => <FigureEntry key={name} form={form} name={name} />)}
    </Section>
  );
}

function FigureEntry({ form, name, note }: Bound & { name: keyof typeof FIGURES; note?: string }) {
  const { label, limits } = FIGURES[name];
  return (
    <NumberField
      label={label}
      note={note}
      {...limits}
      value={form.values[name]}
      onChange={(typed) => form.set(name, name === 'year' ? typed.replace(/\D/g, '') : typed)}
    />
  );
}
