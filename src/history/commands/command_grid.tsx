import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useWrite } from '@/core/state/write';
import { CodeDialog } from '@/fleet/shared/code_dialog';
import { useCommandQuestion, useStopping } from '@/fleet/shared/command_question';
import { parseTagCamera } from '@/fleet/shared/vehicle_tag';

import { COMMANDS, type Equipment, type VehicleCommand } from './catalogue';
import { giveCommand } from './sending';
import { CommandTile } from './tile';

interface CommandGridProps {
  vindex: number;
  tag: string;
  equipment: Equipment;
}

export function CommandGrid({ vindex, tag, equipment }: CommandGridProps) {
  const t = useT();
  const { write, running } = useWrite();
  const ask = useCommandQuestion(vindex, tag);
  const stopping = useStopping(vindex, tag);
  const [locked, setLocked] = useState<VehicleCommand>();

  const begin = (command: VehicleCommand) => {
    const { key, label, danger, shows } = command;
    // On a vehicle with an immobiliser this output is what cuts its engine.
    const cuts = key === 'out1_on' && equipment.x_immo === 1;
    const question = cuts ? 'Immobilize vehicle ?' : command.question;
    const proof =
      shows === 'medias'
        ? `${t('The file will be available shortly.')}\n${t('Camera')} → ${t('Medias')}`
        : t("The vehicle's page shows whether it worked.");
    const send = () => giveCommand(vindex, command);
    write(cuts || key === 'engine_off' ? stopping(t(question), send) : send, {
      key,
      about: parseTagCamera(tag).label,
      ask: question ? { title: t('Confirmation'), text: ask(t(question)), danger: danger || cuts } : undefined,
      refused: 'The command failed',
      tell: { title: t('Command sent'), text: `"${t(label)}" ${t('has been sent to the vehicle')}\n${proof}` },
    });
  };
  const press = (command: VehicleCommand) => {
    const { needs } = command;
    if (needs && equipment[needs] !== 1) {
      const missing = needs === 'x_immo' ? 'Immobilizer not installed' : 'Camera not installed';
      Alert.alert(t('Not available'), t(missing));
    } else if (needs === 'x_immo') setLocked(command);
    else begin(command);
  };

  return (
    <View style={styles.grid}>
      {COMMANDS.map((command) => (
        <CommandTile
          key={command.key}
          card
          columns={3}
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
