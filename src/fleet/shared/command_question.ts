import { use } from 'react';

import { useT, type Translate } from '@/core/i18n';
import type { Agree } from '@/core/state/write';
import { msSince } from '@/core/time/since';

import type { VehicleRecord } from '../api/vehicle_record';
import { speedText } from './readings';
import { OLD_AFTER } from './stale_notice';
import { FleetContext } from './vehicle_provider';
import { statusWord } from './vehicle_status';
import { parseTagCamera } from './vehicle_tag';

/**
 * What is asked before a command: whom it goes to, and what that vehicle does at the moment, stand above the question.
 * `readAt` says from when the vehicle's record is, in ms: an old one says nothing of the moment.
 */
export function commandQuestion(
  t: Translate,
  tag: string,
  question: string,
  vehicle: VehicleRecord | undefined,
  readAt: number,
) {
  const state = vehicle && msSince(readAt) < OLD_AFTER && statusWord(vehicle);
  const speed = state === 'Moving' ? ` · ${speedText(vehicle?.spe)} km/h` : '';
  return [parseTagCamera(tag).label, state && t(state) + speed, question].filter(Boolean).join('\n');
}

/** The same for a screen that follows no vehicle itself: the live list says what it does. */
export function useCommandQuestion(vindex: number, tag: string) {
  const t = useT();
  const store = use(FleetContext);
  return (question: string) => {
    const fleet = store?.getState();
    return commandQuestion(t, tag, question, fleet?.getVehicle(vindex), fleet?.lastFetchAt ?? 0);
  };
}

/**
 * For what stops a vehicle: asks once more where it stood when the question came up, and has driven off before the answer.
 * Call it with the question, and what that gives in the write.
 */
export function useAgreeToMoving(vindex: number, tag: string) {
  const t = useT();
  const store = use(FleetContext);
  const ask = useCommandQuestion(vindex, tag);
  const moves = () => {
    const vehicle = store?.getState().getVehicle(vindex);
    return vehicle !== undefined && statusWord(vehicle) === 'Moving';
  };
  return (question: string) => {
    const drove = moves();
    return async (agree: Agree) => {
      if (drove || !moves()) return;
      await agree({ title: t('Confirm'), text: ask(question), accept: 'OK', danger: true, of: 'Moving' });
    };
  };
}
