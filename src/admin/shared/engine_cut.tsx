import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { getVehicleTracking } from '@/fleet/api/vehicles';
import { CodeDialog } from '@/fleet/shared/code_dialog';
import { fmtAmount } from '@/kit';

import { useConfirm } from '../socket/use_link';

interface EngineCutProps {
  vindex: number;
  /** Of the vehicle, as its console shows it. */
  name: string;
  /** km/h, where the console knows it. */
  speed?: number;
  onCut: () => void;
  onClose: () => void;
}

/** Stands before every command that cuts an engine: the security code, then a question that says how fast it goes. */
export function EngineCut({ vindex, name, speed: known, onCut, onClose }: EngineCutProps) {
  const t = useT();
  const confirm = useConfirm();
  const { data: vehicle } = useLoad(known === undefined ? vindex : null, () => getVehicleTracking(vindex));
  const speed = known ?? vehicle?.spe;
  const ask = () => {
    onClose();
    // Of another account's vehicle it may not be known, and then "—" says so: without a word it would read as standing.
    const moves = `${t('Speed')}: ${fmtAmount(speed, { unit: 'km/h' })}`;
    confirm(t('Engine OFF'), [name, moves, t('Cut the engine of this vehicle?')].join('\n'), onCut);
  };
  return <CodeDialog action="Engine OFF" onUnlock={ask} onClose={onClose} />;
}
