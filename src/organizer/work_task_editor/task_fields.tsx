import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import type { Form } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { formatDate, formatTime, readDate } from '@/core/time/days';
import { ChipRow, DateField, FormField, NumberField, PeopleField, SelectField } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import { listClients } from '../api/activities';
import { listProjects } from '../api/projects';
import { listMembers, type OrganizerTask } from '../api/work_tasks';
import { namedOptions } from '../shared/named_options';
import { TASK_PRIORITIES, TASK_RECURRENCES } from '../shared/work_looks';
import { WHOLE, type TaskDraft } from './task_draft';

interface TaskFieldsProps {
  form: Form<TaskDraft>;
  /** As it was read; it names what the lists may lack. */
  opened: OrganizerTask | undefined;
}

export function TaskFields({ form, opened }: TaskFieldsProps) {
  const t = useT();
  const { field } = form;
  const projects = useChoices(listProjects);
  const clients = useChoices(() => listClients({ full: true }));
  const members = useLoad('members', listMembers);
  const project = { id: opened?.project_id ?? 0, name: opened?.project_name };
  const client = { id: opened?.client_id ?? 0, name: opened?.client_name };

  return (
    <>
      <FormField
        label="Title"
        {...field('title')}
        placeholder={t('What has to be done?')}
        autoCapitalize="sentences"
        autoFocus={!opened}
      />
      <FormField label="Description" {...field('description')} autoCapitalize="sentences" multiline lines={5} />
      <FieldFrame label="Priority">
        <ChipRow<number> scroll={false} options={PRIORITIES} {...field('priority')} />
      </FieldFrame>
      <SelectField
        label="Project"
        glyph="list"
        {...field('project_id')}
        onOpen={projects.retry}
        options={[{ value: 0, label: 'No project' }, ...namedOptions(projects.options, project)]}
        searchable
      />
      <SelectField
        label="Client"
        glyph="affiliateallianceaudiencebusinessbusinessmanc"
        {...field('client_id')}
        onOpen={clients.retry}
        options={[{ value: 0, label: 'No client' }, ...namedOptions(clients.options, client)]}
        searchable
      />
      <FieldFrame label="Assignees">
        <PeopleField label="Assignees" {...field('assignees')} people={members} opened={opened?.assignees} />
      </FieldFrame>
      <MomentField day="Start date" time="Start time" {...field('start_date')} />
      <MomentField day="Due date" time="Due time" {...field('due_date')} untimed="23:59" />
      <View style={styles.pair}>
        <View style={styles.half}>
          <NumberField label="SLA (hours)" {...field('sla_hours')} {...WHOLE} placeholder="0" />
        </View>
        <View style={styles.half}>
          <NumberField label="Reminder (min)" {...field('reminder_min')} {...WHOLE} placeholder="0" />
        </View>
      </View>
      <SelectField
        label="Repeat"
        glyph="retweet"
        {...field('recurrence')}
        options={TASK_RECURRENCES.map(({ id, label }) => ({ value: id as string, label }))}
        placeholder={t('No repeat')}
      />
      <FormField label="Tags" {...field('tags')} placeholder={t('Comma separated')} />
    </>
  );
}

const PRIORITIES = TASK_PRIORITIES.map(({ id, label, color }) => ({ value: id as number, label, color }));

interface MomentFieldProps {
  /** The labels of its two parts. */
  day: TextKey;
  time: TextKey;
  /** As the server writes it, "" for none. */
  value: string;
  onChange: (value: string) => void;
  /** The time of a day until another one is chosen; default the present time. */
  untimed?: string;
}

function MomentField({ day, time, value, onChange, untimed }: MomentFieldProps) {
  const t = useT();
  const at = readDate(value);
  const part = {
    value: at,
    onChange: (next: Date | undefined) =>
      onChange(next ? `${formatDate(next)} ${(!at && untimed) || formatTime(next)}:00` : ''),
  };
  return (
    <View style={styles.pair}>
      <View style={styles.half}>
        <DateField label={day} {...part} clearable empty={t('Not set')} />
      </View>
      {at && (
        <View style={styles.half}>
          <DateField label={time} {...part} mode="time" />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 12 },
  half: { flex: 1, minWidth: 0 },
});
