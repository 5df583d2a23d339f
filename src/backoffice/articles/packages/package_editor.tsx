/*
 * Edits a package, or starts a new one that is blank or a copy of another. The starting values
 * feed a draft, and what is typed goes to the record editor, which creates or updates through the
 * same save call.
 */
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { FormField, nameOf, RecordEditor, type Editing } from '@/kit';

import { savePackage, type ArticlePackage } from '../../api/articles';
import { GlyphField } from '../glyph_field';
import { COLORS, RECEIPT } from '../look';

interface PackageEditorProps {
  editing: Editing<ArticlePackage>;
  /** For a new one: what it is a copy of. */
  source?: ArticlePackage;
}

export function PackageEditor({ editing, source }: PackageEditorProps) {
  const t = useT();
  const { row } = editing;
  const copy = source && { ...source, name: `${nameOf(source)} (${t('copy')})` };
  // An existing row wins over a copy, and a copy over the blank start.
  const { name, descript, glyph } = row ?? copy ?? { name: '', descript: '', glyph: RECEIPT };
  const { values, field, changed } = useDraft(row?.id, { name, descript, glyph });
  // Trimmed before the check below, so that a name of mere spaces counts as missing.
  const fields = { ...values, name: values.name.trim() };
  // No field shows the composition, so it is added at creation alone; an update leaves it out.
  const productlist = source?.productlist ?? '';
  return (
    <RecordEditor
      title={t(row ? 'Edit package' : 'New package')}
      subtitle={!row && productlist ? t('Composition copied from the source package') : undefined}
      editing={editing}
      changed={changed}
      lacking={fields.name ? undefined : 'Name is required.'}
      record={fields}
      create={(created) => savePackage({ ...created, productlist })}
      update={savePackage}
    >
      <GlyphField color={COLORS.packages} {...field('glyph')} />
      <FormField label="Name" {...field('name')} autoCapitalize="sentences" autoFocus={!row} />
      <FormField label="Description" {...field('descript')} autoCapitalize="sentences" multiline />
    </RecordEditor>
  );
}
