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
      <TextEntry form={form} name="tag" label="Registration" />
      <TextEntry form={form} name="tag2" label="Second registration" />
      <SelectField
        label="Brand"
        glyph="vehicle_setting"
        options={choices.brands}
        value={brand}
        placeholder={brand || undefined}
        onChange={(chosen) => form.set('brand', chosen)}
        searchable
      />
      <TextEntry form={form} name="model" label="Model" />
      <FigureEntry form={form} name="year" />
      <SelectField
        label="Country"
        options={choices.countries}
        value={country}
        placeholder={country || undefined}
        onChange={(chosen) => form.set('country', chosen)}
        searchable
      />
    </Section>
  );
}

export function Assignment({ form, choices }: SectionProps) {
  return (
    <Section glyph="vehicle_group" title="Assignment">
      <SelectField
        label="Group"
        glyph="vehicle_group"
        options={choices.groups}
        value={form.values.groupid}
        onChange={(chosen) => form.set('groupid', chosen)}
        searchable
      />
      <SelectField
        label="Default driver"
        glyph="driver"
        options={choices.drivers}
        value={form.values.default_driverid}
        onChange={(chosen) => form.set('default_driverid', chosen)}
        searchable
      />
    </Section>
  );
}

export function TrackerSettings({ form }: Bound) {
  const t = useT();
  const { speed, mileage } = form.values;
  // A speed can be set on the tracker but not taken away.
  const none = form.was.speed ? [] : [{ value: 0, label: t('System default') }];
  return (
    <Section glyph="vehicle_up" title="Settings">
      <SelectField
        label={`${t('Max Speed')} (km/h)`}
        glyph="vehicle_up"
        options={[...none, ...SPEEDS.map(speedOption)]}
        value={speed}
        placeholder={speedOption(speed).label}
        onChange={(chosen) => form.set('speed', chosen)}
        searchable={false}
      />
      {newSpeed(form.was, form.toSave) && <Warning text="Changing the speed sends a new setting to the tracker." />}
      <FigureEntry
        form={form}
        name="odometer"
        hint={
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

function TextEntry({ form, name, label }: Bound & { name: 'tag' | 'tag2' | 'model'; label: string }) {
  return (
    <FormField
      label={label}
      value={form.values[name]}
      onChange={(typed) => form.set(name, typed)}
      autoCapitalize="words"
    />
  );
}

function FigureEntry({ form, name, hint }: Bound & { name: keyof typeof FIGURES; hint?: string }) {
  const { label, limits } = FIGURES[name];
  return (
    <NumberField
      label={label}
      hint={hint}
      {...limits}
      value={form.values[name]}
      onChange={(typed) => form.set(name, name === 'year' ? typed.replace(/\D/g, '') : typed)}
    />
  );
}
