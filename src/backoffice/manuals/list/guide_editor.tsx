/*
 * The form for a new manual or an existing one. A draft of the fields starts from the given row or
 * from blank values, and RecordEditor gets the whole draft back to create or update the record.
 */
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { FormField, FormSwitch, RecordEditor, type Editing } from '@/kit';

import { createGuide, PUBLISHED, updateGuide, type Guide, type GuideFields } from '../../api/guides';

/**
 * The form has no field for access, so a new manual is sent with the 2 given here and an existing
 * one with its own value.
 */
const NEW: GuideFields = { title: '', descript: '', icon: '', actived: PUBLISHED, access: 2 };
const DRAFT = 0;

export function GuideEditor({ editing }: { editing: Editing<Guide> }) {
  const t = useT();
  const { row } = editing;
  // A new manual has no id, so its draft goes under 0.
  const { values, field, set, changed } = useDraft(row?.id ?? 0, row ?? NEW);
  // The trimmed title is both checked and sent: '  ' counts as lacking, and ' Bills ' is stored as
  // 'Bills'.
  const title = values.title.trim();
  return (
    <RecordEditor
      title={t(row ? 'Edit manual' : 'New manual')}
      editing={{ ...editing, onDelete: undefined }}
      changed={changed}
      lacking={title ? undefined : 'Title is required.'}
      record={{ ...values, title }}
      create={createGuide}
      update={updateGuide}
    >
      <FormField label="Title" {...field('title')} autoCapitalize="sentences" autoFocus={!row} />
      <FormField label="Description" {...field('descript')} autoCapitalize="sentences" multiline />
      <FormField label="Icon" {...field('icon')} hint="IcoMoon class name, as used by the desktop client." />
      <FormSwitch
        label="Published"
        hint="A draft stays hidden from the reader catalog."
        value={values.actived === PUBLISHED}
        onChange={(isPublished) => set('actived', isPublished ? PUBLISHED : DRAFT)}
      />
    </RecordEditor>
  );
}
