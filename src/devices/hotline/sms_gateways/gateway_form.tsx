/*
 * Edits one SMS gateway, or a new one, in a draft that is saved through the record editor. The
 * opened row, or a blank one, seeds the draft; each field is bound to it by name. What is checked
 * and saved is the draft with its name trimmed, so the check and the stored record cannot differ.
 */
import { useT } from '@/core/i18n';
import type { Choices } from '@/core/state/choices';
import { useDraft } from '@/core/state/forms';
import { FormField, FormSwitch, RecordEditor, SelectField, type Editing, type PickerOption } from '@/kit';

import { saveSmsGateway, type SmsGateway } from '../../api/hotline/gateways';
import { HOTLINE_GLYPHS } from '../../kit';

/**
 * The id of 0 marks a gateway that is not stored yet: the title goes by it, and the draft is keyed
 * by it.
 */
const NEW: SmsGateway = {
  id: 0,
  name: '',
  class_name: '',
  api_id: '',
  login: '',
  passw: '',
  apikey: '',
  senderid: '',
  url: '',
  param1: '',
  param2: '',
  param3: '',
  param4: '',
  defaut_engine: false,
  used: false,
};

/** Each engine wants its own. */
const ACCESS = [
  {
    kinds: ['class_name'],
    fields: ['api_id', 'login', 'passw', 'apikey', 'url', 'param1', 'param2', 'param3', 'param4'],
  },
] as const;

/** The browser and the phone would fill in the login of whoever is signed in, over what was stored. */
const PLAIN = { autoComplete: 'off', importantForAutofill: 'no' } as const;
/**
 * Asking for a new password keeps a browser from offering the saved one, which switching
 * completion off often does not achieve for password fields.
 */
const SECRET = { secure: true, autoComplete: 'new-password', importantForAutofill: 'no' } as const;

interface GatewayFormProps {
  editing: Editing<SmsGateway>;
  /**
   * Opening the engine field calls their retry, which gives a list that failed to load another
   * chance.
   */
  engines: Choices<PickerOption<string>>;
}

export function GatewayForm({ editing, engines }: GatewayFormProps) {
  const t = useT();
  const opened = editing.row ?? NEW;
  const { values, field, changed } = useDraft(opened.id, opened);
  // Just the name is trimmed; a password or key goes out exactly as typed, since a blank may
  // belong to it.
  const gateway = { ...values, name: values.name.trim() };
  // One lack is named at a time, the name first. A name of blanks is empty after trimming and
  // counts as lacking; with a name but no engine, the engine is asked for.
  const lacking = !gateway.name ? 'Name is required.' : gateway.class_name ? undefined : 'Engine is required.';

  // Creating and updating go through the same call, and the record's id, 0 or a stored one, is
  // what differs between them.
  return (
    <RecordEditor
      title={t(opened.id ? 'Edit gateway' : 'New gateway')}
      editing={editing}
      changed={changed}
      lacking={lacking}
      record={gateway}
      together={ACCESS}
      create={saveSmsGateway}
      update={saveSmsGateway}
      failure={{ reasons: { EXISTS: 'A gateway with this name already exists.' } }}
    >
      <FormField label="Name" {...field('name')} autoCapitalize="words" />
      <SelectField
        label="Engine¦SMS service"
        {...field('class_name')}
        options={engines.options}
        onOpen={engines.retry}
        // One that is no longer offered shows as it is stored.
        placeholder={values.class_name || t('Select...')}
        glyph={HOTLINE_GLYPHS.smsGateway}
        searchable
      />
      <FormField label="Sender ID" {...field('senderid')} />
      <FormField label="API ID" {...field('api_id')} />
      <FormField label="Login¦user name" {...field('login')} {...PLAIN} />
      <FormField label="Password" {...field('passw')} {...SECRET} />
      <FormField label="API key" {...field('apikey')} {...SECRET} />
      <FormField label="URL" {...field('url')} keyboardType="url" />
      <FormField label="Parameter 1" {...field('param1')} />
      <FormField label="Parameter 2" {...field('param2')} />
      <FormField label="Parameter 3" {...field('param3')} />
      <FormField label="Parameter 4" {...field('param4')} />
      <FormSwitch
        label="Default engine"
        hint="Used by default for this engine on this account."
        {...field('defaut_engine')}
      />
    </RecordEditor>
  );
}
