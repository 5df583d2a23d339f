import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_BE_DONE } from '@/core/server/failure_texts';
import { failureText, gotNoAnswer } from '@/core/server/replies';
import { testPushNotification, type PushTest } from '@/core/taxi/push_api';
import { Icon } from '@/core/theme/icon';
import { Chevron, Text, useTones } from '@/kit';

/** Has the server send a notification to the user's devices, and says where it got stuck. */
export function PushTestCard() {
  const t = useT();
  const { colors, tint } = useTones();
  const [running, setRunning] = useState(false);

  const run = async () => {
    setRunning(true);
    const failed = `❌ ${t('Push test failed')}`;
    try {
      const test = await testPushNotification();
      if (test.ok) {
        const reached = `${t('Sent to')} ${test.sent}/${test.tokens_found ?? '—'} ${t('device(s)')}.`;
        Alert.alert(`✅ ${t('Push test sent')}`, `${reached}\n${t('Background the app to see the notification.')}`);
      } else Alert.alert(failed, `${test.error || t('Unknown error')}\n\n${diagnosis(test)}`);
    } catch (error) {
      Alert.alert(failed, gotNoAnswer(error) ? t(MAY_BE_DONE) : t(failureText(error, String(error))));
    }
    setRunning(false);
  };

  return (
    <Pressable
      accessibilityRole="button"
      aria-busy={running}
      disabled={running}
      onPress={run}
      style={({ pressed }) => [styles.card, { backgroundColor: colors.card }, pressed && styles.pressed]}
    >
      <Icon name="bell1" size={22} color={tint} />
      <View style={styles.texts}>
        <Text weight="bold">{t('Test push notifications')}</Text>
        <Text variant="caption" tone="quiet">
          {t('Sends a test notification to this device')}
        </Text>
      </View>
      {running ? <ActivityIndicator aria-hidden size="small" color={tint} /> : <Chevron size={14} />}
    </Pressable>
  );
}

/** For whoever runs the platform, in the words of its own console. */
const diagnosis = ({ tokens_found, project_id, credentials_file_ok, access_token_ok, sent }: PushTest) =>
  [
    `tokens: ${tokens_found ?? '—'}`,
    `projet: ${project_id || '—'}`,
    `fichier SA: ${credentials_file_ok ? 'ok' : 'KO'}`,
    `access token: ${access_token_ok ? 'ok' : 'KO'}`,
    `envoyés: ${sent}`,
  ].join('\n');

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 64, padding: 14, borderRadius: 14 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
