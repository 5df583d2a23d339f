import { useT } from '@/core/i18n';
import { useWrite } from '@/core/state/write';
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
  const { write, busy: sending } = useWrite();
  // The dialogs outlive this screen, and must say which vehicle they are about.
  const about = parseTagCamera(tag).label;
  const question = t(isOn ? 'Release immobilization ?' : 'Immobilize vehicle ?');
  const ask = () =>
    write(() => sendCommand(vindex, CMD.REALTIME_TRACKING, isOn ? 'unkill' : 'kill'), {
      ask: {
        title: t('Confirm'),
        text: [about, question].filter(Boolean).join('\n'),
        accept: 'OK',
        danger: !isOn,
        lasting: true,
      },
      about,
      refused: 'The command failed',
    });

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
