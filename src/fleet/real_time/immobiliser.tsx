import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { inWords, refusal } from '@/core/server/replies';
import { Icon } from '@/core/theme/icon';
import { Button, TONES, useTones } from '@/kit';

import { CMD, sendCommand } from '../api/commands';
import { parseTagCamera } from '../shared/vehicle_tag';

interface ImmobiliserProps {
  vindex: number;
  tag: string;
  /** As the tracker last reported it. */
  isOn: boolean;
}

/** Stops the vehicle's engine, or lets it start again, once the user has confirmed it. */
export function Immobiliser({ vindex, tag, isOn }: ImmobiliserProps) {
  const t = useT();
  const { colors } = useTones();
  const [sending, setSending] = useState(false);
  // The dialogs outlive this screen, and must say which vehicle they are about.
  const about = (text: string) => [parseTagCamera(tag).label, text].filter(Boolean).join('\n');

  const send = async (job: 'kill' | 'unkill') => {
    setSending(true);
    const problem = await command(vindex, job);
    setSending(false);
    if (problem) Alert.alert(t('Error'), about(t(problem)));
  };
  const ask = () =>
    Alert.alert(t('Confirm'), about(`${t(isOn ? 'Release immobilization' : 'Immobilize vehicle')} ?`), [
      { text: t('Cancel'), style: 'cancel' },
      {
        text: 'OK',
        style: isOn ? 'default' : 'destructive',
        onPress: () => void send(isOn ? 'unkill' : 'kill'),
      },
    ]);

  const color = isOn ? TONES.white : colors.text;
  return (
    <Button
      title={t(isOn ? 'Immobilization active' : 'Immobilize')}
      icon={<Icon name="radio-checked" size={18} color={color} />}
      variant={isOn ? 'primary' : 'secondary'}
      accent={isOn ? TONES.red : undefined}
      busy={sending}
      onPress={ask}
      block
    />
  );
}

/** Why the command did not get through; undefined when the tracker has it. */
async function command(vindex: number, job: 'kill' | 'unkill') {
  try {
    const refused = refusal(await sendCommand(vindex, CMD.REALTIME_TRACKING, job));
    return refused === undefined ? undefined : inWords(refused, 'The command failed');
  } catch {
    return 'Cannot contact server.';
  }
}
