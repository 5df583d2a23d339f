import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { Refused } from '@/core/server/replies';
import { agreeToEffects } from '@/core/state/effects';
import { useDraft } from '@/core/state/forms';
import { isSame } from '@/core/state/likeness';
import { changeRecord } from '@/core/state/record_writes';
import { useWrite, type Agree } from '@/core/state/write';
import {
  ChipRow,
  Editor,
  FormField,
  FormSwitch,
  NumberField,
  numberText,
  readNumber,
  SelectField,
  UI_GLYPHS,
} from '@/kit';
import { Notice } from '@/kit/states/notice';

import {
  DEFAULT_CATEGORY,
  DEFAULT_TYPE,
  getConfigEntry,
  saveConfigEntry,
  type ConfigEntry,
} from '../../api/app_config';
import { CONFIG } from '../../kit';
import { beginningOf, categoryTitle, CONFIG_DATA_TYPES, CONFIG_GLYPHS } from '../look';
import { ValueField } from './value_field';
import { isValidConfigKey, KEY_RULE, valueError, valueToSave } from './value_rules';

const READ_LIVE = 'These settings are read live by the server. A wrong value can break a service.';

const NEW: ConfigEntry = {
  config_key: '',
  config_value: '',
  description: '',
  category: DEFAULT_CATEGORY,
  data_type: DEFAULT_TYPE,
  editable: true,
  sort_order: 0,
};

interface EntryEditorProps {
  /** None for a new one, which begins in the given category. */
  entry?: ConfigEntry;
  category?: string;
  categories: readonly string[];
  onSent: () => void;
  onStored: (entry: ConfigEntry) => void;
  onClose: () => void;
}

export function EntryEditor({ entry, category, categories, onSent, onStored, onClose }: EntryEditorProps) {
  const t = useT();
  const { write, busy } = useWrite();
  const opened = entry ?? { ...NEW, category: category || NEW.category };
  const { values, field, changed } = useDraft(opened.config_key, {
    ...opened,
    sort_order: numberText(opened.sort_order),
  });
  const order = readNumber(values.sort_order);
  const toSave: ConfigEntry = {
    ...values,
    config_key: values.config_key.trim(),
    config_value: valueToSave(values),
    category: values.category.trim() || DEFAULT_CATEGORY,
    sort_order: order.value ?? 0,
  };
  const title = t('App Config');

  const [was] = useState(toSave);
  const [sent] = useState(() => new Map<string, unknown[]>());

  const store = (agree: Agree) =>
    changeRecord<ConfigEntry>({
      of: toSave.config_key,
      was: entry ? was : {},
      edited: toSave,
      read: async () => (await getConfigEntry(toSave.config_key)) ?? (entry ? null : {}),
      async send(record, now, theirs) {
        // One's own that got no answer, typed anew since, may be what is there.
        const isOwn =
          sent.get('config_key')?.includes(record.config_key) &&
          Object.values(theirs).every((value) => value === undefined);
        // The server would write over an entry of this key without a word.
        if (!entry && now.config_key && !isOwn && !isSame(now, record)) {
          const text = `${now.config_key} — ${t('Existing keys will be overwritten. Continue?')}`;
          await agree({ title, text, danger: true });
        }
        // The type may be a colleague's by now, and the value one's own, or the other way round.
        const error = valueError(record);
        if (error) throw new Refused(error);
        const question = { title: t('Clear'), text: `${record.config_key}\n\n${t(READ_LIVE)}`, accept: t('Clear') };
        const lost = record.config_value.trim() ? undefined : now.config_value?.trim();
        const known = await agreeToEffects(agree, question, [
          { says: t('Old value'), names: lost ? [beginningOf(lost)] : [] },
        ]);
        await saveConfigEntry(record, known);
      },
      sent,
    });
  const save = () => {
    const lacking =
      (!toSave.config_key && 'A key is required.') ||
      (!entry && !isValidConfigKey(toSave.config_key) && KEY_RULE) ||
      valueError(toSave);
    if (lacking) return Alert.alert(title, t(lacking));
    if (order.error) return Alert.alert(title, `${t('Sort Order')}: ${t(order.error)}`);
    write(store, {
      title,
      about: toSave.config_key,
      refused: 'Failed',
      unreachable: entry ? undefined : MAY_EXIST,
      ended: onSent,
      done: onStored,
      back: onClose,
    });
  };

  return (
    <Editor
      title={t(entry ? 'Edit Configuration Entry' : 'New Configuration Entry')}
      subtitle={entry?.config_key}
      changed={changed}
      saving={busy}
      onSave={save}
      onClose={onClose}
    >
      {!values.editable && (
        <Notice glyph={CONFIG_GLYPHS.locked}>
          {t('This entry is flagged as not editable. Change it only if you know what it does.')}
        </Notice>
      )}
      <Notice glyph={CONFIG_GLYPHS.info} color={CONFIG.accent}>
        {t(READ_LIVE)}
      </Notice>

      <FormField
        label="Key"
        {...field('config_key')}
        hint={entry ? undefined : KEY_RULE}
        disabled={Boolean(entry)}
        autoFocus={!entry}
      />
      <ValueField type={values.data_type} opened={opened.config_value} {...field('config_value')} />
      <FormField label="Description" {...field('description')} autoCapitalize="sentences" multiline />
      <FormField label="Category" {...field('category')} />
      {categories.length > 0 && (
        <ChipRow
          scroll={false}
          options={categories.map((value) => ({ value, name: categoryTitle(value, t) }))}
          {...field('category')}
        />
      )}
      <SelectField
        label="Data Type"
        glyph={UI_GLYPHS.filter}
        options={CONFIG_DATA_TYPES.map(({ id, label }) => ({ value: id, label }))}
        {...field('data_type')}
        placeholder={values.data_type}
      />
      <NumberField label="Sort Order" {...field('sort_order')} />
      <FormSwitch
        label="Editable"
        {...field('editable')}
        hint="An entry that is not editable is protected from deletion in the app."
      />
    </Editor>
  );
}
