/*
 * Draws the form in which a scheduled mail report is made or changed. The listed row becomes a
 * draft, useDraft holds what is typed over it, and on each render scheduleOf turns the values back
 * into a record while lackOf says whether it may be saved. RecordEditor gets both: a new record
 * goes straight to createMailReport, a changed one first passes the check in update. The choices
 * are loaded outside and handed in, so the form itself asks the server for none when it mounts.
 */
import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { useDraft } from '@/core/state/forms';
import type { Together } from '@/core/state/merging';
import { getVehicleGroups } from '@/fleet/api/vehicles';
import { FormField, FormSwitch, RecordEditor, SectionTitle, SelectField, TONES, type Editing } from '@/kit';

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
import { sendWhole } from '../frame/recipients';
import { draftOf, frequencyLabel, lackOf, scheduleOf, typedAddresses } from './schedule_draft';

const FORMATS = REPORT_FORMATS.map((value) => ({ value, name: value.toUpperCase() }));

const LANGUAGES = [
  { value: 'fr', name: 'Français' },
  { value: 'en', name: 'English' },
];

/**
 * Hour 7 has the name 07:00 and the value 07:00:00. Stored times carry seconds, so the value needs
 * them to match: 07:00:00 finds its option, 07:30:00 finds none.
 */
const HOURS = Array.from({ length: 24 }, (_, hour) => {
  const name = `${String(hour).padStart(2, '0')}:00`;
  return { value: `${name}:00`, name };
});

/** Another report takes other options. */
const OF_REPORT = [
  { kinds: ['class'], fields: ['datasource', 'plugin', 'extrafields', 'extraParams'] },
] satisfies Together<MailReport>[];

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
  // Handed to lackOf and scheduleOf beside the draft, because the draft has no field for typed
  // addresses, the plugin or the extra parameters; without the row a rename would drop them.
  const opened = draftOf(listed);
  const { values, field, changed } = useDraft(listed?.id, opened);
  const groupOptions = groups.options.map(({ i, n, total }) => ({
    value: i,
    name: n,
    sub: `${total} ${t('vehicles')}`,
  }));

  // Gets the record as merged with what the server holds by now, which can lack something that the
  // draft on the screen still has. That is why lackOf on the draft is not enough.
  const update = (both: Partial<MailReport> & { id: number }) => {
    // Without any group it would tell of the whole fleet.
    const hasLostGroups = values.groups.length > 0 && !both.group_list;
    // With groups [4] in the draft and an empty group_list after merging, 'Vehicle groups' is
    // lacking. A draft without groups passes, since the whole fleet was then chosen. For maillist,
    // ids and typed addresses count alike.
    const lacking = hasLostGroups ? 'Vehicle groups' : both.maillist ? undefined : 'Mailing lists';
    return sendWhole(t, lacking, () => updateMailReport(both));
  };

  return (
    <RecordEditor
      title={t(listed ? 'Edit the report' : 'New report')}
      editing={editing}
      changed={changed}
      lacking={lackOf(values, listed)}
      record={scheduleOf(values, types.options, listed)}
      together={OF_REPORT}
      lists={['maillist', 'group_list']}
      create={createMailReport}
      update={update}
    >
      <FormField label="Name" {...field('name')} autoCapitalize="sentences" />

      <SectionTitle title={t('What is sent')} />
      <SelectField
        label="Report type"
        options={types.options.map((type) => ({ value: type.class, name: type.name || type.class }))}
        {...field('cls')}
        placeholder={values.cls || t('Pick a report type.')}
        onOpen={types.retry}
        searchable
      />
      <SelectField label="Format" options={FORMATS} {...field('format')} placeholder={values.format.toUpperCase()} />
      <SelectField label="Language" options={LANGUAGES} {...field('lang')} placeholder="English" />

      <SectionTitle title={t('When¦at what time')} />
      <SelectField
        label="Frequency"
        options={REPORT_REPEAT}
        {...field('repeated')}
        placeholder={frequencyLabel(values.repeated, t)}
      />
      <SelectField
        label="Sending time"
        options={HOURS}
        {...field('time')}
        placeholder={values.time.slice(0, 5)}
        searchable={false}
      />

      <SectionTitle title={t('To whom')} />
      <ChoiceRow
        label="Mailing lists"
        choices={lists}
        {...field('lists')}
        otherwise={typedAddresses(listed)}
        noneColor={TONES.red}
      />
      <ChoiceRow
        label="Vehicle groups"
        hint="Leave empty to cover the whole fleet."
        choices={{ ...groups, options: groupOptions }}
        {...field('groups')}
        otherwise={t('Whole fleet')}
      />
      <FormSwitch label="Active" {...field('active')} />
    </RecordEditor>
  );
}
