import { useState } from 'react';

import { useT } from '@/core/i18n';
import { Editor, FormField } from '@/kit';

import { renameGroup } from '../chat/groups';
import type { ChatGroup } from '../chat/records';
import { sayIfUnsent } from '../chat/say_if_unsent';

/** The group's name and description. */
export function GroupEditor({ group, onClose }: { group: ChatGroup; onClose: () => void }) {
  const t = useT();
  const [opened] = useState(group);
  const [name, setName] = useState(opened.name);
  const [description, setDescription] = useState(opened.description);
  const save = () => {
    if (sayIfUnsent(renameGroup(group.id, name.trim(), description.trim()), t)) onClose();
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
