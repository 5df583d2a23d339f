import { useT, type TextKey } from '@/core/i18n';
import type { Form } from '@/core/state/forms';
import { formatDate, readDate } from '@/core/time/days';
import { DateField, NumberField, Segments } from '@/kit';

import { TRIGGER } from '../api/tasks';
import { THRESHOLD, type TaskDraft } from './task_draft';

const MODES = [
  { value: false, label: 'Distance to go (+)' },
  { value: true, label: 'Absolute value' },
] as const;

/** When the task falls due: on a day, or at a threshold of what its trigger counts. */
export function DueFields({ form, error }: { form: Form<TaskDraft>; error?: TextKey }) {
  const { trigger, due, isAbsolute } = form.values;
  const t = useT();
  if (trigger === TRIGGER.DATE) {
    return (
      <DateField label="Due date" value={readDate(due)} onChange={(day) => day && form.set('due', formatDate(day))} />
    );
  }
  const field = { ...THRESHOLD, error: error && t(error) };
  return (
    <>
      <Segments options={MODES} {...form.field('isAbsolute')} />
      {trigger === TRIGGER.ODOMETER ? (
        <NumberField
          {...field}
          {...form.field('odometer')}
          label={isAbsolute ? 'Target odometer (km)' : 'Odometer threshold (km)'}
          placeholder="50000"
          unit="km"
        />
      ) : (
        <NumberField
          {...field}
          {...form.field('hours')}
          label={isAbsolute ? 'Target engine hours' : 'Engine hours threshold'}
          placeholder="2000"
          unit="h"
        />
      )}
    </>
  );
}
