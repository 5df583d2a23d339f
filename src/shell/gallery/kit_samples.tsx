/*
 * Sample blocks of the kit's controls, put one under the other by the kit screen. Controls worth
 * trying are tied to local state, so they answer to a press or to typing; the others get fixed
 * values and a handler that does nothing. No choice made here is saved or sent, and it is gone
 * when the block is unmounted. Some samples share one state on purpose, to show two controls that
 * follow each other.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { presetDays, presetOptions } from '@/core/time/periods';
import {
  Badge,
  Button,
  Card,
  Chevron,
  ChipRow,
  ChoiceButton,
  ChoiceRow,
  DateField,
  FormField,
  FormSwitch,
  IconButton,
  InfoRow,
  ListRow,
  NumberField,
  PeriodBar,
  Pill,
  RateBar,
  SectionTitle,
  SelectField,
  TONES,
  UI_GLYPHS,
  type PickerOption,
} from '@/kit';
import { ColorField } from '@/kit/fields/color_field';

/**
 * Given to one button and one switch, to show them beside those in the usual colour.
 */
const ACCENT = '#b45309';
/**
 * Without `as const`, 'row' and 'wrap' would widen to plain strings, which the style types do not
 * accept.
 */
const line = { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 } as const;
/**
 * For controls that need a handler but have nothing to do. A field with a fixed value and this
 * handler keeps its text whatever is typed.
 */
const nothing = () => {};

/**
 * The disabled and loading samples get no `onPress`, so these controls must do without one.
 */
export function Actions() {
  return (
    <Card title="Buttons">
      <View style={{ gap: 10 }}>
        <View style={line}>
          <Button title="Primary" onPress={nothing} />
          <Button title="Secondary" variant="secondary" onPress={nothing} />
          <Button title="Danger" variant="danger" onPress={nothing} />
          <Button title="Ghost" variant="ghost" onPress={nothing} />
        </View>
        <View style={line}>
          <Button title="Disabled" disabled />
          <Button title="Loading" loading />
          <Button title="Small" size="sm" onPress={nothing} />
          <Button title="Accent" accent={ACCENT} onPress={nothing} />
        </View>
        <Button title="Large and wide" size="lg" block onPress={nothing} />
        <View style={line}>
          <IconButton glyph={UI_GLYPHS.edit} label="Edit" onPress={nothing} />
          <IconButton glyph={UI_GLYPHS.filter} label="Filter" count={3} onPress={nothing} />
          <IconButton glyph={UI_GLYPHS.del} label="Delete" color={TONES.darkRed} onPress={nothing} />
          <IconButton glyph={UI_GLYPHS.refresh} label="Refresh" disabled />
        </View>
      </View>
    </Card>
  );
}

/**
 * The last option has a `name` where the others have a `label`, so both forms are tried. 'All' has
 * no colour of its own.
 */
const STATES: readonly PickerOption<string>[] = [
  { value: 'all', label: 'All' },
  { value: 'moving', label: 'Moving', color: TONES.deepGreen },
  { value: 'stopped', label: 'Stopped', color: '#1d5df1' },
  { value: 'alarm', name: 'In alarm', color: TONES.darkRed },
];

export function Choices() {
  // Shared by the chips and the choice button below them: choosing 'Stopped' in one shows in the
  // other.
  const [state, setState] = useState('moving');
  const [sound, setSound] = useState(true);
  const [vibration, setVibration] = useState(false);
  return (
    <Card title="Choices">
      <ChipRow options={STATES} value={state} onChange={setState} scroll={false} />
      <FormSwitch name="Sound" note="For alarms and tasks" value={sound} onChange={setSound} />
      <FormSwitch name="Vibration" value={vibration} onChange={setVibration} accent={ACCENT} />
      <FormSwitch label="Not available" value={false} onChange={nothing} disabled />
      <ChoiceRow>
        <ChoiceButton label="Status" glyph={UI_GLYPHS.filter} options={STATES} value={state} onChange={setState} />
      </ChoiceRow>
    </Card>
  );
}

/**
 * Value and name are the same word. Ten makes give the select field a list of some length.
 */
const MAKES = ['Toyota', 'Hyundai', 'Mercedes', 'Renault', 'Peugeot', 'Isuzu', 'Hino', 'Scania', 'MAN', 'Sinotruk'].map(
  (name) => ({ value: name, name }),
);

const COLORS = [
  { value: TONES.red, label: 'Red' },
  { value: TONES.amber, label: 'Amber' },
  { value: TONES.green, label: 'Green' },
] as const;

/**
 * The order matters twice: the chips follow it, and `Fields` marks the first preset that fits.
 */
const PRESETS = presetOptions('today', 'yesterday', 'last7', 'lastmonth');

/**
 * Each field is controlled: it shows what the state holds, and a change comes back through
 * `onChange`. The samples with an error, a secret or a disabled field have fixed values, so that
 * their look cannot be typed away.
 */
