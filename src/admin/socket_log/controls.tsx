import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useAuth } from '@/core/session/session';
import { wsManager } from '@/core/socket/socket';
import { useLoad } from '@/core/state/load';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { useEachSecond } from '@/core/time/each_second';
import { Button, FormField, Pill, Text, TONES, useTones } from '@/kit';

import { identitySummary, loginLine } from './identity';
import type { EntryKind, LogEntry, SocketLog } from './log';
import { reasonOf, reconnect, sendLine } from './use_socket_log';

/** Who speaks on the socket, and what can be sent there. */
export function Controls({ log, entries }: { log: SocketLog; entries: readonly LogEntry[] }) {
  const t = useT();
  const { colors } = useTones();
  const [typed, setTyped] = useState('');
  const { user } = useAuth();
  const isConnected = useEachSecond(() => wsManager.isConnected);
  const identity = useLoad('identity', identitySummary);
  const cache = identity.failed ? `erreur: ${reasonOf(identity.failed)}` : (identity.data ?? 'chargement…');
  const count = (kind: EntryKind) => entries.filter((entry) => entry.kind === kind).length;

  const signIn = () =>
    loginLine().then(
      ({ line, shown }) => sendLine(log, line, shown),
      (error: unknown) => log.add('err', `Send failed: ${reasonOf(error)}`),
    );
  const askToReconnect = () =>
    Alert.alert(t('Reconnect'), t('Disconnect then reconnect the WS?'), [
      { text: t('Cancel'), style: 'cancel' },
      { text: t('OK'), onPress: () => reconnect(log) },
    ]);
  const sendTyped = () => {
    if (!typed.trim()) return;
    sendLine(log, typed);
    setTyped('');
  };

  return (
    <View style={[styles.controls, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <View style={styles.user}>
        <Line text={`User: ${user?.username ?? ''}`} />
        <Pill title={t(isConnected ? 'CONNECTED' : 'DISC.')} color={isConnected ? TONES.green : TONES.red} filled />
      </View>
      <Line text={`Cache: ${cache}`} />
      <Line text={`Compteurs: ◀ ${count('in')} reçus · ▶ ${count('out')} envoyés · ✗ ${count('err')} err`} />
      <View style={styles.buttons}>
        <Key title="PING" glyph="satellite" onPress={() => sendLine(log, 'PING')} />
        <Key title="ACNT" glyph="key1" onPress={() => void signIn()} />
        <Key title="RECO" glyph="loop" onPress={askToReconnect} />
        <Key title="CLEAR" glyph="erase" onPress={log.clear} />
      </View>
      <View style={styles.entry}>
        <View style={styles.field}>
          <FormField
            value={typed}
            onChange={setTyped}
            placeholder={t('Custom message (e.g. CHAT|GETLIST)')}
            returnKeyType="send"
            submitBehavior="submit"
            onSubmit={sendTyped}
          />
        </View>
        <Button title={t('Send')} onPress={sendTyped} />
      </View>
    </View>
  );
}

function Line({ text }: { text: string }) {
  return (
    <Text selectable variant="note" tone="quiet" style={styles.line}>
      {text}
    </Text>
  );
}

function Key({ glyph, ...button }: { title: string; glyph: GlyphName; onPress: () => void }) {
  const { colors } = useTones();
  const icon = <Icon glyph={glyph} size={13} color={colors.text} />;
  return <Button {...button} icon={icon} size="sm" variant="secondary" style={styles.key} />;
}

const styles = StyleSheet.create({
  controls: { paddingHorizontal: 12, paddingVertical: 10, gap: 4, borderBottomWidth: StyleSheet.hairlineWidth },
  user: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  line: { fontFamily: 'monospace' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 6 },
  key: { flexGrow: 1, paddingHorizontal: 6, gap: 5 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 6 },
  field: { flex: 1 },
});
