import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, FormField, IconButton, Text } from '@/kit';

import { adminSocket } from '../../socket/admin_socket';
import { isCapabilityLine } from '../capabilities';
import { colorOfLine, type TerminalLine } from '../terminal_lines';
import { DK } from '../palette';
import type { Act } from '../use_actions';
import { ActionButton, ActionGroup } from './action_button';

interface TerminalProps {
  vindex: number;
  isLinked: boolean;
  /** The names of what was sent from here. */
  echoes: readonly string[];
  /** What the tracker and the server said of it. */
  lines: readonly TerminalLine[];
  act: Act;
  onClear: () => void;
}

export function Terminal({ vindex, isLinked, echoes, lines, act, onClear }: TerminalProps) {
  const t = useT();
  const [typed, setTyped] = useState('');
  const command = typed.trim();
  const sent = () => setTyped('');
  const sendGprs = () => act(command, () => adminSocket.sendDeviceCmd(vindex, command), { sent });
  const sendSms = () =>
    act(`SMS ${command}`, () => adminSocket.sendDeviceSms(vindex, command), {
      danger: t('Send this command by SMS? It is billed by the operator.'),
      sent,
    });
  const waiting = isLinked ? 'waiting for device output…' : 'connecting to the diagnostic server…';
  return (
    <Block
      title={t('Device terminal')}
      sign={{ glyph: 'stack', color: DK.border }}
      pill={isLinked ? undefined : { title: t('LINKING'), color: DK.amber }}
    >
      <View style={styles.output}>
        {echoes.map((echo, at) => (
          <Line key={`echo ${at}`} color={DK.violet} text={`>> ${echo}`} />
        ))}
        {lines.map(({ at, text }) => (
          // What the tracker can do is said in pages for machines, and shown as buttons.
          <Line key={at} color={colorOfLine(text)} text={`> ${text}`} isCut={isCapabilityLine(text)} />
        ))}
        {echoes.length + lines.length === 0 && <Line color={DK.dim} text={`> ${t(waiting)}`} />}
      </View>
      <View style={styles.entry}>
        <View style={styles.field}>
          <FormField value={typed} onChange={setTyped} placeholder={t('Free command…')} autoCapitalize="characters" />
        </View>
        <IconButton
          glyph="erase"
          label="Clear"
          onPress={() => {
            onClear();
            adminSocket.clearConsole();
          }}
        />
      </View>
      <ActionGroup>
        <ActionButton title="GPRS" glyph="satellite" disabled={!command} onPress={sendGprs} />
        <ActionButton title="SMS" glyph="send_sms" disabled={!command} onPress={sendSms} />
      </ActionGroup>
    </Block>
  );
}

function Line({ color, text, isCut }: { color: string; text: string; isCut?: boolean }) {
  return (
    <Text selectable numberOfLines={isCut ? 2 : undefined} variant="note" color={color} style={styles.line}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  output: { padding: 10, gap: 2, borderRadius: 8, borderWidth: 1, borderColor: DK.border, backgroundColor: '#04070e' },
  line: { fontFamily: 'monospace' },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  field: { flex: 1 },
});
