/*
 * Adds a setting to a profile or edits one that it has. The catalogue entry of the chosen id
 * steers the form: it decides whether the value is picked, entered as a number or typed freely,
 * and how it is checked. Picking another setting rewrites id, value and category together, and the
 * checked value, not the raw text, is what gets saved. Without an entry the form still works, with
 * free text for the value.
 */
import { useT } from '@/core/i18n';
import type { Choices } from '@/core/state/choices';
import { useDraft } from '@/core/state/forms';
import { Block, CardText, FormField, NumberField, RecordEditor, SelectField, type Editing } from '@/kit';

import type { CatalogSetting } from '../api/trackers/catalog';
import { addProfileItem, updateProfileItem, type DeviceProfile, type ProfileItem } from '../api/trackers/profiles';
import { DEV_GLYPHS } from '../kit';
import { targetOf } from './profile_card';
import { choicesOf, GENERAL, limitsOf, readValue, valueHint, withKind } from './settings';

/**
 * The draft of a new setting. It starts in the general category, which picking a setting replaces
 * where the catalogue names one.
 */
const BLANK = { settingid: '', settingvalue: '', category: GENERAL, description: '' };

interface SettingFormProps {
  profile: DeviceProfile;
  catalog: Choices<CatalogSetting>;
  editing: Editing<ProfileItem>;
}

export function SettingForm({ profile, catalog, editing }: SettingFormProps) {
  const t = useT();
  const { row } = editing;
  const { values, field, set, changed } = useDraft(row?.id, row ? draftOf(row) : BLANK);
  // Found by id on each render, so the form picks up the entry as soon as the catalogue arrives.
  const kindOf = (settingid: string) => catalog.options.find((kind) => kind.settingid === settingid);
  const kind = kindOf(values.settingid);
  const choices = choicesOf(kind);
  const limits = limitsOf(kind);
  // The stored value is passed along so that it can be saved again even if it breaks the
  // catalogue's rules: an old "60 s" doesn't block a change of the note. `value` is the tidied
  // form, " 1 200 " becoming "1200".
  const { value, error } = readValue(values.settingvalue, kind, row?.settingvalue);
  const input = { label: 'Value', note: valueHint(kind, t), ...field('settingvalue') } as const;

  // Needs both the entry before and the new one: a value that is just the old setting's usual one
  // gives way to the new usual value, while one typed by hand stays. From 5, usual for the old, it
  // goes to 60; 45 is kept.
  const choose = (settingid: string) => {
    const chosen = kindOf(settingid);
    if (!chosen) return;
    const next = withKind(values, kind, chosen);
    // All three come from one result worked out before the first `set`, so none is derived from a
    // half-changed draft.
    set('settingid', next.settingid);
    set('settingvalue', next.settingvalue);
    set('category', next.category);
  };

  return (
    <RecordEditor
      title={t(row ? 'Edit setting' : 'Add setting')}
      subtitle={targetOf(profile)}
      editing={editing}
      changed={changed}
      lacking={values.settingid.trim() ? error || undefined : 'Setting is required.'}
      // The server names the category of a new one itself where that is empty.
      record={{ ...values, settingvalue: value, category: values.category || (row ? '' : GENERAL) }}
      fixed={['settingid']}
      create={(item) => addProfileItem(profile.id, item)}
      update={({ id, ...item }) => updateProfileItem(id, item)}
    >
      {row ? (
        <Block title={kind?.name ?? row.settingid} subtitle={row.settingid}>
          {kind?.description ? <CardText lines={3}>{kind.description}</CardText> : null}
        </Block>
      ) : (
        <SelectField
          label="Setting"
          glyph={DEV_GLYPHS.setting}
          options={catalog.options.map(({ name, settingid }) => ({
            value: settingid,
            name: `${name} · ${settingid}`,
          }))}
          value={values.settingid}
          onChange={choose}
          onOpen={catalog.retry}
          placeholder={t('Pick from the device catalog')}
        />
      )}
      {choices.length > 0 ? (
        <SelectField
          label="Value"
          options={choices}
          {...field('settingvalue')}
          placeholder={values.settingvalue || t('Select...')}
        />
      ) : limits ? (
        <NumberField {...input} {...limits} />
      ) : (
        <FormField {...input} />
      )}
      <FormField label="Category" {...field('category')} />
      <FormField label="Note" {...field('description')} autoCapitalize="sentences" multiline />
    </RecordEditor>
  );
}

/**
 * Leaves out the id and the required mark, which can't be edited here. Its fields match the blank
 * draft, so both kinds of form share the same code.
 */
const draftOf = ({ settingid, settingvalue, category, description }: ProfileItem) => ({
  settingid,
  settingvalue,
  category,
  description,
});
