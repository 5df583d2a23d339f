import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { useForm } from '@/core/state/forms';
import { vehicleOptions } from '@/fleet/shared/vehicle_options';
import { FormField, FormSwitch, SectionTitle } from '@/kit';
import { RecordEditor, type Editing } from '@/kit/records/records';

import { createSmsAlert, listAlarmTypes, updateSmsAlert, type SmsAlert } from '../../api/sms_alerts';
import { ChoiceRow } from '../frame/choice_row';
import { listOptions } from '../frame/choices';
import { draftOf, lackOf, PHONES, ruleOf } from './rule_draft';

const PHONE_LABELS = { sms1: 'Phone 1', sms2: 'Phone 2', sms3: 'Phone 3' };

const alarmOptions = async () =>
  (await listAlarmTypes()).map(({ id, name, dms }) => ({ value: id, label: name || id, dms }));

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
  const { values, set, changed } = useForm(opened.id, async () => opened, opened);
  const everyAlarm = alarms.options.map((alarm) => ({ ...alarm, sub: alarm.dms ? t('Camera event') : undefined }));
  const withMedia = alarms.options.filter(({ value, dms }) => dms && values.alarms.includes(value));

  return (
    <RecordEditor
      title={t(values.id ? 'Edit the alert' : 'New alert')}
      editing={editing}
      changed={changed}
      lacking={lackOf(values)}
      record={ruleOf(values)}
      create={createSmsAlert}
      update={updateSmsAlert}
    >
      <FormField label="Name" value={values.name} onChange={(name) => set('name', name)} autoCapitalize="sentences" />

      <SectionTitle title={t('What triggers it')} />
      <ChoiceRow
        label="Alarms"
        choices={{ ...alarms, options: everyAlarm }}
        value={values.alarms}
        onChange={(codes) => set('alarms', codes)}
      />
      <ChoiceRow
        label="Attach media"
        hint="Only camera events carry a media. Pick among the alarms already watched by this rule."
        choices={{ ...alarms, options: withMedia }}
        value={values.media}
        onChange={(codes) => set('media', codes)}
      />
      <ChoiceRow label="Vehicles" choices={vehicles} value={values.vehicles} onChange={(ids) => set('vehicles', ids)} />

      <SectionTitle title={t('Who is warned')} />
      {PHONES.map((phone) => (
        <FormField
          key={phone}
          label={PHONE_LABELS[phone]}
          value={values[phone]}
          onChange={(number) => set(phone, number)}
          keyboardType="phone-pad"
        />
      ))}
      <ChoiceRow label="Mailing lists" choices={lists} value={values.lists} onChange={(ids) => set('lists', ids)} />
      <FormSwitch label="Active" value={values.active} onChange={(active) => set('active', active)} />
    </RecordEditor>
  );
}
