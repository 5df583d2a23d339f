import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { useForm } from '@/core/state/forms';
import { getVehicleGroups } from '@/fleet/api/vehicles';
import { FormField, FormSwitch, SectionTitle, SelectField, TONES } from '@/kit';
import { RecordEditor, type Editing } from '@/kit/records/records';

import {
  createMailReport,
  listReportTypes,
  REPORT_FORMATS,
  REPORT_REPEAT,
  updateMailReport,
  type MailReport,
} from '../../api/mail_reports';
import { ChoiceRow } from '../frame/choice_row';
import { listOptions } from '../frame/choices';
import { draftOf, frequencyLabel, lackOf, scheduleOf, typedAddresses } from './schedule_draft';

const FORMATS = REPORT_FORMATS.map((value) => ({ value, label: value.toUpperCase() }));

const LANGUAGES = [
  { value: 'fr', label: 'Français' },
  { value: 'en', label: 'English' },
];

const HOURS = Array.from({ length: 24 }, (_, hour) => {
  const label = `${String(hour).padStart(2, '0')}:00`;
  return { value: `${label}:00`, label };
});

/** For the list's screen, so that they are there when a form opens. */
export function useReportChoices() {
  return { types: useChoices(listReportTypes), lists: useChoices(listOptions), groups: useChoices(getVehicleGroups) };
}

interface ReportFormProps {
  editing: Editing<MailReport>;
  choices: ReturnType<typeof useReportChoices>;
}

/** A stored value that no option has, such as 07:30 or 28 days, shows as its field's placeholder and is kept. */
export function ReportForm({ editing, choices: { types, lists, groups } }: ReportFormProps) {
  const t = useT();
  const listed = editing.row;
  const opened = draftOf(listed);
  const { values, set, changed } = useForm(listed?.id, async () => opened, opened);
  const groupOptions = groups.options.map(({ i, n, total }) => ({
    value: i,
    label: n,
    sub: `${total} ${t('vehicles')}`,
  }));

  return (
    <RecordEditor
      title={t(listed ? 'Edit the report' : 'New report')}
      editing={editing}
      changed={changed}
      lacking={lackOf(values, listed)}
      record={scheduleOf(values, types.options, listed)}
      create={createMailReport}
      update={updateMailReport}
    >
      <FormField label="Name" value={values.name} onChange={(name) => set('name', name)} autoCapitalize="sentences" />

      <SectionTitle title={t('What is sent')} />
      <SelectField
        label="Report type"
        options={types.options.map((type) => ({ value: type.class, label: type.name || type.class }))}
        value={values.cls}
        placeholder={values.cls || t('Pick a report type.')}
        onOpen={types.retry}
        onChange={(cls) => set('cls', cls)}
        searchable
      />
      <SelectField
        label="Format"
        options={FORMATS}
        value={values.format}
        placeholder={values.format.toUpperCase()}
        onChange={(format) => set('format', format)}
      />
      <SelectField
        label="Language"
        options={LANGUAGES}
        value={values.lang}
        placeholder="English"
        onChange={(lang) => set('lang', lang)}
      />

      <SectionTitle title={t('When')} />
      <SelectField
        label="Frequency"
        options={REPORT_REPEAT.map(({ value, label }) => ({ value, label: t(label) }))}
        value={values.repeated}
        placeholder={frequencyLabel(values.repeated, t)}
        onChange={(days) => set('repeated', days)}
      />
      <SelectField
        label="Sending time"
        options={HOURS}
        value={values.time}
        placeholder={values.time.slice(0, 5)}
        onChange={(time) => set('time', time)}
        searchable={false}
      />

      <SectionTitle title={t('To whom')} />
      <ChoiceRow
        label="Mailing lists"
        choices={lists}
        value={values.lists}
        otherwise={typedAddresses(listed)}
        noneColor={TONES.red}
        onChange={(chosen) => set('lists', chosen)}
      />
      <ChoiceRow
        label="Vehicle groups"
        hint="Leave empty to cover the whole fleet."
        choices={{ ...groups, options: groupOptions }}
        value={values.groups}
        otherwise={t('Whole fleet')}
        onChange={(chosen) => set('groups', chosen)}
      />
      <FormSwitch label="Active" value={values.active} onChange={(active) => set('active', active)} />
    </RecordEditor>
  );
}
