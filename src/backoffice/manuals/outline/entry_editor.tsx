/*
 * Edits the title and description of an outline entry, whether new or existing. The presence of an
 * id decides between the two, and with it which of the two API calls RecordEditor makes. The
 * outline is the one the screen shows, so a stored change appears there directly.
 */
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import type { Loaded } from '@/core/state/load';
import { FormField, RecordEditor, Text } from '@/kit';
import { listedBy } from '@/kit/records/records';

import { getGuideOutline, renameGuideNode, saveGuideNode, type GuideEntry } from '../../api/guides';
import { LEVEL_STYLE } from '../look';
import { isSame, type EditedEntry } from './entries';

interface EntryEditorProps {
  guideid: number;
  entry: EditedEntry;
  outline: Loaded<GuideEntry[]>;
  onClose: () => void;
}

/** Names a new entry, or renames one. Its text is written where it is read. */
export function EntryEditor({ guideid, entry, outline, onClose }: EntryEditorProps) {
  const t = useT();
  const { id } = entry;
  // Rebuilt with the id so that TypeScript knows it is there. A new entry has no row.
  const row = id ? { ...entry, id } : undefined;
  // Only these two fields can be edited; level and holders are added from the entry when it is
  // sent.
  const { values, field, changed } = useDraft(id ?? 0, { title: entry.title, descript: entry.descript });
  const title = values.title.trim();
  return (
    <RecordEditor<GuideEntry, typeof values>
      title={t(row ? 'Rename' : 'New entry')}
      subtitle={t(LEVEL_STYLE[entry.level].label)}
      editing={{
        row,
        // An entry of another level can have the same id.
        reread: async () => (await getGuideOutline(guideid)).filter(({ level }) => level === entry.level),
        listed: listedBy(outline)?.filter(({ level }) => level === entry.level),
        screenTitle: t('Manuals'),
        called: (renamed) => renamed.title,
        onSent: outline.reload,
        // Both level and id must match, or renaming title 1 would also rename subtitle 1. The new
        // fields are laid over the old entry, so its place in the order stays.
        onStored: (changes) =>
          outline.change((all) => all.map((other) => (row && isSame(other, row) ? { ...other, ...changes } : other))),
        onClose,
      }}
      changed={changed}
      lacking={title ? undefined : 'Title is required.'}
      record={{ ...values, title }}
      create={(fields) => saveGuideNode(guideid, { ...entry, ...fields, content: '' })}
      update={(fields) => renameGuideNode(guideid, { ...entry, ...fields })}
    >
      <FormField label="Title" {...field('title')} autoCapitalize="sentences" autoFocus={!row} />
      <FormField label="Description" {...field('descript')} autoCapitalize="sentences" multiline />
      {row ? null : (
        <Text variant="caption" tone="quiet">
          {t('The content itself is written afterwards, by opening the entry.')}
        </Text>
      )}
    </RecordEditor>
  );
}
