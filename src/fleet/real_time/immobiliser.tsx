import { useT } from '@/core/i18n';
import { gotNoAnswer } from '@/core/server/replies';
import { soon } from '@/core/state/soon';
import { useWrite } from '@/core/state/write';
import { Icon } from '@/core/theme/icon';
import { Button, TONES, useTones } from '@/kit';

import { CMD, sendCommand } from '../api/commands';
import { getVehicleTracking, type VehicleRecord } from '../api/vehicles';
import { commandQuestion, stateOf, useStopping } from '../shared/command_question';
import { parseTagCamera } from '../shared/vehicle_tag';

interface ImmobiliserProps {
  vindex: number;
  tag: string;
  vehicle: VehicleRecord;
  /** When the server last told anything about it, in ms. */
  heardAt: number;
}

const isImmobilised = ({ pw }: VehicleRecord) => pw?.ou1 === 1;

/** Without an answer the vehicle itself may show that it has obeyed. */
async function immobilise(vindex: number, on: boolean) {
  try {
    await sendCommand(vindex, CMD.REALTIME_TRACKING, on ? 'kill' : 'unkill');
  } catch (failure) {
    if (!gotNoAnswer(failure)) throw failure;
    const now = await soon(getVehicleTracking(vindex));
    if (!now || isImmobilised(now) !== on) throw failure;
  }
}

/** Stops the vehicle's engine, or lets it start again, once the user has confirmed it. */
export function Immobiliser({ vindex, tag, vehicle, heardAt }: ImmobiliserProps) {
  const t = useT();
  const { colors } = useTones();
  const { write, busy: sending } = useWrite();
  const isOn = isImmobilised(vehicle);
  // The dialogs outlive this screen, and must say which vehicle they are about.
  const about = parseTagCamera(tag).label;
  const question = isOn ? 'Release immobilization ?' : 'Immobilize vehicle ?';
  // `about` stands above a lasting question.
  const stopping = useStopping(vindex, '');
  const ask = () => {
    const send = () => immobilise(vindex, !isOn);
    write(isOn ? send : stopping(t(question), send, stateOf(vehicle, heardAt) === 'Moving'), {
      ask: {
        title: t('Confirm'),
        text: commandQuestion(t, tag, t(question), vehicle, heardAt),
        accept: 'OK',
        danger: !isOn,
        lasting: true,
      },
      about,
      refused: 'The command failed',
      tell: { title: t('Command sent'), text: t("The vehicle's page shows whether it worked.") },
    });
  };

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
