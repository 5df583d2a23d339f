/*
 * Offers the choices that decide which invoices are summed up: period, filter, view and methods of
 * payment. It keeps no state: what is chosen comes in as `choices`, and each press reports through
 * `onChange` just the preferences that it changes. The names differ on the two sides, as `date1`
 * comes in and `taxDate1` goes out.
 */
import { StyleSheet, View } from 'react-native';

import { Chip, ChipRow, IconButton, PeriodBar, Segments } from '@/kit';

import type { FinanceChoices } from '../api/finances';
import { METHODS } from '../shared/labels';
import type { BillingPrefs } from '../shared/prefs';

const FILTERS = [
  { value: 'all', label: 'All' },
  { value: 'fiscal', label: 'Declared' },
  { value: 'private', label: 'Individual' },
  { value: 'hidden', label: 'Pending' },
] as const;

/**
 * `as const` keeps the values literal instead of plain strings, so the type of a chosen view is
 * one of these two.
 */
const VIEWS = [
  { value: 'payments', label: 'Payments' },
  { value: 'declarations', label: 'Declarations' },
] as const;

/** The methods as they are called in a narrow place, in every language. */
const SHORT_NAMES = { 1: 'Cheque', 2: 'T/T', 3: 'Cash', 4: 'Mobile', 5: 'Credit' } as const;

/**
 * `choices` must be complete, while `onChange` gets a part of the preferences, so the receiver has
 * to keep the others as they were.
 */
interface ChoicesProps {
  choices: Required<FinanceChoices>;
  onChange: (chosen: BillingPrefs) => void;
}

/** Which invoices are summed up. */
export function TaxChoices({ choices, onChange }: ChoicesProps) {
  const { date1, date2, filter, viewtype, modes } = choices;
  // Both days go out in one call, so the receiver doesn't see a new first day with an old last
  // one.
  const setPeriod = ({ firstDay, lastDay }: { firstDay: string; lastDay: string }) =>
    onChange({ taxDate1: firstDay, taxDate2: lastDay });
  // `modes` holds 1 or 0 for each place in `METHODS`, and 1 - mode swaps them: with [1, 1, 0, 1,
  // 1], turning place 2 gives [1, 1, 1, 1, 1]. A new array is made and the one passed in is left
  // alone.
  const turn = (place: number) => onChange({ taxModes: modes.map((mode, at) => (at === place ? 1 - mode : mode)) });
  return (
    <View style={styles.choices}>
      <View style={styles.period}>
        <View style={styles.days}>
          <PeriodBar period={{ firstDay: date1, lastDay: date2 }} onChange={setPeriod} past bounded />
        </View>
        <IconButton
          glyph="zoomout"
          label="Reset"
          // Back to this month, whichever that will be.
          onPress={() => onChange({ taxDate1: undefined, taxDate2: undefined })}
        />
      </View>
      <ChipRow scroll={false} options={FILTERS} value={filter} onChange={(taxFilter) => onChange({ taxFilter })} />
      <Segments options={VIEWS} value={viewtype} onChange={(taxViewType) => onChange({ taxViewType })} />
      <View style={styles.methods}>
        {METHODS.map(({ value, color }, place) => (
          <Chip
            key={value}
            variant="strong"
            role="switch"
            title={SHORT_NAMES[value]}
            color={color}
            chosen={modes[place] === 1}
            onPress={() => turn(place)}
          />
        ))}
      </View>
    </View>
  );
}

/**
 * The methods wrap onto another line where the screen is too narrow for them.
 */
const styles = StyleSheet.create({
  choices: { gap: 6 },
  period: { flexDirection: 'row', alignItems: 'center' },
  days: { flex: 1 },
  methods: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
});
