/*
 * Shows the form in which an SMS alert rule is created or changed, and sends the outcome. The row
 * being edited becomes a draft through draftOf, the fields write to that draft, and lackOf and
 * ruleOf turn it into the reason that blocks saving and the record to send. The option lists come
 * from a separate hook, so whoever shows the form has to call that hook and pass its result in.
 */
import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { useDraft } from '@/core/state/forms';
import { vehicleOptions } from '@/fleet/shared/vehicle_options';
import { FormField, FormSwitch, RecordEditor, SectionTitle, type Editing } from '@/kit';

import { createSmsAlert, listAlarmTypes, updateSmsAlert, type SmsAlert } from '../../api/sms_alerts';
import { agreeToPhones, PHONES } from '../../shared/alert_phones';
import { ChoiceRow } from '../frame/choice_row';
import { listOptions } from '../frame/choices';
import { sendWhole } from '../frame/recipients';
import { draftOf, lackOf, ruleOf } from './rule_draft';

const PHONE_LABELS = { sms1: 'Phone 1', sms2: 'Phone 2', sms3: 'Phone 3' } as const;

/**
 * An alarm without a name is shown by its id. The dms flag travels along, since the form filters
 * on it.
 */
const alarmOptions = async () =>
  (await listAlarmTypes()).map(({ id, name, dms }) => ({ value: id, name: name || id, dms }));

/** For the list's screen, so that they are there when a form opens. */
export function useAlertChoices() {
  return { alarms: useChoices(alarmOptions), vehicles: useChoices(vehicleOptions), lists: useChoices(listOptions) };
}

interface AlertFormProps {
  editing: Editing<SmsAlert>;
  choices: ReturnType<typeof useAlertChoices>;
}

export function AlertForm({ editing, choices: { alarms, vehicles, lists } }: AlertFormProps) {
  const t = useT();
  const opened = draftOf(editing.row);
  const { values, field, changed } = useDraft(opened.id, opened);
  const everyAlarm = alarms.options.map((alarm) => ({ ...alarm, sub: alarm.dms ? t('Camera event') : undefined }));
  // Holds the alarms that are both camera events and picked in this draft: with 12 and 34 picked,
  // and 34 and 56 flagged dms, 34 alone is offered.
  const withMedia = alarms.options.filter(({ value, dms }) => dms && values.alarms.includes(value));

  return (
    <RecordEditor
      title={t(values.id ? 'Edit the alert' : 'New alert')}
      editing={editing}
      changed={changed}
      lacking={lackOf(values, editing.row)}
      record={ruleOf(values)}
      lists={['list', 'medialist', 'vlist', 'maillist']}
      create={async (rule, agree) => {
        // Awaited first, so that a rejection here keeps the rule from being created.
        await agreeToPhones(rule, undefined, agree, t);
        await createSmsAlert(rule);
      }}
      update={async (both, agree, now) => {
        await agreeToPhones(both, now, agree, t);
        // The record to send is turned back into a draft, so that the form's own checks apply to
        // it too, measured against `now` rather than the row the form was opened with.
        await sendWhole(t, lackOf(draftOf(both), now), () => updateSmsAlert(both));
      }}
    >
      <FormField label="Name" {...field('name')} autoCapitalize="sentences" />

      <SectionTitle title={t('What triggers it')} />
      <ChoiceRow label="Alarms" choices={{ ...alarms, options: everyAlarm }} {...field('alarms')} />
      <ChoiceRow
        label="Attach media"
        hint="Only camera events carry a media. Pick among the alarms already watched by this rule."
        choices={alarms}
        offered={withMedia}
        {...field('media')}
      />
      <ChoiceRow label="Vehicles" choices={vehicles} {...field('vehicles')} />

      <SectionTitle title={t('Who is warned')} />
      {PHONES.map((phone) => (
        <FormField key={phone} label={PHONE_LABELS[phone]} {...field(phone)} keyboardType="phone-pad" />
      ))}
      <ChoiceRow label="Mailing lists" choices={lists} {...field('lists')} />
      <FormSwitch label="Active" {...field('active')} />
    </RecordEditor>
  );
}
