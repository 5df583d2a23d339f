/*
 * Edits one SMTP host in a draft and hands the outcome to `RecordEditor`, which creates and
 * updates through the same save call. The draft keeps the port as text while it is typed; each
 * render reads it back into a number, builds the record to save from it and works out what is
 * still lacking.
 */
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { FormField, FormSwitch, NumberField, numberText, readChanged, RecordEditor, type Editing } from '@/kit';

import { saveSmtpHost, type SmtpHost } from '../../api/hotline/mail_hosts';

/**
 * What the form starts from when no row was opened. The id of 0 is what makes the title say New
 * and not Edit.
 */
const NEW: SmtpHost = {
  id: 0,
  name: '',
  maileraddress: '',
  smtphost: '',
  smtpport: 587,
  smtpuser: '',
  smtppassw: '',
  active: true,
  modssl: true,
  last_log: '',
};

/** Another server knows nothing of these. */
const ACCESS = [{ kinds: ['smtphost'], fields: ['smtpport', 'modssl', 'smtpuser', 'smtppassw'] }] as const;

/**
 * The range of a 16-bit port number. The field and the check of the typed text share it, so both
 * keep the same limits.
 */
const PORTS = { min: 0, max: 65_535, whole: true };

export function HostForm({ editing }: { editing: Editing<SmtpHost> }) {
  const t = useT();
  const opened = editing.row ?? NEW;
  // `opened.smtpport` stays a number beside the text in the draft, because `readChanged` takes
  // both.
  const { values, set, field, changed } = useDraft(opened.id, { ...opened, smtpport: numberText(opened.smtpport) });
  const port = readChanged(values.smtpport, opened.smtpport, PORTS);
  // Trimmed before the check below, so a name of spaces alone counts as missing.
  const host = { ...values, name: values.name.trim(), smtpport: port.value };
  // Only the first thing lacking is told, in the order name, host, port: with both name and host
  // empty it is the name.
  const lacking = !host.name
    ? 'Name is required.'
    : host.smtphost.trim()
      ? port.error || undefined
      : 'SMTP host is required.';

  return (
    <RecordEditor
      title={t(opened.id ? 'Edit SMTP host' : 'New SMTP host')}
      editing={editing}
      changed={changed}
      lacking={lacking}
      record={host}
      together={ACCESS}
      sayChoice={({ smtphost }) => smtphost}
      create={saveSmtpHost}
      update={saveSmtpHost}
      failure={{ reasons: { EXISTS: 'A host with this name already exists.' } }}
    >
      <FormField label="Name" {...field('name')} autoCapitalize="words" />
      <FormField label="Sender address" {...field('maileraddress')} keyboardType="email-address" />
      <FormField label="SMTP host" {...field('smtphost')} />
      <NumberField
        label="SMTP port"
        value={values.smtpport}
        onChange={(typed) => set('smtpport', typed.replace(/\D/g, ''))}
        {...PORTS}
      />
      {/* The browser and the phone would fill in the login of whoever is signed in, over what was stored. */}
      <FormField label="SMTP user" {...field('smtpuser')} autoComplete="off" importantForAutofill="no" />
      <FormField
        label="SMTP password"
        {...field('smtppassw')}
        secure
        autoComplete="new-password"
        importantForAutofill="no"
      />
      <FormSwitch label="SSL / TLS" {...field('modssl')} />
      <FormSwitch label="Active" {...field('active')} />
    </RecordEditor>
  );
}
