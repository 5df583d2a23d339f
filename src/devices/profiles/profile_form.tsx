/*
 * Creates a profile or edits one, depending on whether the editing state carries a row. A draft
 * holds the typed values, one check names the first thing that is lacking, and the shared editor
 * sends the trimmed record. Type and model are chosen for a new profile only; for an existing one
 * they show as text.
 */
import { useT } from '@/core/i18n';
import type { Choices } from '@/core/state/choices';
import { useDraft } from '@/core/state/forms';
import { FormField, FormSwitch, RecordEditor, SelectField, Text, type Editing } from '@/kit';

import { createProfile, updateProfile, type DeviceProfile, type DeviceType } from '../api/trackers/profiles';
import { DEV_GLYPHS } from '../kit';
import { targetOf } from './profile_card';

/**
 * The draft of a new profile, and by its type the shape that the check below accepts. It starts
 * active and is not the default.
 */
const BLANK = { dev_type: '', device_model: '', name: '', description: '', is_default: false, is_active: true };

/** What keeps it from being saved: a text for `t`. */
function lackingIn({ name, dev_type, device_model }: typeof BLANK) {
  // One text at a time, in the order of the fields. A name of spaces alone counts as none, as the
  // record is saved with the name trimmed.
  if (!name.trim()) return 'Name is required.';
  if (!dev_type) return 'Device type is required.';
  // Comes last because the models on offer depend on the type.
  return device_model ? undefined : 'Device model is required.';
}

export function ProfileForm({ editing, types }: { editing: Editing<DeviceProfile>; types: Choices<DeviceType> }) {
  const t = useT();
  const { row } = editing;
  const { values, field, set, changed } = useDraft(row?.id, row ? draftOf(row) : BLANK);
  // Undefined until a type is chosen and found among the loaded ones. The list of models is empty
  // then; once found, the type also supplies the config format that is sent on creation.
  const type = types.options.find(({ code }) => code === values.dev_type);

  return (
    <RecordEditor
      title={t(row ? 'Edit profile' : 'New profile')}
      editing={editing}
      changed={changed}
      lacking={lackingIn(values)}
      record={{ ...values, name: values.name.trim() }}
      fixed={['dev_type', 'device_model']}
      create={(profile) => createProfile({ ...profile, config_format: type?.config_format })}
      update={({ id, ...profile }) => updateProfile(id, profile)}
    >
      {row ? (
        <Text variant="caption" tone="quiet">
          {`${targetOf(row)} — ${t('Device type and model cannot be changed.')}`}
        </Text>
      ) : (
        <>
          <SelectField
            label="Device type"
            glyph={DEV_GLYPHS.serial}
            options={types.options.map(({ code, name }) => ({ value: code, name: `${name} (${code})` }))}
            value={values.dev_type}
            onChange={(code) => {
              set('dev_type', code);
              // Models belong to one type, so the choice is emptied along with it. Otherwise
              // TX-12, chosen for a wired tracker, would be saved with a camera recorder.
              set('device_model', '');
            }}
            onOpen={types.retry}
            placeholder={t('Select...')}
          />
          <SelectField
            label="Device model"
            glyph={DEV_GLYPHS.serial}
            options={(type?.models ?? []).map((model) => ({ value: model, name: model }))}
            {...field('device_model')}
            placeholder={t('Select...')}
          />
        </>
      )}
      <FormField label="Name" {...field('name')} autoCapitalize="sentences" />
      <FormField label="Description" {...field('description')} autoCapitalize="sentences" multiline />
      <FormSwitch label="Default profile" hint="Applied by default to this device model." {...field('is_default')} />
      <FormSwitch label="Active" {...field('is_active')} />
    </RecordEditor>
  );
}

/**
 * Picks just the fields that the form can hold, so that the id, the count of settings and the like
 * don't get into the draft. Being a constant, it may stand below the form, which reads it only on
 * rendering.
 */
const draftOf = ({ dev_type, device_model, name, description, is_default, is_active }: DeviceProfile) => ({
  dev_type,
  device_model,
  name,
  description,
  is_default,
  is_active,
});
