import { useState } from 'react';
import { View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { ListRow, SectionTitle, Sheet, TextDialog } from '@/kit';

import { UCM_COMMANDS, type UcmCommand } from '../socket/commands';
import type { AdminVehicle } from '../socket/types';
import { nameOf } from './devices';

interface UcmDialogProps {
  device: AdminVehicle;
  /** `values` such as "n=1;state=0". */
  onSend: (command: string, values?: string) => void;
  onClose: () => void;
}

const CATEGORIES = [...new Set(UCM_COMMANDS.map(({ category }) => category))];

/** "n=;state=" for "n,state". */
const blanksFor = (params: string) =>
  params
    .split(',')
    .map((name) => `${name}=`)
    .join(';');

/** The commands that every kind of device understands: one is chosen, then completed or confirmed, then sent. */
export function UcmDialog({ device, onSend, onClose }: UcmDialogProps) {
  const t = useT();
  const [chosen, setChosen] = useState<UcmCommand>();

  const run = (command: UcmCommand) => {
    const { cmd, params, dangerous } = command;
    if (params) return setChosen(command);
    onClose();
    if (!dangerous) return onSend(cmd);
    Alert.alert(`UCM ${cmd}`, `${nameOf(device)}\n${t('Confirm this command?')}`, [
      { text: t('Cancel'), style: 'cancel' },
      { text: t('Confirm'), style: 'destructive', onPress: () => onSend(cmd, 'confirm=yes') },
    ]);
  };

  if (chosen) {
    return (
      <TextDialog
        title={`UCM ${chosen.cmd} — ${nameOf(device)}`}
        placeholder={chosen.params}
        initial={blanksFor(chosen.params)}
        accept={t('Send')}
        exact
        optional
        multiline
        onAccept={(values) => {
          onClose();
          onSend(chosen.cmd, values);
        }}
        onClose={onClose}
      />
    );
  }
  return (
    <Sheet visible title={`UCM · ${nameOf(device)}`} sign={<Icon glyph="flash" />} onClose={onClose}>
      {CATEGORIES.map((category) => (
        <View key={category}>
          <SectionTitle title={category} />
          {UCM_COMMANDS.filter((command) => command.category === category).map((command) => (
            <ListRow
              key={command.cmd}
              title={command.name}
              subtitle={command.params}
              danger={command.dangerous}
              onPress={() => run(command)}
            />
          ))}
        </View>
      ))}
    </Sheet>
  );
}