export function Fields() {
  const [name, setName] = useState('LT 4587 A');
  const [notes, setNotes] = useState('');
  // Number fields hold text, not a number, so what was typed stays as it is: here with a space
  // between the thousands, and below with a decimal comma.
  const [tank, setTank] = useState('15 000');
  const [rate, setRate] = useState('7,5');
  // Undefined until a brand is chosen, which leaves room for the placeholder.
  const [make, setMake] = useState<string>();
  // Months count from 0, so this is 1 May 2026 at 10:30, local time. The date and time fields
  // share the value: clearing the date takes the time with it.
  const [day, setDay] = useState<Date | undefined>(new Date(2026, 4, 1, 10, 30));
  const [color, setColor] = useState<string>(TONES.amber);
  // The preset gives the days, and the hours are added to cover them from 00:00 to 23:59.
  const [period, setPeriod] = useState({ ...presetDays('last7'), from: '00:00', to: '23:59' });
  // Found again from the period instead of kept in a state of its own, so the chips follow the
  // period bar. Only the first day is compared: other hours leave the chip marked, and a first day
  // that no preset has leaves none marked. Choosing a chip replaces the days and keeps `from` and
  // `to`; an empty choice is ignored.
  const preset = PRESETS.find(({ value }) => presetDays(value).firstDay === period.firstDay)?.value;
  return (
    <Card title="Fields">
      <View style={{ gap: 14 }}>
        <FormField label="Registration" value={name} onChange={setName} note="As on the plate" />
        <FormField label="Password" value="secret" onChange={nothing} secure />
        <FormField label="E-mail" value="nobody@" onChange={nothing} error="This address is not complete" />
        <FormField label="Account" value="Fixed" onChange={nothing} disabled />
        <FormField label="Notes" value={notes} onChange={setNotes} placeholder="Anything to know" multiline />
        <NumberField label="Tank" value={tank} onChange={setTank} unit="L" min={0} max={20000} />
        <NumberField label="Consumption" value={rate} onChange={setRate} unit="L/100 km" min={0} max={100} required />
        <SelectField label="Brand" options={MAKES} value={make} onChange={setMake} placeholder="Choose a brand" />
        <View style={{ flexDirection: 'row', gap: 10 }}>
          <View style={{ flex: 1 }}>
            <DateField label="Date" value={day} onChange={setDay} clearable />
          </View>
          <View style={{ flex: 1 }}>
            <DateField label="Time" mode="time" value={day} onChange={setDay} />
          </View>
        </View>
        <ColorField options={COLORS} value={color} onChange={setColor} />
        <PeriodBar past period={period} onChange={setPeriod} />
        <ChipRow
          scroll={false}
          options={PRESETS}
          value={preset}
          onChange={(chosen) => chosen && setPeriod({ ...period, ...presetDays(chosen) })}
        />
      </View>
    </Card>
  );
}

/**
 * The rows try what strains a layout: a title too long for the width, a pill or badge on the
 * right, and a detail of 0, which is falsy but still a value. The last row has no `onPress`.
 */
export function Rows() {
  return (
    <View>
      <SectionTitle title="Rows">
        <Button title="See all" size="sm" variant="ghost" onPress={nothing} />
      </SectionTitle>
      <ListRow title="LT 4587 A" subtitle="Akwa, Douala" glyph="checkmark-circle" detail="12 min" onPress={nothing} />
      <ListRow title="Chosen" subtitle="With a count" right={<Badge count={120} />} selected onPress={nothing} />
      <ListRow
        title="A name that is far too long for the width of a small telephone and goes on"
        right={<Pill title="Overdue" color={TONES.darkRed} />}
        onPress={nothing}
      />
      <ListRow title="Disabled" glyph={UI_GLYPHS.warning} disabled onPress={nothing} />
      <ListRow title="Only to read" detail={0} />
    </View>
  );
}

/**
 * 'Driver' has an empty value, to show a row with nothing to tell. The rates double as keys of the
 * bars, so they must differ from each other; they run from 90 down to 8 to show the bar at high
 * and low levels.
 */
export function Figures() {
  return (
    <Card title="Figures">
      <InfoRow label="Speed" value="64 km/h" />
      <InfoRow label="Driver" value="" />
      <InfoRow label="Status" value={<Pill title="Online" color={TONES.deepGreen} glyph={UI_GLYPHS.check} />} />
      <InfoRow label="Invoice" value={<Pill title="Paid" color={TONES.deepGreen} filled />} />
      <InfoRow label="Fuel" value="18 %" color={TONES.darkRed} />
      <View style={{ gap: 8, paddingVertical: 8 }}>
        {[90, 60, 30, 8].map((rate) => (
          <RateBar key={rate} label="Fuel" rate={rate} />
        ))}
      </View>
      <View style={line}>
        <Chevron dir="left" />
        <Chevron />
        <Chevron dir="up" />
        <Chevron dir="down" />
        <Badge count={7} />
        <Badge count={100} size="sm" />
        <Badge dot />
      </View>
    </Card>
  );
}
