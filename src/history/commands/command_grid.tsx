import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useRunning } from '@/core/state/running';

import { COMMANDS, type Equipment, type VehicleCommand } from './catalogue';
import { CodeDialog } from './code_dialog';
import { useDialogs } from './dialogs';
import { giveCommand } from './sending';
import { CommandTile } from './tile';

interface CommandGridProps {
  vindex: number;
  tag: string;
  equipment: Equipment;
}

export function CommandGrid({ vindex, tag, equipment }: CommandGridProps) {
  const t = useT();
  const dialogs = useDialogs(tag);
  const { running, run } = useRunning<string>(true);
  const [locked, setLocked] = useState<VehicleCommand>();

  const execCommand = (command: VehicleCommand) =>
    run(command.key, async () => {
      const problem = await giveCommand(vindex, command);
      if (problem !== undefined) return dialogs.tell(t('Error'), t(problem));
      dialogs.tell(t('Command sent'), `"${t(command.label)}" ${t('has been sent to the vehicle')}`);
    });
  const begin = (command: VehicleCommand) => {
    if (!command.question) return void execCommand(command);
    dialogs.ask({
      title: t('Confirmation'),
      text: t(command.question),
      accept: t('Confirm'),
      danger: command.danger,
      onAccept: () => void execCommand(command),
    });
  };
  const press = (command: VehicleCommand) => {
    const { needs } = command;
    if (needs && equipment[needs] !== 1) {
      const missing = needs === 'x_immo' ? 'Immobilizer not installed' : 'Camera not installed';
      dialogs.tell(t('Not available'), t(missing));
    } else if (needs === 'x_immo') setLocked(command);
    else begin(command);
  };

  return (
    <View style={styles.grid}>
      {COMMANDS.map((command) => (
        <CommandTile
          key={command.key}
          card
          label={command.label}
          icon={command.icon}
          color={command.color}
          missing={command.needs && equipment[command.needs] !== 1}
          running={running.includes(command.key)}
          disabled={running.length > 0}
          onPress={() => press(command)}
        />
      ))}
      {locked && (
        <CodeDialog
          action={locked.label}
          onClose={() => setLocked(undefined)}
          onUnlock={() => {
            setLocked(undefined);
            begin(locked);
          }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', margin: -4 },
});
