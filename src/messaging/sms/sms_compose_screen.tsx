/*
 * Writes one SMS and sends it through a gateway device. The message starts from the route's
 * prefilled text, can be replaced by a template, and is sent as it stands once the number and the
 * text have passed their checks. `message` is compared with two earlier texts: with the prefilled
 * one to decide whether leaving needs a question, and with `given` to decide whether a template
 * may replace it. Devices and templates load separately and share one notice when they fail.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert, useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { readPhoneNumber } from '@/core/text/phone_number';
import {
  Block,
  Button,
  ChipRow,
  FormField,
  OldNotice,
  Pill,
  SaveBar,
  Screen,
  Text,
  TONES,
  useAskBeforeLeaving,
} from '@/kit';

import { listSmsDevices, listSmsTemplates, sendSms } from '../api/sms';
import { partsOf } from '../shared/sms_parts';
import { TemplatePicker } from './template_picker';

const EXAMPLE_NUMBER = '+237 6XX XX XX XX';

/**
 * A lost answer does not tell whether the SMS went out, so the text says so instead of inviting
 * another try. `refused` gives way to the server's own reason where there is one.
 */
const FAILURES = {
  refused: 'Update failed.',
  unreachable: 'The server did not answer, and the SMS may have been sent.',
} as const;

/** One SMS to any number, through one of the account's own gateway devices. */
export function SmsComposeScreen({ route }: ScreenProps<'SmsCompose'>) {
  const t = useT();
  const devices = useLoad('devices', listSmsDevices);
  const templates = useLoad('templates', listSmsTemplates);
  const { write, busy } = useWrite();
  const { confirm } = useAppAlert();
  const [recipient, setRecipient] = useState('');
  const [message, setMessage] = useState(route.params?.prefillBody ?? '');
  const [chosen, setChosen] = useState('');
  /** What stands in the field without having been typed. */
  const [given, setGiven] = useState(message);
  const [isPicking, setPicking] = useState(false);
  // A blank message or the untouched prefilled text can be left without a question. A picked
  // template counts as something to lose, as it differs from the prefilled text.
  useAskBeforeLeaving(message.trim() !== '' && message !== route.params?.prefillBody);

  // The first device serves until a chip is pressed, and also when the chosen one is missing from
  // a newer list. With no devices this is undefined.
  const device = devices.data?.find(({ id }) => id === chosen) ?? devices.data?.[0];
  const failed = devices.failed ?? templates.failed;
  // Reloads only what has failed, so a list that arrived well is not fetched again.
  const readAgain = () => {
    if (devices.failed) devices.reload();
    if (templates.failed) templates.reload();
  };
  // Replaces at once what is blank or was not typed, and asks otherwise. After template A is
  // taken, `given` is A, so B replaces it silently; with one letter of A changed, the two differ
  // and B needs a consent. `replace` must set both, or the next pick would ask about a text nobody
  // typed.
  const take = (template: string) => {
    const replace = () => {
      setMessage(template);
      setGiven(template);
    };
    if (!message.trim() || message === given) return replace();
    confirm({
      title: t('Use template'),
      message: t('This replaces what you have typed.'),
      onConfirm: replace,
    });
  };
  // Both checks come before the write, the number first, so a bad entry costs no request.
  const send = () => {
    const title = t('SMS');
    const to = readPhoneNumber(recipient);
    if (!to) return Alert.alert(title, t('Invalid phone number.'));
    if (!message.trim()) return Alert.alert(title, t('Empty message.'));
    // Only success empties the message; after a failure it stays for another try. The recipient is
    // kept in both cases.
    write(() => sendSms({ to, text: message, device }), {
      ...FAILURES,
      title,
      // What was typed meanwhile is the next message.
      done: () => setMessage((last) => (last === message ? '' : last)),
      tell: { title, text: t('SMS sent.') },
    });
  };

  // The device chips appear once there is a device, and the template button once there is a
  // template. A device without a name goes by its serial.
  return (
    <Screen
      title={t('Send SMS')}
      bar={failed && <OldNotice failed={failed} onRetry={readAgain} />}
      footer={<SaveBar title={t('Send')} glyph="paperplane" saving={busy} onPress={send} />}
    >
      <Block title={t('Recipient')}>
        <FormField
          spoken={t('Recipient')}
          placeholder={EXAMPLE_NUMBER}
          keyboardType="phone-pad"
          autoComplete="tel"
          value={recipient}
          onChange={setRecipient}
        />
      </Block>
      {devices.data && device && (
        <Block title={t('Gateway device')}>
          <ChipRow
            options={devices.data.map(({ id, name, serial }) => ({ value: id, name: name || serial }))}
            value={device.id}
            onChange={setChosen}
            scroll={false}
          />
        </Block>
      )}
      <Block
        title={t('Message')}
        marks={
          templates.data?.length ? (
            <Button title={t('Use template')} variant="ghost" size="sm" onPress={() => setPicking(true)} />
          ) : undefined
        }
      >
        <FormField
          spoken={t('Message')}
          placeholder={t('Type your message...')}
          autoCapitalize="sentences"
          value={message}
          onChange={setMessage}
          multiline
        />
        <Length message={message} />
      </Block>
      {isPicking && <TemplatePicker templates={templates} onPick={take} onClose={() => setPicking(false)} />}
    </Screen>
  );
}

/**
 * The length counts UTF-16 units, so one emoji can add two or more. The pill turns amber from the
 * second part on.
 */
function Length({ message }: { message: string }) {
  const t = useT();
  const parts = partsOf(message);
  return (
    <View style={styles.length}>
      <Text variant="caption" tone="quiet">{`${message.length} ${t('chars')}`}</Text>
      <Pill title={`${parts} SMS`} color={parts > 1 ? TONES.amber : TONES.gray} />
    </View>
  );
}

const styles = StyleSheet.create({
  length: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
