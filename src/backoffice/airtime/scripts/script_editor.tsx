/*
 * Edits one refill script, or a new one when no row is being edited. The numbers are held as text
 * while they are typed, then read back on each render into the record that is saved. The first
 * problem found goes to RecordEditor as what is lacking. Creating and updating share one save
 * function, which tells them apart by the id in the record.
 */
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import {
  AMOUNT,
  amountText,
  FormField,
  FormSwitch,
  NumberField,
  numberText,
  readChanged,
  RecordEditor,
  SectionTitle,
  SelectField,
  type Editing,
} from '@/kit';

import { AIRTIME_PERIODS, NEW_SCRIPT, saveAirtimeScript, type AirtimeScript } from '../../api/airtime/scripts';
import { SCRIPT_GLYPH } from '../look';

/**
 * The same limits go to the input and to the reading of its text, so both work with one range.
 */
const MONEY = { ...AMOUNT, min: 0 };
const MEGABYTES = { min: 0, whole: true };

interface ScriptEditorProps {
  editing: Editing<AirtimeScript>;
  /** Those that one can name for its boost. */
  scripts: readonly AirtimeScript[];
}

export function ScriptEditor({ editing, scripts }: ScriptEditorProps) {
  const t = useT();
  const { row } = editing;
  // A new script starts from the defaults, which have no id and a monthly period.
  const opened = row ?? NEW_SCRIPT;
  // The draft is keyed by the script's id, with 0 standing for a new one. The three numbers are
  // turned into text here because their fields edit text; the other values go in as they are.
  const { values, field, changed } = useDraft(row?.id ?? 0, {
    ...opened,
    amount: amountText(opened.amount),
    adjust: amountText(opened.adjust),
    volume: numberText(opened.volume),
  });
  // Each number is read together with the value it was opened with, and gives both a value for the
  // record and an error for the check below.
  const amount = readChanged(values.amount, opened.amount, MONEY);
  const adjust = readChanged(values.adjust, opened.adjust, MONEY);
  const volume = readChanged(values.volume, opened.volume, MEGABYTES);
  // Starts from all the draft's values, so the id and the codes that no field shows travel along.
  // That matters because the server empties what it is not sent. The numbers read above replace
  // their texts, and the name loses its outer spaces.
  const script = {
    ...values,
    script_name: values.script_name.trim(),
    amount: amount.value,
    adjust: adjust.value,
    volume: volume.value,
  };
  // One message at a time: the name comes first, then amount, adjustment and volume. A name of
  // spaces only counts as missing, since it was trimmed above.
  const lacking = script.script_name ? amount.error || adjust.error || volume.error || undefined : 'Name is required.';
  // A script cannot be its own boost: while 4 is edited out of 4, 5 and 6, only 5 and 6 are
  // offered. A new script has no id to leave out, so the whole list stays.
  const boosts = scripts.filter(({ id }) => id !== row?.id);

  return (
    <RecordEditor
      title={t(row ? 'Edit script' : 'New script')}
      editing={editing}
      changed={changed}
      lacking={lacking}
      record={script}
      create={saveAirtimeScript}
      update={saveAirtimeScript}
      failure={{ reasons: { EXISTS: 'A script with this name already exists.' } }}
    >
      <FormField label="Script name" autoCapitalize="words" {...field('script_name')} />
      <FormField label="Carrier code" {...field('carrier_code')} />
      <SelectField
        label="Periodicity"
        glyph="calendar"
        {...field('periodic')}
        options={AIRTIME_PERIODS.map(({ id, label }) => ({ value: id as number, label }))}
        placeholder={t('Manual')}
      />
      <NumberField label="Amount" selectTextOnFocus {...MONEY} {...field('amount')} />
      <NumberField label="Adjustment amount" selectTextOnFocus {...MONEY} {...field('adjust')} />
      <NumberField label="Data volume (Mo)" selectTextOnFocus {...MEGABYTES} {...field('volume')} />
      <FormField
        label="USSD template"
        hint="Placeholders are replaced at send time ({number}, {amount})."
        {...field('ussd_tmpl')}
      />
      <FormField label="Adjustment USSD template" {...field('adjust_ussd_tmpl')} />
      <FormField label="Success pattern" {...field('success_tmpl')} />
      <FormField label="Failure pattern" {...field('failed_tmpl')} />

      <SectionTitle title={t('Video rights')} />
      <FormSwitch
        label="Allow streaming"
        hint="Streaming is also granted automatically when a boost script is set."
        {...field('do_stream')}
      />
      <SelectField
        label="Boost script"
        glyph={SCRIPT_GLYPH}
        {...field('booster_script_id')}
        options={[
          { value: 0, label: 'No boost' },
          ...boosts.map(({ id, script_name }) => ({ value: id, name: script_name || `#${id}` })),
        ]}
        // One that is no longer listed.
        placeholder={`#${values.booster_script_id}`}
        searchable
      />

      <SectionTitle title={t('Carrier options')} />
      <FormSwitch label="Default script for this carrier" {...field('default_network_script')} />
      <FormSwitch label="Auto renew" {...field('carrier_auto_renew')} />
    </RecordEditor>
  );
}
