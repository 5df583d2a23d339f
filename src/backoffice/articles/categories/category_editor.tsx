/*
 * Edits one category or, without a row, begins a new one; the draft feeds both the fields and the
 * record that RecordEditor saves.
 */
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { FormField, RecordEditor, type Editing } from '@/kit';

import { saveArticleCategory, type ArticleCategory } from '../../api/articles';
import { GlyphField } from '../glyph_field';
import { BOX, COLORS } from '../look';

const NEW = { name: '', descript: '', glyph: BOX };

export function CategoryEditor({ editing }: { editing: Editing<ArticleCategory> }) {
  const t = useT();
  const { row } = editing;
  const { name, descript, glyph } = row ?? NEW;
  // The draft goes by the row's id, which is undefined for a new category.
  const { values, field, changed } = useDraft(row?.id, { name, descript, glyph });
  // The trimmed name is both checked and sent, so a name of spaces counts as missing; descript
  // goes out as typed.
  const category = { ...values, name: values.name.trim() };
  return (
    <RecordEditor
      title={t(row ? 'Edit category' : 'New category')}
      editing={editing}
      changed={changed}
      lacking={category.name ? undefined : 'Name is required.'}
      record={category}
      create={saveArticleCategory}
      update={saveArticleCategory}
    >
      <GlyphField color={COLORS.articles} {...field('glyph')} />
      <FormField label="Name" {...field('name')} autoCapitalize="sentences" autoFocus={!row} />
      <FormField label="Description" {...field('descript')} autoCapitalize="sentences" multiline />
    </RecordEditor>
  );
}
