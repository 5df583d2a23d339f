import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useLoad, type Loaded } from '@/core/state/load';
import { formatDate, readDate } from '@/core/time/days';
import { Button, ChipRow, DateField, Pill, Sheet, Text } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import type { OrganizerAccess } from '../api/access';
import type { OrganizerClient } from '../api/activities';
import { listTypes } from '../api/activity_types';
import { EMPTY_FILTERS, periodRange, type OrganizerFilters } from '../api/filters';
import { ORG_ACCENT } from '../kit';
import { ClassificationField } from '../shared/classification_field';
import { classOf } from '../shared/classifications';
import { FilterChoice } from './filter_choice';
import { daysLabel, PERIODS, withPeriod } from './filters';

interface FilterSheetProps {
  /** Those in force. */
  filters: OrganizerFilters;
  access: OrganizerAccess;
  customers: Loaded<OrganizerClient[]>;
  onAskCustomers: () => void;
  onApply: (filters: OrganizerFilters) => void;
  onClose: () => void;
}

/** The filters of the activities. Nothing changes before "Apply". */
export function FilterSheet({ filters, access, customers, onAskCustomers, onApply, onClose }: FilterSheetProps) {
  const t = useT();
  const [draft, setDraft] = useState(filters);
  const change = (fields: Partial<OrganizerFilters>) => setDraft((last) => ({ ...last, ...fields }));
  const types = useLoad('types', async () =>
    (await listTypes()).map(({ id, typename, category }) => {
      const { name, color } = classOf(category);
      return { id, name: typename, sub: t(name), color };
    }),
  );
  const { period, classification = 0 } = draft;
  const days = periodRange(period);

  return (
    <Sheet
      visible
      onClose={onClose}
      title={t('Filters')}
      mark={<Pill label={t(levelName(access.level))} color={ORG_ACCENT} />}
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
      <FilterChoice
        label="Reason"
        title="Select a reason"
        placeholder="Any reason"
        glyph="ticket"
        chosen={{ id: draft.typeId, name: draft.typeName }}
        options={types}
        onChange={({ id, name }) => change({ typeId: id, typeName: name })}
      />
      {access.canFilterClient && (
        <FilterChoice
          label="Customer"
          title="Select a customer"
          placeholder="Any customer"
          glyph="user"
          chosen={{ id: draft.clientId, name: draft.clientName }}
          options={customers}
          onOpen={onAskCustomers}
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

interface OwnDaysProps {
  filters: OrganizerFilters;
  onChange: (days: Pick<OrganizerFilters, 'dateFrom' | 'dateTo'>) => void;
}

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

function levelName(level: string) {
  if (level === 'admin') return 'Admin';
  return level === 'manager' ? 'Manager' : 'Member';
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 10 },
  half: { flex: 1, minWidth: 0 },
});
