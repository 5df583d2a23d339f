import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { readDate } from '@/core/time/days';
import { fmtDate, FormField, InfoRow, Text, useTones } from '@/kit';
import { Sign } from '@/kit/look/sign';

import { TRIGGER } from '../api/tasks';
import { DueFields } from '../editor/due_fields';
import type { TaskForm } from '../editor/task_form';
import { TaskPreview } from '../editor/task_preview';
import { VehiclesField } from '../editor/vehicles_field';
import { RecipientFields } from '../recipients/recipient_fields';
import { targetOf } from '../shared/metrics';
import { TRIGGERS } from '../shared/triggers';

interface StepTitleProps {
  /** Shown as given. */
  title: string;
  /** English, translated here. */
  hint?: TextKey;
}

function StepTitle({ title, hint }: StepTitleProps) {
  const t = useT();
  return (
    <View style={styles.heading}>
      <Text accessibilityRole="header" variant="headline" weight="heavy">
        {title}
      </Text>
      {hint ? <Text tone="quiet">{t(hint)}</Text> : null}
    </View>
  );
}

export function TypeStep({ form }: TaskForm) {
  const t = useT();
  const { colors } = useTones();
  return (
    <>
      <StepTitle title={t('What triggers this task?')} hint="Choose how the reminder fires." />
      <View role="radiogroup" style={styles.triggers}>
        {TRIGGERS.map(({ value, label, hint, glyph, color }) => {
          const isChosen = value === form.values.trigger;
          const ground = isChosen ? `${color}18` : colors.surface;
          return (
            <Pressable
              key={value}
              accessibilityRole="radio"
              accessibilityLabel={t(label)}
              aria-checked={isChosen}
              onPress={() => form.set('trigger', value)}
              style={({ pressed }) => [
                styles.trigger,
                { backgroundColor: ground, borderColor: isChosen ? color : colors.border },
                pressed && styles.pressed,
              ]}
            >
              <Sign glyph={glyph} color={color} size={44} />
              <View style={styles.texts}>
                <Text variant="title" weight="bold">
                  {t(label)}
                </Text>
                <Text variant="caption" tone="quiet">
                  {t(hint)}
                </Text>
              </View>
              <View style={[styles.radio, { borderColor: isChosen ? color : colors.border }]}>
                {isChosen && <View style={[styles.dot, { backgroundColor: color }]} />}
              </View>
            </Pressable>
          );
        })}
      </View>
    </>
  );
}

export function DetailsStep({ form }: TaskForm) {
  const t = useT();
  return (
    <>
      <StepTitle title={t('Task details')} />
      <FormField
        label="Task name"
        required
        {...form.field('name')}
        placeholder={t('e.g. Oil change')}
        autoCapitalize="sentences"
        autoFocus
      />
      <DueFields form={form} />
    </>
  );
}

export function VehiclesStep({ form, vehicles }: TaskForm) {
  const t = useT();
  const isCounted = form.values.trigger !== TRIGGER.DATE;
  return (
    <>
      <StepTitle
        title={t('Which vehicles?')}
        hint={
          isCounted
            ? 'Select at least one vehicle to track its counter'
            : 'Optional — you can attach vehicles concerned by this task.'
        }
      />
      <VehiclesField vehicles={vehicles} {...form.field('vehicles')} />
    </>
  );
}

export function OptionsStep({ form, recipients }: TaskForm) {
  const t = useT();
  return (
    <>
      <StepTitle title={t('Reminders & contact')} hint="Optional — you can change this later." />
      <FormField
        label="Responsible"
        {...form.field('responsible')}
        placeholder={t('Optional')}
        autoCapitalize="words"
      />
      <RecipientFields of={recipients} />
    </>
  );
}

export function RecapStep({ form: { values }, metrics, toSave }: TaskForm) {
  const t = useT();
  const due = readDate(values.due);
  const isDated = values.trigger === TRIGGER.DATE;
  return (
    <>
      <StepTitle title={t('Ready to create')} />
      <TaskPreview metrics={metrics} name={toSave.schedule_name} />
      <View>
        <InfoRow label="Type" value={t(TRIGGERS.find(({ value }) => value === values.trigger)?.label)} />
        {isDated ? (
          <InfoRow label="Due date" value={due && fmtDate(due)} />
        ) : (
          <InfoRow label="Target" value={targetOf(toSave)} />
        )}
        <InfoRow label="Vehicles" value={values.vehicles.length || '—'} />
        {toSave.responsible ? <InfoRow label="Responsible" value={toSave.responsible} /> : null}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  heading: { gap: 4, marginBottom: 4 },
  triggers: { gap: 12 },
  trigger: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14, borderWidth: 1.5, borderRadius: 14 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  radio: { width: 22, height: 22, borderRadius: 11, borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 12, height: 12, borderRadius: 6 },
});
