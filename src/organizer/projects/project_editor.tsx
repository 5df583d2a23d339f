/*
 * Edits the name and colour of a new or an existing project. The draft holds what is typed, and a
 * trimmed copy of it is both checked and handed to RecordEditor for saving; saveProject serves for
 * creating and for updating.
 */
import { useT, type TextKey } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { FormField, RecordEditor, TONES, type Editing } from '@/kit';
import { ColorField } from '@/kit/fields/color_field';

import { PROJECT_COLOR, saveProject, type OrganizerProject } from '../api/projects';

/**
 * A project may hold a colour outside this list: the draft then keeps it and none of these is
 * marked, until one is chosen.
 */
const COLORS = [
  { value: PROJECT_COLOR, label: 'Blue' },
  { value: '#7c3aed', label: 'Violet' },
  { value: '#ec4899', label: 'Pink' },
  { value: TONES.amber, label: 'Amber' },
  { value: TONES.green, label: 'Green' },
  { value: '#06b6d4', label: 'Cyan' },
  { value: TONES.red, label: 'Red' },
  { value: '#64748b', label: 'Gray' },
] satisfies readonly { value: string; label: TextKey }[];

export function ProjectEditor({ editing }: { editing: Editing<OrganizerProject> }) {
  const t = useT();
  // A new project has no row and gets id 0, which, being falsy, also picks the title "New project"
  // and puts the focus in the name field.
  const { id, name, color } = editing.row ?? { id: 0, name: '', color: PROJECT_COLOR };
  const { values, field, changed } = useDraft(id, { name, color });
  // Trimmed beside the draft and not in it, so a space can still be typed between two words.
  const project = { name: values.name.trim(), color: values.color };
  return (
    <RecordEditor
      title={t(id ? 'Edit project' : 'New project')}
      // A project is archived from the list, where the question says what becomes of its tasks.
      editing={{ ...editing, onDelete: undefined }}
      changed={changed}
      lacking={project.name ? undefined : 'Name is required.'}
      record={project}
      create={saveProject}
      update={saveProject}
    >
      <FormField
        label="Name"
        {...field('name')}
        placeholder={t('Project name')}
        autoCapitalize="sentences"
        autoFocus={!id}
      />
      <ColorField options={COLORS} {...field('color')} />
    </RecordEditor>
  );
}
