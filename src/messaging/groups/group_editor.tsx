import { useState } from 'react';

import { useT } from '@/core/i18n';
import { withChanges } from '@/core/state/merging';
import { Editor, FormField } from '@/kit';

import { renameGroup } from '../chat/groups';
import type { ChatGroup } from '../chat/records';
import { sayIfUnsent } from '../chat/say_if_unsent';
import { peek } from '../chat/store';

const textsOf = ({ name, description }: ChatGroup) => ({ name, description });

/** The group's name and description. */
export function GroupEditor({ group, onClose }: { group: ChatGroup; onClose: () => void }) {
  const t = useT();
  const [opened] = useState(textsOf(group));
  const [name, setName] = useState(opened.name);
  const [description, setDescription] = useState(opened.description);
  const save = () => {
    const edited = { name: name.trim(), description: description.trim() };
    // The store hears at once of what another member changes.
    const texts = withChanges({ was: opened, edited, now: textsOf(peek().groups[group.id] ?? group) });
    if (sayIfUnsent(renameGroup(group.id, texts.name, texts.description), t)) onClose();
  };
  return (
    <Editor
      title={t('Edit group')}
      changed={name !== opened.name || description !== opened.description}
      missing={name.trim() ? undefined : t('Group name is required')}
      saving={false}
      onSave={save}
      onClose={onClose}
    >
      <FormField label="Group name" value={name} onChange={setName} autoCapitalize="sentences" />
      <FormField
        label="Description (optional)"
        value={description}
        onChange={setDescription}
        autoCapitalize="sentences"
      />
    </Editor>
  );
}
