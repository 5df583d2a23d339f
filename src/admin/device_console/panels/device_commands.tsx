import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { Block, Text } from '@/kit';

import { adminSocket } from '../../socket/admin_socket';
import { ENGINE_OFF } from '../../socket/commands';
import { lackingParams, paramKey, paramText, type DeviceCaps, type Capability, type Typed } from '../capabilities';
import { DK } from '../palette';
import type { Actions } from '../use_actions';
import { ActionButton, ActionGroup } from './action_button';
import { CommandRow } from './command_row';

interface DeviceCommandsProps extends Actions {
  vindex: number;
  isLinked: boolean;
  capabilities?: DeviceCaps;
}

/** All that the server can have this tracker do, as the tracker's own translator lists it. */
export function DeviceCommands({ vindex, isLinked, capabilities, act, busy }: DeviceCommandsProps) {
  const t = useT();
  // The list goes and comes with the link; what was typed stays.
  const [typed, setTyped] = useState<Typed>({});
  const send = (command: Capability) => {
    const { cmd, dangerous, description } = command;
    const lacking = lackingParams(command, typed);
    if (lacking.length) return Alert.alert(cmd, `${t('Missing parameter')}: ${lacking.join(', ')}`);
    act(cmd, () => adminSocket.sendUcm(cmd, vindex, paramText(command, typed)), {
      danger: dangerous ? description : undefined,
      cutsEngine: cmd === ENGINE_OFF,
    });
  };
  const { driver, commands = [] } = capabilities ?? {};
  const missing = !capabilities
    ? isLinked
      ? 'Asking the server which commands this device accepts...'
      : 'Waiting for the diagnostic link'
    : 'No unified command for this device: it is offline, or no translator is registered for its driver.';
  return (
    <Block
      title={t('Device commands')}
      sign={{ glyph: 'list', color: DK.border }}
      pill={
        capabilities
          ? { title: [commands.length, driver].filter((part) => part !== undefined).join(' · '), color: DK.neon }
          : { title: t('probing'), color: DK.amber }
      }
    >
      {commands.length === 0 && (
        <Text variant="caption" tone="quiet">
          {t(missing)}
        </Text>
      )}
      <View style={styles.commands}>
        {commands.map((command) => (
          <CommandRow
            key={command.cmd}
            command={command}
            typed={typed}
            busy={busy === command.cmd}
            onType={(param, text) => setTyped((before) => ({ ...before, [paramKey(command, param)]: text }))}
            onSend={() => send(command)}
          />
        ))}
      </View>
      <ActionGroup>
        <ActionButton
          title={t('Refresh')}
          glyph="loop"
          busy={busy === 'CAPJSON'}
          onPress={() => act('CAPJSON', () => adminSocket.ucmCapabilities(vindex))}
        />
        <ActionButton
          title={t('Command catalog')}
          glyph="book"
          busy={busy === 'HELP'}
          onPress={() => act('HELP', adminSocket.ucmHelp)}
        />
      </ActionGroup>
    </Block>
  );
}

const styles = StyleSheet.create({ commands: { gap: 6 } });
