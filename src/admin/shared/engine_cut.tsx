import type { RefObject } from 'react';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { soon } from '@/core/state/soon';
import { getVehicleTracking } from '@/fleet/api/vehicles';
import { CodeDialog } from '@/fleet/shared/code_dialog';
import { PATIENCE } from '@/fleet/shared/command_question';
import { fmtAmount } from '@/kit';

import { useConfirm, useLink } from '../socket/use_link';

interface EngineCutProps {
  vindex: number;
  /** Of the vehicle, as its console shows it. */
  name: string;
  /** km/h, where the console knows it. */
  speed?: number;
  /** The same at any later moment: of another account's vehicle the server tells nothing. */
  speedNow?: RefObject<number | undefined>;
  onCut: () => void;
  onClose: () => void;
}

/** Stands before every command that cuts an engine: the security code, then a question that says how fast it goes. */
export function EngineCut({ vindex, name, speed: known, speedNow, onCut, onClose }: EngineCutProps) {
  const t = useT();
  const confirm = useConfirm();
  const whenLinked = useLink();
  const { data: vehicle } = useLoad(known === undefined ? vindex : null, () => getVehicleTracking(vindex));
  const ask = (speed?: number) => {
    // Of another account's vehicle it may not be known, and then "—" says so: without a word it would read as standing.
    const moves = `${t('Speed')}: ${fmtAmount(speed, { unit: 'km/h' })}`;
    const cut = async () => {
      if (isMoving(speed)) return whenLinked(onCut);
      const read = isMoving(speedNow?.current) ? undefined : await soon(getVehicleTracking(vindex), PATIENCE);
      // It has driven off while the question stood open, or while that was read.
      const now = isMoving(speedNow?.current) ? speedNow?.current : read?.spe;
      if (isMoving(now)) ask(now);
      else whenLinked(onCut);
    };
    confirm(t('Engine OFF'), [name, moves, t('Cut the engine of this vehicle?')].join('\n'), () => void cut());
  };
  const unlock = () => {
    onClose();
    ask(known ?? vehicle?.spe);
  };
  return <CodeDialog action="Engine OFF" onUnlock={unlock} onClose={onClose} />;
}

const isMoving = (speed = 0) => speed > 2;
