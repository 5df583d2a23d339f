import { useT } from '@/core/i18n';
import { today } from '@/core/time/days';
import { FormField, SectionTitle, Segments } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';
import { Notice } from '@/kit/states/notice';

import { TRIGGER } from '../api/tasks';
import { RecipientFields } from '../recipients/recipient_fields';
import { TRIGGERS } from '../shared/triggers';
import { CategoryField } from './category_field';
import { DueFields } from './due_fields';
import type { TaskForm } from './task_form';
import { VehiclesField } from './vehicles_field';

export function TaskFields({ form, vehicles, recipients, lacks }: TaskForm) {
  const t = useT();
  const { trigger, due } = form.values;
  return (
    <>
      <FormField
        label="Task name"
        required
        {...form.field('name')}
        error={lacks.name && t(lacks.name)}
        placeholder={t('e.g. Oil change')}
        autoCapitalize="sentences"
      />
      <FieldFrame label="Trigger type">
        <Segments options={TRIGGERS} {...form.field('trigger')} />
      </FieldFrame>
      <DueFields form={form} error={lacks.threshold} />
      {trigger === TRIGGER.DATE && due && due < today() ? <Notice>{t('The due date is in the past')}</Notice> : null}
      <VehiclesField vehicles={vehicles} {...form.field('vehicles')} error={lacks.vehicles} />
      <FormField
        label="Details"
        {...form.field('details')}
        placeholder={t('Optional notes')}
        autoCapitalize="sentences"
        multiline
      />
      <FormField
        label="Responsible"
        {...form.field('responsible')}
        placeholder={t('Optional')}
        autoCapitalize="words"
      />
      <CategoryField {...form.field('category')} />
      <SectionTitle title={t('Notifications')} />
      <RecipientFields of={recipients} />
    </>
  );
}
