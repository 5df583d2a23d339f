/*
 * Edits a copy of the activity filters in a sheet and hands the whole copy to `onApply`. The
 * fields write to that draft, and "Reset" too empties only the draft, so the list behind stays as
 * it is until "Apply". Reasons are loaded with the sheet, customers only when their picker is
 * first opened. `RecordFilter` serves both kinds of record and keeps the name next to the id, so a
 * chosen one can be shown before its list has arrived.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { useLoad, type Loaded } from '@/core/state/load';
import type { Glyph } from '@/core/theme/icon';
import { formatDate, readDate } from '@/core/time/days';
import { Button, ChipRow, DateField, LoadedView, Pill, SelectField, Sheet, Text, type PickerOption } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import type { OrganizerAccess } from '../api/access';
import { listClients } from '../api/activities';
import { listTypes } from '../api/activity_types';
import { EMPTY_FILTERS, periodRange, type OrganizerFilters } from '../api/filters';
import { ORG_ACCENT } from '../kit';
import { ClassificationField } from '../shared/classification_field';
import { typeOptions } from '../shared/classifications';
import { namedOptions } from '../shared/named_options';
import { daysLabel, PERIODS, withPeriod } from './filters';

interface FilterSheetProps {
  /** Those in force. */
  filters: OrganizerFilters;
  /**
   * Decides whether the customer and classification fields appear, and gives the level named at
   * the top of the sheet.
   */
  access: OrganizerAccess;
  onApply: (filters: OrganizerFilters) => void;
  onClose: () => void;
}

/** The filters of the activities. Nothing changes before "Apply". */
export function FilterSheet({ filters, access, onApply, onClose }: FilterSheetProps) {
  const t = useT();
  // Takes `filters` only on mounting: a later change of the prop does not reach an open sheet.
  const [draft, setDraft] = useState(filters);
  // Merges into the latest draft, so two changes in a row do not undo each other. A field given as
  // undefined is thereby switched off.
  const change = (fields: Partial<OrganizerFilters>) => setDraft((last) => ({ ...last, ...fields }));
  const types = useLoad('types', listTypes);
  // There can be hundreds: they are read once somebody wants to choose one.
  const [needsCustomers, setNeedsCustomers] = useState(false);
  // The null key holds the request back. The flag is never set back, so the key stays the same
  // while the sheet is mounted.
  const customers = useLoad(needsCustomers ? 'customers' : null, () => listClients({ full: true }));
  // No classification counts as 0 for the field. Choosing the current one again takes the filter
  // off: with 2 in force, another press on 2 stores undefined.
  const { period, classification = 0 } = draft;
  // Knows the name of the period only, so it cannot tell the days of a custom range; `OwnDays`
  // shows those.
  const days = periodRange(period);

  return (
    <Sheet
      visible
      onClose={onClose}
      title={t('Filters')}
      mark={<Pill title={t(levelName(access.level))} color={ORG_ACCENT} />}
      footer={
        <View style={styles.pair}>
          <Button title={t('Reset')} variant="secondary" onPress={() => setDraft(EMPTY_FILTERS)} style={styles.half} />
          <Button title={t('Apply')} onPress={() => onApply(draft)} style={styles.half} />
        </View>
      }
    >
      <FieldFrame label="Period">
        <ChipRow
          scroll={false}
          options={PERIODS}
          value={period}
          onChange={(chosen) => setDraft((last) => withPeriod(last, chosen))}
        />
        {days && (
          <Text variant="caption" tone="quiet">
            {daysLabel(days)}
          </Text>
        )}
      </FieldFrame>
      {period === 'custom' && <OwnDays filters={draft} onChange={change} />}
      <RecordFilter
        label="Reason"
        any="Any reason"
        glyph="ticket"
        chosen={{ id: draft.typeId, name: draft.typeName }}
        options={typeOptions(types.data ?? [], t)}
        of={types}
        onChange={({ id, name }) => change({ typeId: id, typeName: name })}
      />
      {access.canFilterClient && (
        <RecordFilter
          label="Customer"
          any="Any customer"
          glyph="user"
          chosen={{ id: draft.clientId, name: draft.clientName }}
          options={namedOptions(customers.data ?? [], { id: 0 })}
          of={customers}
          onOpen={() => setNeedsCustomers(true)}
          onChange={({ id, name }) => change({ clientId: id, clientName: name })}
        />
      )}
      {access.canFilterClassification && (
        <ClassificationField
          label="Classification"
          value={classification}
          onChange={(id) => change({ classification: id === classification ? undefined : id })}
        />
      )}
    </Sheet>
  );
}

interface Chosen {
  id?: number;
  name?: string;
}

interface RecordFilterProps {
  label: TextKey;
  /** What shows while nothing is chosen. */
  any: TextKey;
  glyph: Glyph;
  /** Its name stays with the filter: the records need not be read to show it. */
  chosen: Chosen;
  options: readonly PickerOption<number>[];
  /**
   * The load behind `options`, needed for its state: it tells whether to ask again and what to
   * show in an empty list.
   */
  of: Loaded<unknown>;
  onOpen?: () => void;
  onChange: (chosen: Chosen) => void;
}

/**
 * Value 0 stands for "any" in the list and is turned into an empty choice, which clears id and
 * name together. That entry is added only to a list that has records, so an empty one leaves room
 * for the state of the load.
 */
function RecordFilter({ any, chosen, options, of, onOpen, onChange, ...field }: RecordFilterProps) {
  const t = useT();
  // Without an id this name would read "#undefined", but the next line does not use it then.
  const { id, name = `#${id}` } = chosen;
  // Until the records are there, the chosen one is listed alone: id 7 with the name "Depot" gives
  // one option, and the field can show it.
  const listed = options.length || !id ? options : [{ value: id, name }];
  return (
    <SelectField
      {...field}
      placeholder={t(any)}
      options={listed.length ? [{ value: 0, label: any }, ...listed] : []}
      value={id}
      onChange={(value) =>
        onChange(value ? { id: value, name: listed.find((option) => option.value === value)?.name } : {})
      }
      onOpen={() => {
        // For customers the first opening sets the key and so starts the load. Later the key no
        // longer changes, so a failed load has to be asked for again here.
        onOpen?.();
        if (of.failed) of.reload();
      }}
      empty={<LoadedView of={of} />}
    />
  );
}

interface OwnDaysProps {
  filters: OrganizerFilters;
  onChange: (days: Pick<OrganizerFilters, 'dateFrom' | 'dateTo'>) => void;
}

/**
 * Each day limits the other, the first by `latest` and the last by `earliest`, so the pickers are
 * told to keep the range in order. A change reports one date only, and `change` leaves the other
 * in the draft.
 */
function OwnDays({ filters, onChange }: OwnDaysProps) {
  const [from, to] = [readDate(filters.dateFrom), readDate(filters.dateTo)];
  return (
    <View style={styles.pair}>
      <View style={styles.half}>
        <DateField
          label="From"
          value={from}
          latest={to}
          onChange={(day) => onChange({ dateFrom: day && formatDate(day) })}
        />
      </View>
      <View style={styles.half}>
        <DateField
          label="To"
          value={to}
          earliest={from}
          onChange={(day) => onChange({ dateTo: day && formatDate(day) })}
        />
      </View>
    </View>
  );
}

/**
 * Any level other than admin or manager is called a member.
 */
function levelName(level: string) {
  if (level === 'admin') return 'Admin';
  return level === 'manager' ? 'Manager' : 'Member';
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 10 },
  half: { flex: 1, minWidth: 0 },
});
