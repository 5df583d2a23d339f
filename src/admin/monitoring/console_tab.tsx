import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Button, IconButton, PickerSheet, RateBar, Text, useTones } from '@/kit';
import { MessageBar } from '@/kit/conversation/message_bar';
import type { ButtonProps } from '@/kit/widgets';

import { SYS_COMMANDS } from '../socket/commands';
import type { AdminVehicle } from '../socket/types';
import type { AdminMonitoring } from '../socket/use_admin_monitoring';
import { useConfirm, useLink } from '../socket/use_link';
import { fillOf } from './console_lines';
import { ConsoleOutput } from './console_output';
import { loadColor } from './server_state';
import { TargetHead } from './target_head';
import { UcmDialog } from './ucm_dialog';

interface ConsoleTabProps {
  server: AdminMonitoring;
  /** The device that commands are for; without one they are for the server. */
  target: AdminVehicle | undefined;
  /** Only what the server says of it is shown. */
  isTargetAlone: boolean;
  onTargetAlone: (alone: boolean) => void;
  onForget: () => void;
  typed: string;
  onType: (text: string) => void;
}

/** What the server says, and what it is told. */
export function ConsoleTab(props: ConsoleTabProps) {
  const { server, target, isTargetAlone, onTargetAlone, onForget, typed, onType } = props;
  const { sendConsole, sendDeviceCmd, sendDeviceSms, sendUcm, deviceInfo, clearConsole } = server;
  const t = useT();
  const whenLinked = useLink();
  const { colors } = useTones();
  const [showsUnified, setShowsUnified] = useState(false);
  const listener = target?.linked ? target : undefined;

  const send = (how: (text: string) => void) => () => {
    const text = typed.trim();
    if (!text) return;
    whenLinked(() => {
      how(text);
      onType('');
    });
  };
  const toServer = send(sendConsole);
  const byGprs = listener && send((text) => sendDeviceCmd(listener.vindex, text));
  const bySms = listener && send((text) => sendDeviceSms(listener.vindex, text));

  return (
    <>
      <View style={[styles.head, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
        {target ? (
          <TargetHead
            target={target}
            isAlone={isTargetAlone}
            onInfo={() => whenLinked(() => deviceInfo(target.vindex))}
            onUnified={() => setShowsUnified(true)}
            onAlone={() => onTargetAlone(!isTargetAlone)}
            onForget={onForget}
          />
        ) : (
          <ServerHead server={server} />
        )}
        <Fill size={server.consoleBytes} max={server.consoleMax} onClear={clearConsole} />
      </View>
      <ConsoleOutput lines={server.console} device={isTargetAlone ? target : undefined} />
      {target && (
        <View style={[styles.others, { backgroundColor: colors.surface, borderTopColor: colors.border }]}>
          <OtherWay title="SMS" accent="#0ea5e9" disabled={!listener} onPress={bySms} />
          <OtherWay title={t('Send to server')} onPress={toServer} />
        </View>
      )}
      <MessageBar
        value={typed}
        onChange={onType}
        placeholder={t(listener ? 'Command for this device…' : 'Type a command…')}
        commands
        returnSends
        // A chosen device keeps it without its connection: what was meant for it must not go to the server.
        sender={target ? { glyph: 'xgprs', label: 'GPRS' } : { glyph: 'database', label: 'Send to server' }}
        onSend={target ? byGprs : toServer}
      />
      {target && showsUnified && (
        <UcmDialog
          device={target}
          onSend={(command, values) => sendUcm(command, target.vindex, values)}
          onClose={() => setShowsUnified(false)}
        />
      )}
    </>
  );
}

const OtherWay = (button: ButtonProps) => <Button {...button} variant="ghost" size="sm" />;

function ServerHead({ server }: { server: AdminMonitoring }) {
  const t = useT();
  const whenLinked = useLink();
  const confirm = useConfirm();
  const [isChoosing, setChoosing] = useState(false);
  const offered = SYS_COMMANDS.filter(({ adminOnly }) => server.isAdmin || !adminOnly);
  const choose = (command: string) => {
    const { name = command, dangerous } = offered.find(({ cmd }) => cmd === command) ?? {};
    const send = () => server.sendConsole(command);
    if (dangerous) confirm(name, t('Confirm this command?'), send);
    else whenLinked(send);
  };
  return (
    <View style={styles.line}>
      <Text weight="semibold" style={styles.grow}>
        {t('Server log')}
      </Text>
      <Button title={t('Commands')} variant="ghost" size="sm" onPress={() => setChoosing(true)} />
      <Button title={t('Clear')} variant="ghost" size="sm" onPress={server.clearConsole} />
      <PickerSheet
        visible={isChoosing}
        title={t('System command')}
        options={offered.map(({ cmd, name }) => ({ value: cmd, name }))}
        onSelect={choose}
        onClose={() => setChoosing(false)}
      />
    </View>
  );
}

function Fill({ size, max, onClear }: { size: number; max: number; onClear: () => void }) {
  const { error } = useTones();
  const { percent, text } = fillOf(size, max);
  return (
    <View style={[styles.line, styles.gauge]}>
      <IconButton glyph="trash1" label="Clear" size={16} color={error} onPress={onClear} />
      <View style={styles.grow}>
        <RateBar label="Console" rate={percent} color={loadColor(percent)} height={6} />
      </View>
      <Text variant="note" tone="quiet" style={styles.fill}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { borderBottomWidth: StyleSheet.hairlineWidth },
  line: { flexDirection: 'row', alignItems: 'center', paddingLeft: 16 },
  gauge: { paddingLeft: 4 },
  grow: { flex: 1 },
  fill: { paddingHorizontal: 12 },
  others: { flexDirection: 'row', justifyContent: 'flex-end', borderTopWidth: StyleSheet.hairlineWidth },
});
