import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useWrite } from '@/core/state/write';
import { Editor, FormField } from '@/kit';
import { Notice } from '@/kit/states/notice';

import { recordInstall, type InstallerVehicle } from '../api/installer';
import { optionOf } from '../shared/vehicle_choice';

interface InstallFormProps {
  /** Whose vehicle it is. */
  client: number;
  vehicle: InstallerVehicle;
  onSent: () => void;
  onClose: () => void;
}

export function InstallForm({ client, vehicle, onSent, onClose }: InstallFormProps) {
  const t = useT();
  const title = t('Installer console');
  const { write, busy } = useWrite();
  const { vindex, tag } = vehicle;
  const [reference, setReference] = useState(vehicle.install_ref);
  const [notes, setNotes] = useState(vehicle.install_notes);

  const record = () => {
    const install_ref = reference.trim();
    if (!install_ref) return Alert.alert(title, t('An installation reference is required.'));
    write(() => recordInstall(client, { vindex, install_ref, install_notes: notes.trim() }), {
      title,
      refused: 'Failed',
      ended: onSent,
      back: onClose,
    });
  };

  return (
    <Editor
      title={t('Record the installation')}
      subtitle={optionOf(vindex, tag).label}
      changed={reference !== vehicle.install_ref || notes !== vehicle.install_notes}
      saving={busy}
      saveTitle={t('Record')}
      onSave={record}
      onClose={onClose}
    >
      <Notice>{t('The vehicle must already have a fuel configuration, otherwise the server refuses.')}</Notice>
      <FormField
        label="Installation reference"
        hint="Work order, seal or serial number — whatever identifies this job."
        value={reference}
        onChange={setReference}
      />
      <FormField label="Notes" value={notes} onChange={setNotes} autoCapitalize="sentences" multiline />
    </Editor>
  );
}
