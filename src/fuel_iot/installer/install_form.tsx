import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { useWrite } from '@/core/state/write';
import { Editor, FormField } from '@/kit';
import { Notice } from '@/kit/states/notice';

import { listInstallerVehicles, recordInstall, type InstallerVehicle } from '../api/installer';
import { optionOf } from '../shared/vehicle_choice';

interface InstallFormProps {
  /** Whose vehicle it is. */
  client: number;
  vehicle: InstallerVehicle;
  onSent: () => void;
  onClose: () => void;
}

const installationOf = ({ install_ref, install_notes }: InstallerVehicle) => ({ install_ref, install_notes });

export function InstallForm({ client, vehicle, onSent, onClose }: InstallFormProps) {
  const t = useT();
  const title = t('Installer console');
  const { write, busy } = useWrite();
  const { vindex, tag } = vehicle;
  const { values, field, changed, store } = useDraft(vindex, installationOf(vehicle), async () => {
    const found = (await listInstallerVehicles(client)).find((one) => one.vindex === vindex);
    return found && installationOf(found);
  });

  const record = () => {
    if (!values.install_ref.trim()) return Alert.alert(title, t('An installation reference is required.'));
    write(
      () =>
        store(({ install_ref, install_notes }) =>
          recordInstall(client, { vindex, install_ref: install_ref.trim(), install_notes: install_notes.trim() }),
        ),
      { title, refused: 'Failed', ended: onSent, back: onClose },
    );
  };

  return (
    <Editor
      title={t('Record the installation')}
      subtitle={optionOf(vindex, tag).name}
      changed={changed}
      saving={busy}
      saveTitle={t('Record')}
      onSave={record}
      onClose={onClose}
    >
      <Notice>{t('The vehicle must already have a fuel configuration, otherwise the server refuses.')}</Notice>
      <FormField
        label="Installation reference"
        hint="Work order, seal or serial number — whatever identifies this job."
        {...field('install_ref')}
      />
      <FormField label="Notes" {...field('install_notes')} autoCapitalize="sentences" multiline />
    </Editor>
  );
}
